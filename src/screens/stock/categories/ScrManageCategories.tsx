/*
 * Lists the stock categories and lets a permitted user add, edit, fill or delete them. Pressing a
 * row stores the category and opens an options drawer; from there the user moves to another screen
 * or on to a confirmation drawer for deletion. One `chosen` state drives both drawers, and the
 * list is loaded again after a deletion. Adding and opening the options both pass through
 * `ifAllowed` with the stock editing right.
 */
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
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
import { listLine } from '@/components/lists/listRow';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { ProductTile } from '@/components/ProductTile';
import { RoundButton } from '@/components/RoundButton';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectStockCategory } from '@/store/stockCategory';

const { stock: texts } = ovStrings;

/**
 * Without a category no params are passed, which is what makes the add screen start empty; with
 * one, it arrives as `initialData` and the screen edits it.
 */
const open = (screen: RouteName, initialData?: StockCategory) =>
  navigateToStackThenPage(RootStack.StockStack, screen, false, initialData && { initialData });

/**
 * Holding the category and the drawer in one value means that both drawers cannot be open at once,
 * and that an open drawer has a category. `null` closes both.
 */
type Chosen = { category: StockCategory; drawer: 'options' | 'delete' } | null;

/** The categories into which a business sorts its stock. */
export function ScrManageCategories() {
  // While `data` is missing, `failure` tells loading from failing: undefined shows the skeleton,
  // anything else the retry view. Once data has arrived, an empty list shows the empty message
  // instead. Reloading on focus matters because categories are added and edited on another screen.
  const { data, failure, tryAgain, reload } = useLoaded(getStockCategories, undefined, {
    reloadsOnFocus: true,
    tellsFailedReload: true,
  });
  const [chosen, setChosen] = useState<Chosen>(null);
  const close = () => setChosen(null);
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_ViewCategories_Landed), []);

  const showSuccess = useSuccess();
  // Receives the category as an argument rather than reading `chosen`, which has been cleared by
  // the time the request runs. The busy flag is skipped, so nothing on this screen reflects a
  // running deletion.
  const [, remove] = useBusy(async (category: StockCategory) => {
    const { statusCode, message } = await deleteStockCategory(category);
    // On failure the list is neither changed nor reloaded, so the row stays.
    if (statusCode !== 200) return showFailure(message);
    showSuccess(texts.deleted_successfully);
    // The row is not taken out locally; it disappears when the reloaded list arrives.
    await reload();
  });
  // Returns a press handler for the given screen. `close` only schedules the state change, so
  // `chosen` in this closure still holds the category for the navigation that follows.
  const leaveFor = (screen: RouteName) => () => {
    close();
    open(screen, chosen?.category);
  };
  return (
    <>
      <MoleculeScreen title={texts.manage_categories_header} helpSection={false}>
        <RoundButton
          label={texts.add_category}
          icon={Plus}
          onPress={ifAllowed('stock_edit', () => open(StockScreens.ScrAddCategory))}
        />
        <FlatList
          data={data?.categories ?? []}
          keyExtractor={({ business_stock_category_id }) => String(business_stock_category_id)}
          renderItem={({ item }) => (
            <CategoryRow
              category={item}
              onPress={ifAllowed('stock_edit', () => {
                // The choice goes to the Redux store as well as to local state. The local copy
                // drives the drawers and the route params, and closing a drawer clears that copy
                // but not the one in the store.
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
            // Keeps the category and swaps the drawer in one update, so the options close as the
            // confirmation opens. The check on `chosen` covers the `null` state.
            onPress: () => chosen && setChosen({ ...chosen, drawer: 'delete' }),
          },
        ]}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={chosen?.drawer === 'delete'}
        confirmationDescription="Are you sure you want to delete category?"
        onCloseModal={close}
        onDelete={() => {
          // Closes before the request starts, so the confirmation cannot be pressed again while it
          // runs. As in `leaveFor`, `chosen` here is the value from the current render and
          // survives the reset.
          close();
          if (chosen) remove(chosen.category);
        }}
      />
    </>
  );
}

/**
 * One line of the list, with its picture, name and online state. The permission check is already
 * inside the `onPress` it receives.
 */
function CategoryRow({ category, onPress }: { category: StockCategory; onPress: () => void }) {
  // `ProductTile` expects a product, so the name and picture are passed below under the field
  // names of a medicine.
  const { category_name, category_image_url, stock_category_listed_online: isOnline } = category;
  // Held in a capitalised variable because JSX would read a lower-case name as a built-in element.
  // A missing flag shows as offline.
  const Icon = isOnline ? Globe : GlobeLock;
  return (
    <AtomPressable onPress={onPress} style={styles.row}>
      <ProductTile product={{ medicine_name: category_name, front_medicine_image_url: category_image_url }} />
      <View style={styles.texts}>
        <AtomText text={category_name} numberOfLines={2} fontProperty={ROW_FONT} />
        <View style={styles.listing}>
          <Icon size={12} color={themeColors.gray4} />
          <AtomText text={isOnline ? texts.Online : texts.Offline} theme="headline_5" />
        </View>
      </View>
      <RowArrow />
    </AtomPressable>
  );
}

/**
 * `flexGrow` lets the content fill the list's height even when it is short, which gives the empty,
 * loading and retry views the whole area.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 1, paddingBottom: 88 },
  row: listLine,
  texts: { flex: 1 },
  listing: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
