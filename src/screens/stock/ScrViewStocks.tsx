/*
 * Shows the stock of the business as a paged list with search and filters, its total value in the
 * header, and a sheet over it for the product tapped. useStockFilters holds search text and
 * filters and makes the query from them; usePagedList fetches the pages for that query. Whether
 * the sheet is open hangs on openProduct alone, which a tap, a return with params or closing sets.
 * Closing the sheet renews both the list and the value, since the sheet can change what they show.
 */
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import Package from 'lucide-react-native/icons/package';
import Plus from 'lucide-react-native/icons/plus';

import { getStocks, getStockValue, type Product, type StockItem } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { listRow } from '@/components/lists/listRow';
import { SearchWithFilter } from '@/components/lists/SearchWithFilter';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useCollapseOnScroll } from '@/core/hooks/useCollapseOnScroll';
import { useLoaded } from '@/core/hooks/useLoaded';
import { usePagedList } from '@/core/hooks/usePagedList';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { updateAddBatchState } from '@/store/addBatchModes';
import { selectedMedicine } from '@/store/medicineDetails';

import { CardViewStock } from './CardViewStock';
import { StockFiltersModal } from './list/StockFiltersModal';
import { CategoryPrompt, StockSummary } from './list/StockSummary';
import { useStockFilters } from './list/useStockFilters';
import { StockMiniDetails } from './StockMiniDetails';

/** What the business holds. A product opens its sheet. */
export function ScrViewStocks() {
  const params = useParams<'ScrViewStocks'>();
  // The product is itself the open flag: undefined means no sheet. It also tells useStockFilters
  // below that a sheet is open.
  const [openProduct, setOpenProduct] = useState<Product>();
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  const { isCollapsed, onScroll } = useCollapseOnScroll();
  // Loaded apart from the list, so filters and search don't alter it. It is read again on each
  // focus and when the sheet closes.
  const value = useLoaded(getStockValue, null, { reloadsOnFocus: true });
  const search = useStockFilters(params, openProduct !== undefined);

  // Fetches one page for the query at hand; the type shuts out an empty query, which search.query
  // itself may be.
  const list = usePagedList(async ({ searchText, groups, sort }: NonNullable<typeof search.query>, page_no: number) => {
    // A query without groups falls back to those of the filters now held.
    const stock_filters = groups ?? search.filters.groups;
    // Only data is unpacked; whatever else the reply carries is handed on beside the rows, so the
    // paged list can judge the outcome itself.
    const { data, ...reply } = await getStocks({ page_no, search_text: searchText, stock_filters, sort_filter: sort ?? {} });
    return { ...reply, rows: data.stocks };
  }, search.query);

  // Runs at mounting. Besides the event it notes in the store that batches are now being added
  // from the stock stack, which must be in place before a batch drawer is opened from here.
  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Stock_ViewStocks_Landed);
    store.dispatch(updateAddBatchState({ currentStack: RootStack.StockStack }));
  }, []);
  // Params that ask for product settings open the sheet on the product they bring; params without
  // that wish close whatever sheet was left open.
  useReturnedParams(params, ({ open_product_settings, productDetail }) => {
    // Nothing of the last visit may lie over what is asked for now, be it by its tab. A way back asks for nothing.
    setOpenProduct(open_product_settings ? productDetail : undefined);
  });

  // The store gets the tapped row before the sheet mounts, so readers of the selected medicine
  // have the right product at once. The sheet then loads the whole record and puts that in its
  // place.
  const open = (stock: StockItem) => {
    store.dispatch(selectedMedicine(stock));
    setOpenProduct(stock);
  };
  // The whole card is the touch area, and the row is passed on as it came from the list.
  const renderRow = (stock: StockItem) => (
    <AtomPressable onPress={() => open(stock)} style={styles.row}>
      <CardViewStock stock={stock} />
    </AtomPressable>
  );
  // The sheet may have changed a picture, settings or batches, so list and total are both asked
  // for again. It takes no argument, so a close after moving to another product ends in the same
  // way.
  const close = () => {
    setOpenProduct(undefined);
    list.reload();
    void value.reload();
  };

  // Undefined until the value has loaded, and both StockSummary and CategoryPrompt are given it in
  // that state.
  const { stock_value } = value.data ?? {};
  // When the filters can't be loaded, the retry takes the place of the list, and the same
  // search.loading is spread into the filter modal. The sheet is mounted only while there is a
  // product, so each opening starts with fresh state.
  return (
    <>
      <MoleculeScreen
        title={ovStrings.view_stocks_header}
        noBackIcon
        helpSection={false}
        rightComponent={<StockSummary value={stock_value} />}
      >
        <CategoryPrompt value={stock_value} />
        <MoleculeCollapseButton
          ButtonImage={<Plus size={24} color={themeColors.light} />}
          button_text={ovStrings.stock.add_product}
          is_collapsed={isCollapsed}
          onPress={ifAllowed('stock_edit', () =>
            navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrSearchToAddProduct),
          )}
        />
        <SearchWithFilter
          placeholder={ovStrings.bills.search_product}
          value={search.searchText}
          onTypeComplete={search.setSearchText}
          isFiltered={search.isApplied}
          onOpenFilter={() => setIsFilterOpen(true)}
        />
        {search.failure === undefined ? (
          <MoleculePagedList
            list={list}
            keyOf={({ stock_id }) => String(stock_id)}
            renderRow={renderRow}
            emptyText={ovStrings.parties.no_entries}
            emptyIcon={Package}
            hasFloatingButton
            onScroll={onScroll}
          />
        ) : (
          <MoleculeTryAgain message={search.failure} onTryAgain={search.loading.onTryAgain} />
        )}
      </MoleculeScreen>

      <StockFiltersModal
        isModalVisible={isFilterOpen}
        filters={search.filters}
        {...search.loading}
        onApplyFilter={search.setFilters}
        onCloseModal={() => setIsFilterOpen(false)}
      />
      {openProduct && (
        <StockMiniDetails
          visible
          refresh_medicine_data
          stockDetail={openProduct}
          fromScreen={StockScreens.ScrViewStocks}
          onClose={close}
        />
      )}
    </>
  );
}

/**
 * The padding stands after the spread so that it wins over one that listRow may set.
 */
const styles = StyleSheet.create({
  row: { ...listRow, paddingVertical: 8, backgroundColor: themeColors.light },
});
