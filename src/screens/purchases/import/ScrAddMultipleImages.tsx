/*
 * Gathers scanned pages in local state until the user sends them on to the import. The scanner
 * opens by itself on arrival; after that, pages can be added, scanned again or deleted. Every
 * change builds a new array from the latest one, because a scan may end long after it was started.
 * With no pages the screen offers an upload area, otherwise a slider with actions for each page.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import FileUp from 'lucide-react-native/icons/file-up';
import RotateCcw from 'lucide-react-native/icons/rotate-ccw';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PageSlider } from '@/components/PageSlider';
import { getImageFromDocScanner } from '@/core/deviceServices';
import { errorText } from '@/core/errorText';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { goBack, openRoute } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { noteClosing } from '@/platform/doubleTap';

/** A scanned page. */
type CapturedPage = {
  /**
   * Unique among the pages, even for two identical pictures.
   */
  key: string;
  source: string;
  /** Both are its data address. */
  record_image_url: string;
  /**
   * Carries the `data:` prefix despite its name; the bare base64 text is in `data`.
   */
  record_image_base64: string;
  /** As the scanner gave it. */
  data: string;
};

/**
 * Outside the component, so it goes on counting when the screen is opened again and a key is not
 * given twice in one run of the app.
 */
let count = 0;

const pageOf = (data: string): CapturedPage => {
  const source = `data:image/jpeg;base64,${data}`;
  count += 1;
  return { key: String(count), source, record_image_url: source, record_image_base64: source, data };
};

/** Collects the pages of a long bill, one scan after the other, and hands them to the import. */
export function ScrAddMultipleImages() {
  const [pages, setPages] = useState<CapturedPage[]>([]);

  // Several pictures of one scan are several pages.
  const scan = (take: (scanned: CapturedPage[]) => void) => {
    // `take` runs only if the scanner hands over pictures. When it gives none, the pages stay as
    // they are; an error is shown as a message and changes nothing either.
    getImageFromDocScanner((scanned) => {
      if (scanned) take(scanned.map(pageOf));
    }).catch((error: unknown) => showFailure(errorText(error)));
  };
  const scanNext = () => scan((scanned) => setPages((old) => [...old, ...scanned]));
  // Replaces a page in its place, by identity: when the second of A, B, C is scanned again as two
  // pictures, the result is A, B1, B2, C. If the scan yields nothing, the old page stays.
  const scanAgain = (page: CapturedPage) =>
    scan((scanned) => setPages((old) => old.flatMap((other) => (other === page ? scanned : other))));
  // Lets the effect below call the scanner without naming it as a dependency; `scanNext` is new at
  // each render and would otherwise open the scanner again and again.
  const startScanning = useEffectEvent(scanNext);
  useEffect(() => startScanning(), []);

  const removePage = (page: CapturedPage) => {
    // The next page comes under the finger.
    noteClosing(false);
    // Compares objects and not keys, which works because the other updates keep the untouched page
    // objects as they are.
    setPages((old) => old.filter((other) => other !== page));
  };
  const scanNow = () => {
    if (pages.length === 0) return showFailure('Please add Images first');
    // The pages go along in the order shown, each with its picture data, so the next screen need
    // not read them from anywhere else.
    openRoute(PurchaseScreens.ScrPurchaseBillScanPdfUpload, { selected_images: pages });
  };

  // Also reached when the last page has been deleted; the scanner does not open by itself then,
  // but the area can be pressed.
  if (pages.length === 0) {
    return (
      <MoleculeScreen title="Scan Bill Picture" helpSection={false} bottomButton={{ title: 'Go to Purchase', onPress: goBack }}>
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
      bottomBar={
        <DrawerAnswers left={{ title: 'Add Next Page', onPress: scanNext }} right={{ title: 'Scan Now', onPress: scanNow }} />
      }
    >
      <PageSlider
        pages={pages}
        renderActions={(page) => (
          <View style={styles.actions}>
            <AtomButton
              state="smallOutline"
              title={ovStrings.bills.reupload}
              iconName={<RotateCcw size={18} color={themeColors.primary} />}
              onPress={() => scanAgain(page)}
              customStyle={styles.action}
            />
            <AtomButton
              state="smallOutline"
              title={ovStrings.btn_delete}
              iconName={<Trash2 size={18} color={themeColors.primary} />}
              onPress={() => removePage(page)}
              customStyle={styles.action}
            />
          </View>
        )}
      />
    </MoleculeScreen>
  );
}

/**
 * `flex: 1` on `action` gives the two buttons under a page equal widths, whatever the length of
 * their titles.
 */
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
  actions: { flexDirection: 'row', gap: 16, padding: 16, paddingTop: 0 },
  action: { flex: 1, minHeight: 44 },
});
