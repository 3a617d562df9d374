/*
 * Shows two tabs of products for one stock category, those that can be put into it and those
 * already in it, and moves ticked ones across. Each tab's panel loads its own list for the search
 * text, keeps its own ticks and sends the ticked products in one call. The parent holds the
 * selected tab, a count per tab and a counter of moves per tab. After a move, the panel tells the
 * parent, which either adjusts the other tab's count or raises its counter, and a raised counter
 * makes that panel load again.
 */
import { memo, useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import CircleMinus from 'lucide-react-native/icons/circle-minus';
import CirclePlus from 'lucide-react-native/icons/circle-plus';
import Package from 'lucide-react-native/icons/package';

import type { Product, StockCategory } from '@/api/stock';
import { getStocksForCategory, updateCategoryForStocks } from '@/api/stockCategories';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { ProductName } from '@/components/ProductName';
import { ProductTile } from '@/components/ProductTile';
import { DrawnLater, RowList } from '@/components/RowList';
import { SearchBand } from '@/components/search/SearchBand';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useLatest } from '@/core/hooks/useLatest';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

/**
 * A count is `undefined` until the tab's list has loaded without a search text, which is different
 * from 0, an empty list.
 */
type Counts = Record<1 | 2, number | undefined>;

/** Puts products into the category that the store holds, and takes them out again. */
export function ScrStockSelectProductForCategory() {
  // The cast states a precondition: the category must be in the store before this screen is drawn,
  // as its name and id are read without a check.
  const category = useAppSelector((state) => state.stockCategory) as StockCategory;
  const [tab, setTab] = useState<1 | 2>(1);
  // `onMoved` runs after a save was awaited, when the `tab` of the render that started it may be
  // out of date, so the current one is read through this.
  const latestTab = useLatest(tab);
  // The numbers mean nothing by themselves: a rise is the signal for that tab's panel to load
  // again, and 0 means that it has had none.
  const [moves, setMoves] = useState({ 1: 0, 2: 0 });
  const [counts, setCounts] = useState<Counts>({ 1: undefined, 2: undefined });
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_SelectProductForCategory_Landed), []);
  return (
    <MoleculeScreen title={category.category_name}>
      <MoleculeTabs
        tabs={[
          { id: 1, label: 'To Assign', count: counts[1] },
          { id: 2, label: 'Assigned', count: counts[2] },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      <MoleculeTabPanels ids={[1, 2]} selected={tab} onSelect={setTab}>
        {(id) => (
          <SelectProductForCategory
            isTabAssignedProducts={id === 2}
            category_id={category.business_stock_category_id}
            setProductsCount={(count) => setCounts((old) => (old[id] === count ? old : { ...old, [id]: count }))}
            movesSeen={moves[id]}
            onMoved={(count) => {
              // With 3 products moved from tab 1 while it is still shown, a count of 10 on tab 2
              // becomes 13. An unknown count stays `undefined`, as adding to it would give `NaN`.
              // The count of the tab they left is not touched here, because its panel reports the
              // shortened list itself.
              const other = id === 1 ? 2 : 1;
              // Whoever looks at the other tab by now may have them in its list already, and counted: it is read again.
              if (latestTab.current === other) setMoves((old) => ({ ...old, [other]: old[other] + 1 }));
              else setCounts((old) => ({ ...old, [other]: old[other] === undefined ? undefined : old[other] + count }));
            }}
          />
        )}
      </MoleculeTabPanels>
    </MoleculeScreen>
  );
}

type ListProps = {
  isTabAssignedProducts: boolean;
  category_id: Identifier;
  setProductsCount: (count: number) => void;
  /** So many have gone to the other tab, which learns of it when it is shown again. */
  onMoved: (count: number) => void;
  /** Grows when products came from the other tab while this one is shown. */
  movesSeen: number;
};

/**
 * The event is sent after the reply has come, so a request that throws is not tracked as
 * successful. It is not awaited and does not hold up the list.
 */
const load = async (query: Parameters<typeof getStocksForCategory>[0]) => {
  const reply = await getStocksForCategory(query);
  void trackMarketingEvent(MarketingEvent.Stock_SelectProductForCategory_Triggered_Successful);
  return reply;
};

function SelectProductForCategory(props: ListProps) {
  const { isTabAssignedProducts, category_id } = props;
  const { stock: texts } = ovStrings;
  const [searchText, setSearchText] = useState('');
  // May hold ids that are no longer in the list, for example after a reload. Saving therefore
  // looks the ticks up in the products shown.
  const [ticked, setTicked] = useState<ReadonlySet<unknown>>(new Set());
  const { data, failure, tryAgain, reload } = useLoaded(
    load,
    {
      business_stock_category_id: category_id,
      show_unassigned: !isTabAssignedProducts,
      search_text: searchText || undefined,
    },
    { reloadsOnFocus: true, tellsFailedReload: true },
  );
  // What was moved is gone at once, also if the list cannot be renewed: it would pass for not moved.
  const [moved, setMoved] = useState<{ from?: typeof data; ids: ReadonlySet<unknown> }>();
  // Ids stay hidden only while `data` is the very object they were moved from. With 5, 6 and 7
  // loaded and 6 moved, 5 and 7 are shown. A newly loaded reply is another object, so it is shown
  // whole, and a product that was moved back can appear again.
  const products = useMemo(() => {
    const gone = moved?.from === data ? moved?.ids : undefined;
    return gone ? data?.products?.filter(({ medicine_id }) => !gone.has(medicine_id)) : data?.products;
  }, [data, moved]);
  // A count under a search text would be the number of hits, not of the tab's products, so it is
  // not reported. As an effect event this reads the latest text and props without making the
  // effect below depend on them.
  const tellCount = useEffectEvent(() => {
    if (products && searchText === '') props.setProductsCount(products.length);
  });
  useEffect(() => tellCount(), [products]);

  const toggle = useCallback(
    (id: unknown) =>
      setTicked((old) => {
        const next = new Set(old);
        // `delete` returns whether the id was there, so one call both unticks it and tells if it
        // has to be ticked: 5 turns {5} into {} and {} into {5}. The copy is needed because React
        // ignores a state update that returns the same object.
        if (!next.delete(id)) next.add(id);
        return next;
      }),
    [],
  );

  // Without data the first load has not succeeded yet, so there is no outdated list to renew.
  const renew = useEffectEvent(() => {
    if (data) void reload();
  });
  // The effect runs on mount too, where a counter of 0 must not cause a second load.
  useEffect(() => {
    if (props.movesSeen > 0) renew();
  }, [props.movesSeen]);

  const showSuccess = useSuccess();
  // The order matters: nothing changes locally until the server has answered 200, so after a
  // refusal the list and the ticks stand as they were and the button can be pressed again. Then
  // the parent is told, the moved rows are hidden, their ticks dropped and the list renewed.
  const [isSaving, save] = useBusy(async () => {
    const chosen = (products ?? [])
      .filter(({ medicine_id }) => ticked.has(medicine_id))
      .map((product) => ({ ...product, isSelected: true }));
    // Also met when the list has not loaded, since `products` then counts as empty.
    if (chosen.length === 0) return showFailure('Please Select Products to Proceed');
    const { statusCode, message } = await updateCategoryForStocks({
      business_stock_category_id: category_id,
      ...(isTabAssignedProducts ? { stocks_to_unassign: chosen } : { stocks_to_assign: chosen }),
    });
    if (statusCode !== 200) return showFailure(message);
    showSuccess('Categories Updated Successfully');
    props.onMoved(chosen.length);
    const ids = new Set<unknown>(chosen.map(({ medicine_id }) => medicine_id));
    // Earlier moves from the same `data` are kept: if the reload after moving 5 failed and 6 is
    // moved next, both 5 and 6 must stay hidden. Once `data` has been replaced, the set starts
    // again with the new ids.
    setMoved({ from: data, ids: new Set([...(moved?.from === data ? moved!.ids : []), ...ids]) });
    // What was ticked meanwhile is for the next time.
    setTicked((old) => new Set([...old].filter((id) => !ids.has(id))));
    // All are shown again, under the text that stays in the field.
    if (searchText === '') await reload();
    else setSearchText('');
  });

  return (
    <>
      <SearchBand
        isOverRows
        placeholder={isTabAssignedProducts ? texts.search_assigned_product : texts.search_product_to_assign}
        onTypeComplete={(text) => {
          // Ticks end with the search they were made in. Otherwise a product ticked before and
          // absent from these hits would turn up ticked in a later search.
          setSearchText(text);
          setTicked(new Set());
        }}
      />
      <DrawnLater>
        <RowList
          data={products ?? []}
          keyExtractor={({ medicine_id }, index) => `${medicine_id} ${index}`}
          renderItem={({ item }) => (
            <ProductItem
              product={item}
              searchText={searchText}
              isTicked={ticked.has(item.medicine_id)}
              icon={isTabAssignedProducts ? CircleMinus : CirclePlus}
              onToggle={toggle}
            />
          )}
          ListHeaderComponent={
            products && products.length > 0 ? (
              <AtomText
                text={`${products.length} Products to ${isTabAssignedProducts ? 'Remove' : 'Assign'}`}
                theme="headline_5"
                customStyles={styles.note}
              />
            ) : null
          }
          ListEmptyComponent={
            products ? (
              <MoleculeEmptyList text={ovStrings.bills.no_product_found} icon={Package} />
            ) : failure === undefined ? (
              <AtomSkeletonLoader type="list" />
            ) : (
              <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
            )
          }
          contentContainerStyle={styles.content}
        />
      </DrawnLater>
      <View style={styles.bottom}>
        <AtomButton
          state="primary"
          title={isTabAssignedProducts ? ovStrings.btn_remove : ovStrings.btn_add}
          isLoading={isSaving}
          onPress={save}
        />
      </View>
    </>
  );
}

/**
 * For `memo` to spare the other rows, their props must stay equal: `isTicked` is a boolean instead
 * of the whole set, which is new at each tick, and `onToggle` takes the id so that the rows can
 * share one function.
 */
type ItemProps = { product: Product; searchText: string; isTicked: boolean; icon: LucideIcon; onToggle: (id: unknown) => void };

/** There can be thousands of them: a tick draws its own row anew. */
const ProductItem = memo(function ProductItem({ product, searchText, isTicked, icon: Icon, onToggle }: ItemProps) {
  return (
    <View style={styles.row}>
      <ProductTile product={product} />
      <View style={styles.texts}>
        <ProductName product={product} matchText={searchText} />
      </View>
      <AtomPressable
        role="checkbox"
        aria-label={product.medicine_name}
        aria-checked={isTicked}
        onPress={() => onToggle(product.medicine_id)}
        style={styles.mark}
      >
        {isTicked ? <CheckboxInRow isChecked /> : <Icon size={24} color={themeColors.secondary} />}
      </AtomPressable>
    </View>
  );
});

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  note: { paddingHorizontal: 16, paddingVertical: 8 },
  row: { ...listLine, minHeight: 72, paddingVertical: 8, backgroundColor: themeColors.light },
  texts: { flex: 1 },
  mark: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  bottom: { paddingHorizontal: 16, paddingVertical: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
