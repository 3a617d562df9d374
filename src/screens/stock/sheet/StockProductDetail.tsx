/*
 * Shows one product in a window: a grid of tabs, a paged list for the chosen tab and a footer that
 * narrows it. Tab, filters and days are state of the sheet and, with the product's ids, make up
 * the query that the paged list loads. Rows are drawn by `rowCard`, whose taps come back here to
 * open a drawer or lead to a document. The drawers stand beside the window, not inside it, and a
 * change made in the batch drawers reloads the list.
 */
import { useEffect, useState, type ReactNode } from 'react';
import Package from 'lucide-react-native/icons/package';
import Pencil from 'lucide-react-native/icons/pencil';

import type { SaleSettings } from '@/api/business';
import type { Product } from '@/api/stock';
import { DetailTab, getStockDetails, type DetailQuery, type DetailRow, type StockSubstitute } from '@/api/stockDetails';
import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { HeaderLink } from '@/components/bill/HeaderLink';
import { CartButton } from '@/components/CartButton';
import { daysOfOption } from '@/components/inputs/dateRanges';
import { MoleculeDateRangeSelector } from '@/components/MoleculeDateRangeSelector';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeWindow } from '@/components/MoleculeWindow';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { usePagedList } from '@/core/hooks/usePagedList';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showSuccess } from '@/core/messages';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { StockScreens } from '@/navigation/routes';
import { store } from '@/store';

import { BatchDrawers, useBatchDrawer } from '../BatchDrawers';
import { openDetails } from '../stockRoutes';
import { DetailFooter, type DetailFilters } from './DetailFooter';
import { rowCard } from './rowCard';
import { SelectDistrictDrawer } from './SelectDistrictDrawer';
import { TabGrid } from './TabGrid';
import { useRecordAfterReturn } from './useRecordAfterReturn';

type Props = {
  visible?: boolean;
  /**
   * Its `medicine_id` is the key of the open sheet: another id starts the sheet afresh, while a
   * change to the other fields keeps tab, filters and drawers.
   */
  stockDetail: Product;
  /** The first list to show; one with id 0 is the usual first. */
  selectedTab?: { tab_id: number; tab_name: string };
  sale_settings?: SaleSettings;
  /** A bill is being typed underneath: no other may take its place. */
  isOverSale?: boolean;
  /** Takes the tapped substitute; without it `renderSubstitute` shows it. */
  onSubstituteSelected?: (substitute: StockSubstitute) => void;
  /**
   * Called while rendering, for as long as a substitute is held in `drawer`; `close` empties that
   * state.
   */
  renderSubstitute?: (substitute: StockSubstitute, close: () => void) => ReactNode;
  /**
   * The sheet does not hide itself: the caller has to turn `visible` off.
   */
  onClose?: () => void;
};

/** Everything about one product: its batches, what moved them, what can be sold instead, who delivers it. */
export const StockProductDetail = ({ visible, ...props }: Props) =>
  visible ? <OpenSheet key={props.stockDetail.medicine_id} {...props} /> : null;

const allTabs = [
  { id: DetailTab.batches, label: 'Batches' },
  { id: DetailTab.purchases, label: 'Purchases' },
  { id: DetailTab.sales, label: 'Sales' },
  { id: DetailTab.timeline, label: 'Timeline' },
  { id: DetailTab.substitutes, label: 'Substitutes' },
  { id: DetailTab.distributors, label: 'Distributors' },
];
/**
 * Leaves substitutes and distributors, at indexes 4 and 5. The cut goes by position, so a tab
 * added or moved in `allTabs` can change what a product without stock offers.
 */
const tabsWithoutStock = allTabs.slice(4);

/**
 * Gives the entities of a reply the name `rows` and passes its other fields on unchanged, for the
 * paged list to use.
 */
const loadPage = async (query: DetailQuery, pageNo: number) => {
  const { data, ...reply } = await getStockDetails(query, pageNo);
  return { ...reply, rows: data.entities };
};

/** What was traded has no id that all back ends give. */
const keyOf = (row: DetailRow, tab: DetailTab) => {
  // The keys are tab ids. For a tab not named here the lookup gives undefined, and the row's whole
  // content as JSON becomes its key; the same happens when the named id is null or undefined.
  const id = { 0: row.batch_id, 1: row.medicine_id, 4: row.distributor_id }[tab as 0 | 1 | 4];
  return id ?? JSON.stringify(row);
};

const EMPTY_TEXT = 'A little empty here';

/** With whom the product was traded is told to whoever may see such bills. */
const neededFor = {
  [DetailTab.batches]: 'goods',
  [DetailTab.substitutes]: 'goods',
  [DetailTab.timeline]: 'goods',
  [DetailTab.purchases]: 'purchase_view',
  [DetailTab.sales]: 'sale_view',
  [DetailTab.distributors]: 'purchase_view',
} as const;

/**
 * One value for three drawers, so that no two of them are open together. The substitute travels
 * inside it, which rules out an open drawer without its substitute. Batch drawers have a state of
 * their own.
 */
type OpenDrawer = 'range' | 'district' | { substitute: StockSubstitute } | null;

function OpenSheet(props: Props) {
  const { selectedTab, isOverSale, onClose } = props;
  // The window is drawn only while the screen is in front. The state lives in this component,
  // outside the window, so tab and filters are still there when the user comes back.
  const isScreenInFront = useScreenFocus();
  // The given record with later changes laid over it. Read `product` from here on:
  // `props.stockDetail` does not learn of a new batch or of an order.
  const [product, markInCart] = useRecordAfterReturn(props.stockDetail);
  const { medicine_id, stock_id, is_in_stock } = product;
  const isInCart = Boolean(product.is_in_cart);
  // Worked out at each render, so a product that gets its first batch while the sheet is open
  // gains the other four tabs once its record says so.
  const tabs = is_in_stock ? allTabs : tabsWithoutStock;
  // `||` and not `??`, because an id of 0 must also lead to the usual first tab: batches for a
  // product in stock, substitutes for one that is not. This is read once, at mounting; later
  // changes to `selectedTab` have no effect.
  const [tab, setTab] = useState<DetailTab>(() => (selectedTab?.tab_id || tabs[0].id) as DetailTab);
  // The district starts as that of the business. The store is read once without subscribing, so a
  // later change of the profile does not overwrite what the user has picked.
  const [filters, setFilters] = useState<DetailFilters>(() => ({
    district: store.getState().businessProfile.business_profile,
    showsZero: false,
    isInStock: false,
  }));
  const [days, chooseDays] = useDays((today) => lastDays(today, 6, 'month'));
  const [drawer, setDrawer] = useState<OpenDrawer>(null);
  const [batchDrawer, setBatchDrawer] = useBatchDrawer();
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_ViewBatch_Landed), []);

  const refusal = useRefusal(neededFor[tab]);
  // Null means that there is nothing to ask: the product has no id, or the user may not see this
  // tab. The window then shows the refusal or the empty text in place of the list. Otherwise the
  // filters go along whatever the tab is.
  const query: DetailQuery | null =
    medicine_id && !refusal
      ? {
          medicine_id,
          stock_id,
          tab_id: tab,
          district_id: filters.district.district_id,
          ...days,
          show_zero_qty_batches: filters.showsZero,
          is_in_stock: filters.isInStock,
        }
      : null;
  const list = usePagedList(loadPage, query);
  // Starts from the filters of this render, so a second call in the same render would undo the
  // first; pass changes that belong together in one call.
  const change = (changes: Partial<DetailFilters>) => setFilters({ ...filters, ...changes });

  // Only a finished, successful load without rows counts as empty. The check below then turns on
  // batches of zero quantity while rendering; this makes its own condition false, so it does not
  // repeat itself endlessly.
  const isEmpty = list.rows.length === 0 && !list.loading && !list.failed;
  // A product that is sold out still has its batches.
  if (tab === DetailTab.batches && isEmpty && !filters.showsZero && !filters.isInStock) change({ showsZero: true });

  // `markInCart` sets the flag on the local record, so the cart button can change without fetching
  // the product again.
  const [isAdding, addToCart] = useOrderCart(markInCart);

  // A substitute without an id cannot be opened, so its tap does nothing.
  const openSubstitute = (substitute: StockSubstitute) => {
    if (!substitute.medicine_id) return;
    if (props.onSubstituteSelected) props.onSubstituteSelected(substitute);
    else setDrawer({ substitute });
  };

  const renderRow = rowCard(tab, {
    isOverSale,
    sale_settings: props.sale_settings,
    onBatch: (batch) => setBatchDrawer({ name: 'options', batch }),
    onSubstitute: openSubstitute,
    tell: showSuccess,
  });

  return (
    <>
      {isScreenInFront && (
        <MoleculeWindow
          title={toTitleCase(product.medicine_name)}
          onClose={() => onClose?.()}
          rightComponent={
            <HeaderLink icon={Pencil} text={ovStrings.stock.editDetail} onPress={() => openDetails(product, { isOverSale })} />
          }
          bottomBar={
            <>
              <DetailFooter
                tab={tab}
                filters={filters}
                days={days}
                onChange={change}
                onPickRange={() => setDrawer('range')}
                onPickDistrict={() => setDrawer('district')}
              />
              {tab === DetailTab.batches && (
                <ButtonPair
                  left={<CartButton isInCart={isInCart} isLoading={isAdding} onPress={() => addToCart(product)} />}
                  right={
                    <AtomButton
                      state="primary"
                      title={ovStrings.stock.btn_add_batch}
                      onPress={() => setBatchDrawer({ name: 'add' })}
                    />
                  }
                />
              )}
            </>
          }
        >
          <TabGrid
            tabs={tabs}
            selected={tab}
            onSelect={(id) => {
              // Tapping the open tab again asks for its rows anew. For another tab `setTab` is
              // enough, since the tab is part of the query.
              if (id === tab) list.refresh();
              setTab(id);
            }}
          />
          {query ? (
            <MoleculePagedList
              key={tab}
              list={list}
              keyOf={(row) => keyOf(row, tab)}
              renderRow={renderRow}
              emptyText={EMPTY_TEXT}
              emptyIcon={Package}
            />
          ) : (
            <MoleculeEmptyList text={refusal ?? EMPTY_TEXT} icon={Package} />
          )}
        </MoleculeWindow>
      )}
      <MoleculeDateRangeSelector
        isModalVisible={drawer === 'range'}
        modalTitle={ovStrings.more.businessReport.select_date_range}
        closeButtonText={ovStrings.dismiss}
        selectedRange={days}
        onCloseModal={() => setDrawer(null)}
        onPress={(option) => {
          setDrawer(null);
          // Footer, query and selector all read `days`, so this one call brings the three into
          // line.
          chooseDays((today) => daysOfOption(option, today));
        }}
      />
      <SelectDistrictDrawer
        visible={drawer === 'district'}
        onClose={() => setDrawer(null)}
        onPress={(district) => {
          // Close first or last makes no difference here, but both are needed: the drawer does not
          // close itself after a pick.
          setDrawer(null);
          change({ district });
        }}
      />
      <BatchDrawers
        baseScreen={StockScreens.ScrViewStocks}
        product={product}
        open={batchDrawer}
        onOpen={setBatchDrawer}
        onChanged={list.reload}
      />
      {drawer && typeof drawer === 'object' && props.renderSubstitute?.(drawer.substitute, () => setDrawer(null))}
    </>
  );
}
