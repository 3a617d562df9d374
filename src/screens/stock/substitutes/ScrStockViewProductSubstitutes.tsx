/*
 * Lists what can replace the product held in the store, or what contains a composition, split into
 * items in stock and not in stock. The outer component settles the way back and whether a bill is
 * being filled; the inner one loads both lists with one request, so switching tabs asks nothing
 * new. An item can be ordered into the cart, and for a bill an item in stock can be tapped to open
 * the sale line drawer. The head shows the record already known until the reply is laid over it.
 */
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import { getSubstitutes, type Substitute } from '@/api/stockDetails';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { localDay, toTitleCase } from '@/core/values';
import { openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { StockScreens } from '@/navigation/routes';
import { saleLine } from '@/screens/catalogue';
import { store, useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import type { Identifier } from '@/store/types';

import { useOwnStock } from '../useOwnStock';
import { RateColumns, RateText, stockText, SubstituteItem } from './SubstituteItem';

type Asked = { medicine_id?: Identifier; composition_id?: Identifier };

/** Prices can depend on the day of the bill being typed. */
const load = async ({ medicine_id, composition_id }: Asked) => {
  // Read from the store at the moment of asking. The date is not among the arguments, so a caller
  // cannot see from them that the reply depends on it.
  const { sale_invoice_date } = store.getState().addSale.sale_detail;
  // The composition is sent only when there is no medicine: ids 12 and 5 ask for medicine 12 with
  // a null composition, while composition 5 alone is sent as it is.
  return getSubstitutes({
    medicine_id,
    composition_id: medicine_id ? null : (composition_id ?? null),
    invoice_date: sale_invoice_date ? localDay(sale_invoice_date) : undefined,
  });
};

const { stock: texts } = ovStrings;

/** What can be sold in place of a product, or contains a composition; the one that the store holds as `stock`. */
export function ScrStockViewProductSubstitutes() {
  const { fromScreen, toScreen } = useParams<'ScrStockViewProductSubstitutes'>();
  // Opened on the way to choosing a batch for a bill. This makes items in stock tappable and
  // changes where the way back leads.
  const isForBill = toScreen === 'ScrSelectBatch';
  const stock = useOwnStock() as Substitute;
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_ViewProductSubstitutes_Landed), []);
  const back = () => {
    // `fromScreen` wins if it is given. Next comes `toScreen`, except for a bill, where it names
    // the step ahead and not the one behind. With neither, the way leads to the product's details.
    openRoute(fromScreen || (isForBill ? undefined : toScreen) || StockScreens.ScrProductDetails);
    return true;
  };
  // The back key and the arrow in the header share `back`, so both end on the same screen; the key
  // passes through a wrapper first.
  useBackKey(quickActionBackNavigationSuper(back));
  return (
    <MoleculeScreen title={texts.product_substitutes} helpSection={false} onBackPress={back}>
      <Substitutes stock={stock} isForBill={isForBill} />
    </MoleculeScreen>
  );
}

type Props = { stock: Substitute; isForBill: boolean };

function Substitutes({ stock, isForBill }: Props) {
  const { medicine_id, composition_id } = stock;
  // With neither id there is nothing to look for. The list then shows its empty text at once
  // instead of a skeleton or an offer to try again.
  const isAskable = Boolean(medicine_id || composition_id);
  // These two values decide what an empty list shows: with `data` the empty text, with neither the
  // skeleton, with a `failure` alone the message and a button that calls `tryAgain`.
  const { data, failure, tryAgain } = useLoaded(load, { medicine_id, composition_id });
  const [tab, setTab] = useState<1 | 2>(1);
  // Ids ordered since this list was opened. The loaded rows are left as they came, and `withCart`
  // brings the two together.
  const [inCart, setInCart] = useState<(Identifier | undefined)[]>([]);
  // The item whose sale line drawer is open; undefined closes it.
  const [billed, setBilled] = useState<Substitute>();
  const [isAdding, addToCart] = useOrderCart(
    (added) => setInCart((ids) => [...ids, added.medicine_id]),
    'Already Present in Cart',
  );

  // Empty arrays stand in until the reply comes, which is what makes the list draw its empty
  // component meanwhile. The tab counts check `data` as well, so they do not show 0 too early.
  const lists = { 1: data?.product_in_stock ?? [], 2: data?.product_not_in_stock ?? [] };
  const isInStock = tab === 1;
  // Either source is enough: an item with id 12 that came as not in the cart counts as in it once
  // 12 has been added to `inCart`.
  const withCart = (product: Substitute) => ({
    ...product,
    is_in_cart: product.is_in_cart || inCart.includes(product.medicine_id),
  });
  // Read while rendering, and it can be unset: the drawer below is drawn only if both it and a
  // billed item are there.
  const Line = saleLine.Drawer;
  return (
    <>
      <FlatList
        data={lists[tab]}
        keyExtractor={(row, index) => String(row.medicine_id ?? index)}
        renderItem={({ item }) => {
          // This function is new at each render, so the FlatList draws its rows again when
          // `inCart` or `isAdding` changes. If it were memoized, those values would have to reach
          // the list through `extraData`.
          const product = withCart(item);
          // While one order is under way no row gets a handler for ordering, so a second cannot
          // start from this list. A tap for the bill exists only on the in-stock tab.
          return (
            <SubstituteItem
              product={product}
              isInStock={isInStock}
              isInCart={product.is_in_cart}
              onAddToCart={isAdding ? undefined : () => addToCart(product)}
              onPress={isForBill && isInStock ? () => setBilled(item) : undefined}
            />
          );
        }}
        ListHeaderComponent={
          <>
            {/* Until the reply comes, at the rates that the screen before has shown. */}
            <Head product={{ sale_rate: stock.batch_sale_rate, net_rate: stock.batch_net_rate, ...stock, ...data?.product }} />
            <MoleculeTabs
              tabs={[
                { id: 1, label: texts.in_stock, count: data && lists[1].length },
                { id: 2, label: texts.not_in_stock, count: data && lists[2].length },
              ]}
              selected={tab}
              onSelect={(id) => setTab(id)}
            />
          </>
        }
        ListEmptyComponent={
          data || !isAskable ? (
            <MoleculeEmptyList text={isInStock ? 'No Substitutes Found' : ovStrings.bills.no_product_found} icon={Package} />
          ) : failure === undefined ? (
            <AtomSkeletonLoader type="list" />
          ) : (
            <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
          )
        }
        contentContainerStyle={styles.content}
      />
      {billed && Line && (
        <Line
          visible
          product={billed}
          fromScreen={StockScreens.ScrStockViewProductSubstitutes}
          onClose={() => setBilled(undefined)}
        />
      )}
    </>
  );
}

/** What the others are compared with. */
function Head({ product }: { product: Substitute }) {
  const isRetail = useAppSelector((state) => isRetailer(state.business.business));
  // Used only to decide whether the caption stands under the rate. Retailers go by the sale rate
  // per unit, others by the price to retailer; if that is missing or 0, the caption is left out.
  const rate = isRetail ? product.sale_rate_per_unit : product.price_to_retailer;
  // A bare composition has no `medicine_id`: its name takes the place of the medicine's, and the
  // pack, the rate columns and the composition line are left out.
  return (
    <View style={styles.head}>
      <View style={styles.tag}>
        <TagInStock is_in_stock={product.is_in_stock} is_stock_in_out={product.is_stock_in_out} />
      </View>
      <View style={styles.line}>
        <View style={styles.name}>
          <AtomText
            role="heading"
            text={toTitleCase(product.medicine_name || product.composition_name)}
            numberOfLines={2}
            theme="headline_3"
            customStyles={styles.shrinking}
          />
          <TagMedicineVerified isVerified={product.medicine_is_verified} />
        </View>
        <RateText product={product} />
      </View>
      <View style={styles.line}>
        <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" customStyles={styles.shrinking} />
        <AtomText text={rate ? (isRetail ? texts.sale_rate : texts.ptr_full_form) : undefined} theme="headline_5" />
      </View>
      {product.medicine_id ? (
        <>
          <View style={[styles.line, styles.band]}>
            <AtomText
              text={product.medicine_primary_pack ? `${product.medicine_primary_pack} ${texts.units_per_pack}` : ' '}
              theme="headline_5"
            />
            <AtomText text={stockText(product)} theme="headline_7" />
          </View>
          <RateColumns product={product} isHeader />
          <View style={styles.composition}>
            <AtomText text={texts.composition} theme="headline_5" />
            <AtomText text={product.composition_name || texts.add_composition} theme="headline_7" />
          </View>
        </>
      ) : null}
    </View>
  );
}

/**
 * `flexGrow` lets the content fill the screen when there are few rows or none. In `band` the
 * margin of -8 and the padding of 8 cancel out: the background reaches 8 further on both sides,
 * while its text stays in line with the rows above.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingBottom: 16 },
  head: { gap: 4, padding: 16, borderBottomWidth: 8, borderBottomColor: themeColors.gray2 },
  tag: { flexDirection: 'row', marginBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  band: { minHeight: 32, marginHorizontal: -8, paddingHorizontal: 8, borderRadius: 8, backgroundColor: themeColors.gray7 },
  composition: { marginTop: 8 },
});
