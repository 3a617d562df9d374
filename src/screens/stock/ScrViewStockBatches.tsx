/*
 * Lists the batches of one product under two tabs, current and expired, with a checkbox for those
 * of zero quantity. Tab and checkbox form the query, so changing either loads another list, and
 * each reply may also renew the counts on both tabs. The cards and the bottom bar don't change
 * batches themselves: they set which drawer is open, and BatchDrawers reports a change back, which
 * reloads the list. The cart button keeps its own flag, begun from the product and set once an
 * order has gone through.
 */
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import type { StockBatch } from '@/api/stock';
import { getProductBatches } from '@/api/stockDetails';
import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { CartButton } from '@/components/CartButton';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { customMoment, INR, isPermissionAllowed, toNumber } from '@/core/values';
import { StockScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import type { Product } from '@/api/stock';

import { BatchDrawers, useBatchDrawer } from './BatchDrawers';
import { useOwnStock } from './useOwnStock';

const { stock: texts } = ovStrings;

/** The batches of one item, apart by whether they can still be sold. */
export function ScrViewStockBatches() {
  const product = useOwnStock();
  // Another stock_id mounts Batches afresh, so tab, checkbox, counts and cart flag of the last
  // product don't carry over. The query below leaves stock_id out and relies on this key.
  return <Batches key={product.stock_id} product={product} />;
}

/**
 * Has the shape of a reply, for a product without stock_id: nothing is asked of the back end and
 * the list shows its empty text instead of a failure. It names no counts, so the tabs stay at 0.
 */
const withoutItem = { data: { batches: [] }, statusCode: 200, message: '' };

function Batches({ product }: { product: Product }) {
  const { stock_id } = product;
  // The number does three jobs: id of the tab, view_by_id in the query, and place in counts, where
  // 0 is current and 1 is expired.
  const [tab, setTab] = useState<0 | 1>(0);
  const [is_zero_quantity, setZeroQuantity] = useState(false);
  const [drawer, setDrawer] = useBatchDrawer();
  // Read from the product at mounting only. From then on the flag changes through the cart
  // callback alone, and only to true.
  const [isInCart, setIsInCart] = useState(Boolean(product.is_in_cart));
  // The void keeps the promise from being returned, since React would take a returned value for a
  // clean-up function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_ViewBatch_Landed), []);

  // The two switches go in as the query, so a change of either loads again. Coming back to the
  // screen reloads as well, as batches may have changed elsewhere.
  const { data, failure, tryAgain, reload } = useLoaded(
    async (query) => (stock_id ? getProductBatches({ stock_id, ...query }) : withoutItem),
    { is_zero_quantity, view_by_id: tab },
    { reloadsOnFocus: true, tellsFailedReload: true },
  );
  // Both counts come with either list.
  const [counts, setCounts] = useState<(number | null | undefined)[]>([0, 0]);
  // Runs while rendering, which React allows for a component's own state as long as a condition
  // ends it. With no data, as before the first reply, the last counts stay on the tabs.
  if (data) {
    // A count that the reply leaves out keeps its last value, while null is taken over and shown
    // as 0. From [4, 2], a reply with 5 current and no expired count gives [5, 2].
    const next = [data.non_expired_batches_count, data.expired_batches_count].map((count, index) =>
      count === undefined ? counts[index] : count,
    );
    // next is a new array at every render, so its members are compared and not the array. Without
    // this test each render would set the state and start another without end.
    if (next.some((count, index) => count !== counts[index])) setCounts(next);
  }

  // The flag is set in the callback, which turns the button over without reloading the product.
  const [isAdding, addToCart] = useOrderCart(() => setIsInCart(true));
  // The product goes to addToCart with the flag held here, since its own is_in_cart dates from
  // when the screen opened. BatchDrawers stands beside the screen and shares the drawer state with
  // the add button and the two links of each card.
  return (
    <>
      <MoleculeScreen
        title={product.medicine_name}
        helpSection={false}
        bottomBar={
          <>
            <MoleculeCheckboxGroup
              isChecked={is_zero_quantity}
              inpLabel={texts.show_zero_qty}
              onPress={() => setZeroQuantity(!is_zero_quantity)}
              containerStyles={styles.choice}
            />
            <ButtonPair
              left={
                <CartButton
                  isInCart={isInCart}
                  isLoading={isAdding}
                  onPress={() => addToCart({ ...product, is_in_cart: isInCart })}
                />
              }
              right={<AtomButton state="primary" title={texts.btn_add_batch} onPress={() => setDrawer({ name: 'add' })} />}
            />
          </>
        }
      >
        <MoleculeTabs
          tabs={[
            { id: 0, label: `Current (${counts[0] ?? 0})` },
            { id: 1, label: `Expired (${counts[1] ?? 0})` },
          ]}
          selected={tab}
          onSelect={(id) => setTab(id)}
        />
        <FlatList
          data={data?.batches ?? []}
          keyExtractor={({ batch_id }) => String(batch_id)}
          renderItem={({ item }) => (
            <BatchCard
              batch={item}
              onEdit={() => setDrawer({ name: 'edit', batch: item })}
              onDelete={() => setDrawer({ name: 'delete', batch: item })}
            />
          )}
          ListEmptyComponent={
            data ? (
              <MoleculeEmptyList text="A little empty here" icon={Package} />
            ) : failure === undefined ? (
              <AtomSkeletonLoader length={4} />
            ) : (
              <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
            )
          }
          contentContainerStyle={styles.content}
        />
      </MoleculeScreen>
      <BatchDrawers
        baseScreen={StockScreens.ScrViewStockBatches}
        // The rack can have been changed since the product was chosen.
        product={{ ...product, stock_location: data?.batches?.[0]?.stock_location ?? product.stock_location }}
        open={drawer}
        onOpen={setDrawer}
        onChanged={() => void reload()}
      />
    </>
  );
}

/**
 * Shows one batch, and leaves editing and deleting to its caller. Missing packs or loose units
 * count as 0, whereas a missing pack size, expiry or rate shows as '-'.
 */
function BatchCard({ batch, onEdit, onDelete }: { batch: StockBatch; onEdit: () => void; onDelete: () => void }) {
  // Decides the third column: a retailer sees the sale rate, any other business the price to
  // retailer.
  const isRetail = useAppSelector((state) => isRetailer(state.business.business));
  // The selector takes nothing from the state it is handed; it is the place where the permission
  // is asked for. Without it the net rate column is left out altogether, not blanked.
  const seesMargin = useAppSelector(() => isPermissionAllowed('stock_margin_view'));
  // A batch without a number gives an empty text here, not a dash.
  const batch_no = (batch.batch_no ?? '').toUpperCase();
  // Builds one column for CaptionColumns. An undefined amount is passed to INR as null, and where
  // INR gives nothing the column shows '-'.
  const rate = (caption: string, amount: StockBatch['batch_mrp']) => ({ caption, value: INR(amount ?? null) ?? '-' });
  const link = (text: string, onPress: () => void) => (
    <AtomText text={text} theme="link" fontProperty={ROW_FONT} onPress={onPress} />
  );
  // A retailer who may see margins gets four columns: expiry, MRP, sale rate and net rate. A
  // business that is no retailer and lacks the permission gets three: expiry, MRP and PTR.
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <AtomText text={batch_no} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        <TransactionPacksUnits
          stock_qty_packs={toNumber(batch.number_of_packs ?? 0)}
          stock_qty_units={toNumber(batch.loose_units ?? 0)}
          show_zero_packs
          fontTheme="headline_4"
          isSemiBold
          isAlignRight
        />
      </View>
      <View style={styles.links}>
        {link(texts.btn_edit_batch, onEdit)}
        {link(ovStrings.btn_delete, onDelete)}
      </View>
      <View style={[styles.line, styles.band]}>
        <AtomText text={texts.units_Per_Pack} theme="headline_5" />
        <AtomText text={`${batch.batch_primary_pack ?? '-'} ${texts.units_per_pack}`} theme="headline_5" />
      </View>
      <CaptionColumns
        columns={[
          { caption: texts.expiry, value: customMoment(batch.batch_expiry_date)?.format('MM/YY') ?? '-' },
          rate(texts.mrp, batch.batch_mrp),
          isRetail ? rate(texts.sale_rate, batch.batch_sale_rate) : rate(texts.ptr, batch.batch_price_to_retailer),
          ...(seesMargin ? [rate(texts.net_rate, batch.batch_net_rate)] : []),
        ]}
      />
    </View>
  );
}

/**
 * The band reaches beyond the texts of the card without moving its own: the card pads by 16, the
 * margin of -8 starts the band at 8, and its padding of 8 brings the text back to 16. Change
 * margin and padding together.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  choice: { minHeight: 44, paddingHorizontal: 16, alignItems: 'center', backgroundColor: themeColors.gray2 },
  card: { gap: 4, paddingHorizontal: 16, paddingVertical: 12, borderBottomWidth: 8, borderBottomColor: themeColors.gray2 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  links: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 24 },
  shrinking: { flexShrink: 1 },
  band: { minHeight: 32, marginHorizontal: -8, paddingHorizontal: 8, borderRadius: 8, backgroundColor: themeColors.gray7 },
});
