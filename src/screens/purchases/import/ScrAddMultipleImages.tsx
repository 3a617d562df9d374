import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { FlatList, Image, StyleSheet, View, type ViewToken } from 'react-native';
import FileUp from 'lucide-react-native/icons/file-up';
import RotateCcw from 'lucide-react-native/icons/rotate-ccw';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { getImageFromDocScanner } from '@/core/deviceServices';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { goBack, openRoute } from '@/navigation/navigation';
import { PurchaseScreens, UniversalProductScreens } from '@/navigation/routes';
import { noteClosing } from '@/platform/doubleTap';

/** A scanned page. */
type CapturedPage = {
  /** Both are its data address. */
  record_image_url: string;
  record_image_base64: string;
  /** As the scanner gave it. */
  data: string;
};

const pageOf = (data: string): CapturedPage => {
  const address = `data:image/jpeg;base64,${data}`;
  return { record_image_url: address, record_image_base64: address, data };
};

const TILE = 80;
const halfVisible = { itemVisiblePercentThreshold: 50 };

/** Collects the pages of a long bill, one scan after the other, and hands them to the import. */
export function ScrAddMultipleImages() {
  const { width } = useDrawArea();
  const { snackbar, showFailure } = useSnackbar();
  const [pages, setPages] = useState<CapturedPage[]>([]);
  const [current, setCurrent] = useState(0);
  // The cells of a row do not fill its height by themselves.
  const [height, setHeight] = useState(0);
  const pager = useRef<FlatList<CapturedPage>>(null);
  const tiles = useRef<FlatList<CapturedPage>>(null);

  const showPage = (index: number) => {
    if (index < 0 || index >= pages.length) return;
    setCurrent(index);
    pager.current?.scrollToIndex({ index });
  };
  // Several pictures of one scan are several pages.
  const scan = (take: (scanned: CapturedPage[]) => void) => {
    getImageFromDocScanner((scanned) => {
      if (scanned) take(scanned.map(pageOf));
    }).catch((error: unknown) => showFailure(error instanceof Error ? error.message : String(error)));
  };
  const scanNext = () => scan((scanned) => setPages((old) => [...old, ...scanned]));
  const scanAgain = (index: number) =>
    scan((scanned) => setPages((old) => [...old.slice(0, index), ...scanned, ...old.slice(index + 1)]));
  const startScanning = useEffectEvent(scanNext);
  useEffect(() => startScanning(), []);

  // A new page comes into view, and where the last one was removed, the one before it.
  const count = useRef(0);
  const follow = useEffectEvent(() => {
    if (pages.length > count.current || current >= pages.length) showPage(pages.length - 1);
    count.current = pages.length;
  });
  useEffect(() => follow(), [pages.length]);
  useEffect(() => {
    if (pages.length > current) tiles.current?.scrollToIndex({ index: current, viewPosition: 0.5 });
  }, [current, pages.length]);

  const [followPager] = useState(() => ({ viewableItems }: { viewableItems: ViewToken[] }) => {
    const index = viewableItems[0]?.index;
    if (typeof index === 'number') setCurrent(index);
  });

  const removePage = (index: number) => {
    // The next page comes under the finger.
    noteClosing(false);
    setPages((old) => old.filter((_, place) => place !== index));
  };
  const scanNow = () => {
    if (pages.length === 0) return showFailure('Please add Images first');
    openRoute(PurchaseScreens.ScrPurchaseBillScanPdfUpload, {
      selected_images: pages,
      fromScreen: UniversalProductScreens.ScrAddMultipleImages,
    });
  };

  if (pages.length === 0) {
    return (
      <MoleculeScreen
        title="Scan Bill Picture"
        helpSection={false}
        snackbar={snackbar}
        bottomButton={{ title: 'Go to Purchase', onPress: goBack }}
      >
        <AtomPressable onPress={scanNext} style={styles.empty}>
          <FileUp size={40} strokeWidth={1.5} color={themeColors.secondary} />
          <AtomText text="Upload Images here" fontProperty={ROW_FONT} />
        </AtomPressable>
      </MoleculeScreen>
    );
  }
  return (
    <MoleculeScreen
      title="Scan Bill Picture"
      helpSection={false}
      snackbar={snackbar}
      bottomBar={
        <DrawerAnswers
          left={{ title: 'Add Next Page', onPress: scanNext }}
          right={{ title: 'Scan Now', onPress: scanNow }}
        />
      }
    >
      <FlatList
        ref={pager}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        style={styles.pager}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        data={pages}
        extraData={height}
        keyExtractor={(_, index) => String(index)}
        getItemLayout={(_, index) => ({ length: width, offset: width * index, index })}
        onViewableItemsChanged={followPager}
        viewabilityConfig={halfVisible}
        renderItem={({ item, index }) => (
          <View style={[styles.page, { width, height }]}>
            <Image source={{ uri: item.record_image_url }} resizeMode="contain" alt={`Page ${index + 1}`} style={styles.picture} />
            <View style={styles.actions}>
              <AtomButton
                state="smallOutline"
                title={ovStrings.bills.reupload}
                iconName={<RotateCcw size={18} color={themeColors.primary} />}
                onPress={() => scanAgain(index)}
                customStyle={styles.action}
              />
              <AtomButton
                state="smallOutline"
                title={ovStrings.btn_delete}
                iconName={<Trash2 size={18} color={themeColors.primary} />}
                onPress={() => removePage(index)}
                customStyle={styles.action}
              />
            </View>
          </View>
        )}
      />
      <FlatList
        ref={tiles}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.tiles}
        contentContainerStyle={styles.tileRow}
        data={pages}
        extraData={current}
        keyExtractor={(_, index) => String(index)}
        getItemLayout={(_, index) => ({ length: TILE + 8, offset: 16 + (TILE + 8) * index, index })}
        renderItem={({ item, index }) => (
          <AtomPressable
            role="tab"
            aria-selected={index === current}
            onPress={() => showPage(index)}
            style={[styles.tile, index === current && styles.currentTile]}
          >
            <Image source={{ uri: item.record_image_url }} resizeMode="cover" alt="" style={styles.thumbnail} />
            <AtomText
              text={`${ovStrings.bills.page} ${index + 1}`}
              theme="headline_5"
              textAlign="center"
              customStyles={index === current ? styles.currentLabel : null}
            />
          </AtomPressable>
        )}
      />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  empty: {
    height: 220,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    margin: 16,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.gray3,
    borderRadius: 12,
  },
  pager: { flex: 1 },
  page: { gap: 12, padding: 16, paddingBottom: 8 },
  picture: { flex: 1, width: '100%', backgroundColor: themeColors.gray7 },
  actions: { flexDirection: 'row', gap: 16 },
  action: { flex: 1, height: 44 },
  tiles: { flexGrow: 0 },
  tileRow: { gap: 8, paddingHorizontal: 16, paddingVertical: 8 },
  tile: {
    width: TILE,
    height: TILE,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
  },
  currentTile: { borderColor: themeColors.secondary, backgroundColor: themeColors.blueAccentBgSec },
  thumbnail: { width: '100%', height: 56 },
  currentLabel: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
});
