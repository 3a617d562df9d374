import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';
import Plus from 'lucide-react-native/icons/plus';

import { getStocks, type Batch, type StockBatch, type StockItem } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { ListSearch } from '@/components/search/ListSearch';
import { useSnackbar } from '@/components/useSnackbar';
import { useCollapseOnScroll } from '@/core/hooks/useCollapseOnScroll';
import { usePagedList } from '@/core/hooks/usePagedList';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import { AddBatchDrawer, StockProductSettings } from '@/screens/catalogue';
import { store } from '@/store';
import { updateAddBatchState } from '@/store/addBatchModes';
import { selectedMedicine } from '@/store/medicineDetails';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { CardViewStock } from './CardViewStock';
import { StockBatches } from './StockBatches';

const loadStocks = async (search_text: string, page_no: number) => {
  const { data, ...reply } = await getStocks({ page_no, search_text, stock_filters: [], sort_filter: {} });
  return { ...reply, rows: data.stocks };
};

/** The batch form takes what it calls the stock's quantity from the batch that it corrects. */
const toEdit = (stock: StockItem, batch: StockBatch): Batch => ({
  ...stock,
  ...batch,
  stock_qty_packs: batch.number_of_packs,
  stock_qty_units: batch.loose_units,
});

/** What the business holds. A product unfolds into its batches. */
export function ScrViewStocks() {
  const { snackbar, showFailure } = useSnackbar();
  const [searchText, setSearchText] = useState('');
  const list = usePagedList(loadStocks, searchText, showFailure);
  const { isCollapsed, onScroll } = useCollapseOnScroll();
  const [openStock, setOpenStock] = useState<Identifier>();
  const [changeCount, setChangeCount] = useState(0);
  const [drawer, setDrawer] = useState<{ batch: Batch } | { settingsOf: StockItem } | null>(null);

  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Stock_ViewStocks_Landed);
    store.dispatch(updateAddBatchState({ currentStack: RootStack.StockStack }));
  }, []);

  // After the unfolded batches have asked for theirs: the changed figure is among those.
  const reload = useEffectEvent(list.reload);
  useEffect(() => {
    if (changeCount) reload();
  }, [changeCount]);

  const unfold = (stock: StockItem) => {
    store.dispatch(selectedMedicine(stock));
    setOpenStock(stock.stock_id === openStock ? undefined : stock.stock_id);
  };

  return (
    <>
      <MoleculeScreen title={ovStrings.view_stocks_header} noBackIcon helpSection={false} snackbar={snackbar}>
        <ListSearch placeholder={ovStrings.bills.search_product} value={searchText} onTypeComplete={setSearchText} />
        <MoleculePagedList
          list={list}
          keyOf={({ stock_id }) => String(stock_id)}
          renderRow={(stock) => (
            <View style={styles.row}>
              <AtomPressable
                aria-expanded={stock.stock_id === openStock}
                onPress={() => unfold(stock)}
                style={styles.card}
              >
                <CardViewStock stock={stock} />
              </AtomPressable>
              {stock.stock_id === openStock && (
                <StockBatches
                  stock={stock}
                  changeCount={changeCount}
                  onEditBatch={(batch) => setDrawer({ batch: toEdit(stock, batch) })}
                  onOpenSettings={() => setDrawer({ settingsOf: stock })}
                  onFailure={(message) => {
                    setOpenStock(undefined);
                    showFailure(message);
                  }}
                />
              )}
            </View>
          )}
          emptyText={ovStrings.parties.no_entries}
          emptyIcon={Package}
          hasFloatingButton
          onScroll={onScroll}
        />
        <MoleculeCollapseButton
          ButtonImage={<Plus size={24} color={themeColors.light} />}
          button_text={ovStrings.stock.add_product}
          is_collapsed={isCollapsed}
          onPress={() => openRoute(StockScreens.ScrSearchToAddProduct)}
        />
      </MoleculeScreen>

      {drawer && 'batch' in drawer ? (
        <AddBatchDrawer
          visible
          primaryMode={Mode.edit}
          baseScreen={StockScreens.ScrViewStocks}
          batch_data={drawer.batch}
          onClose={(isSaved) => {
            setDrawer(null);
            if (isSaved) setChangeCount(changeCount + 1);
          }}
        />
      ) : null}
      {drawer && 'settingsOf' in drawer ? (
        <StockProductSettings
          visible
          stockDetail={drawer.settingsOf}
          fromScreen={StockScreens.ScrViewStocks}
          onClose={() => {
            setDrawer(null);
            list.reload();
          }}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  card: { paddingHorizontal: 16, paddingVertical: 8, backgroundColor: themeColors.light },
});
