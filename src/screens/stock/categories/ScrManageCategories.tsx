import { useEffect, useState } from 'react';
import { FlatList, Image, StyleSheet, View } from 'react-native';
import Globe from 'lucide-react-native/icons/globe';
import GlobeLock from 'lucide-react-native/icons/globe-lock';
import ListChecks from 'lucide-react-native/icons/list-checks';
import Pencil from 'lucide-react-native/icons/pencil';
import Plus from 'lucide-react-native/icons/plus';
import Tags from 'lucide-react-native/icons/tags';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { getStockCategories, type StockCategory } from '@/api/stock';
import { deleteStockCategory } from '@/api/stockCategories';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { DrawerOptions } from '@/components/bill/DrawerOptions';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useSnackbar } from '@/components/useSnackbar';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectStockCategory } from '@/store/stockCategory';

const { stock: texts } = ovStrings;

const open = (screen: RouteName, initialData?: StockCategory) =>
  navigateToStackThenPage(RootStack.StockStack, screen, false, initialData && { initialData });

type Chosen = { category: StockCategory; drawer: 'options' | 'delete' } | null;

/** The categories into which a business sorts its stock. */
export function ScrManageCategories() {
  const { snackbar, showSuccess, showFailure } = useSnackbar();
  const { data, failure, tryAgain, reload } = useLoaded(getStockCategories, undefined, {
    reloadsOnFocus: true,
    onReloadFailure: showFailure,
  });
  const [chosen, setChosen] = useState<Chosen>(null);
  const close = () => setChosen(null);
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_ViewCategories_Landed), []);

  const [, remove] = useBusy(async ({ business_stock_category_id }: StockCategory) => {
    const { statusCode, message } = await deleteStockCategory(business_stock_category_id);
    if (statusCode !== 200) return showFailure(message);
    showSuccess(texts.deleted_successfully);
    await reload();
  });
  const leaveFor = (screen: RouteName) => () => {
    close();
    open(screen, chosen?.category);
  };
  return (
    <>
      <MoleculeScreen title={texts.manage_categories_header} helpSection={false} snackbar={snackbar}>
        <FlatList
          data={data?.categories ?? []}
          keyExtractor={({ business_stock_category_id }) => String(business_stock_category_id)}
          renderItem={({ item }) => (
            <Tile
              category={item}
              onPress={ifAllowed('stock_edit', () => {
                store.dispatch(selectStockCategory(item));
                setChosen({ category: item, drawer: 'options' });
              })}
            />
          )}
          ListEmptyComponent={
            data ? (
              <MoleculeEmptyList text="No Categories Found" icon={Tags} />
            ) : failure === undefined ? (
              <AtomSkeletonLoader type="list" />
            ) : (
              <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
            )
          }
          contentContainerStyle={styles.list}
        />
        <View style={styles.corner} pointerEvents="box-none">
          <AtomPressable
            aria-label={texts.add_category}
            onDark
            onPress={ifAllowed('stock_edit', () => open(StockScreens.ScrAddCategory))}
            style={styles.add}
          >
            <Plus size={24} color={themeColors.light} />
          </AtomPressable>
        </View>
      </MoleculeScreen>

      <DrawerOptions
        isModalVisible={chosen?.drawer === 'options'}
        modalTitle={texts.category_options}
        closeButtonText={ovStrings.dismiss}
        onCloseModal={close}
        options={[
          { title: texts.bulk_allocation, icon: ListChecks, onPress: leaveFor(StockScreens.ScrSelectProductsForCategory) },
          { title: texts.edit_category, icon: Pencil, onPress: leaveFor(StockScreens.ScrAddCategory) },
          {
            title: texts.delete_category,
            icon: Trash2,
            onPress: () => chosen && setChosen({ ...chosen, drawer: 'delete' }),
          },
        ]}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={chosen?.drawer === 'delete'}
        confirmationDescription="Are you sure you want to delete category?"
        onCloseModal={close}
        onDelete={() => {
          close();
          if (chosen) remove(chosen.category);
        }}
      />
    </>
  );
}

function Tile({ category, onPress }: { category: StockCategory; onPress: () => void }) {
  const { width } = useDrawArea();
  const { category_name, category_image_url, stock_category_listed_online: isOnline } = category;
  const Icon = isOnline ? Globe : GlobeLock;
  const text = isOnline ? texts.Online : texts.Offline;
  return (
    <AtomPressable aria-label={`${category_name}, ${text}`} onPress={onPress} style={[styles.tile, { height: 0.47 * width }]}>
      <View style={styles.picture}>
        {category_image_url ? (
          <Image source={{ uri: category_image_url }} resizeMode="cover" alt="" style={StyleSheet.absoluteFill} />
        ) : null}
        <View style={styles.badge}>
          <Icon size={12} color={themeColors.dark} />
          <AtomText text={text} fontProperty={{ fontTheme: 'headline_5' }} customStyles={{ color: themeColors.dark }} />
        </View>
      </View>
      <View style={styles.strip}>
        <AtomText text={category_name} ellipsis fontProperty={ROW_FONT} customStyles={styles.name} />
        <RowArrow size={20} />
      </View>
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, gap: 16, padding: 16, paddingBottom: 88, backgroundColor: themeColors.grayBackground },
  tile: {
    alignItems: 'stretch',
    overflow: 'hidden',
    borderRadius: 12,
    backgroundColor: themeColors.light,
    boxShadow: `0 2px 8px ${themeColors.translucentPrimary}`,
  },
  picture: { flex: 1, backgroundColor: themeColors.blueAccentBgSec },
  badge: {
    position: 'absolute',
    top: 8,
    right: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 6,
    backgroundColor: themeColors.light,
  },
  strip: { height: 48, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12 },
  name: { flex: 1 },
  corner: { position: 'absolute', left: 0, right: 0, bottom: 16, alignItems: 'center' },
  add: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    backgroundColor: themeColors.primary,
    boxShadow: `0 4px 16px ${themeColors.primaryAccent}`,
  },
});
