/*
 * Shows two sideways strips of product cards on the home screen: what sells fast, with a cart
 * button, and batches close to or past their expiry. Both get their rows from one hook that asks
 * at each gain of focus, and both draw them with the same card. A press on a card keeps its
 * product in state, which mounts the details sheet; closing clears it again. A strip without rows
 * is left out together with its heading.
 */
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';

import { getExpiringProducts, getFastMovingProducts, type FastMovingProduct } from '@/api/dashboard';
import type { APIResponse } from '@/api/fetchAPI';
import type { Product } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CartButton } from '@/components/CartButton';
import { useCartMarks } from '@/core/hooks/useCartMarks';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { showSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, readAmount, roundOffDecimals, toTitleCase } from '@/core/values';
import { navigateToStackThenPage, type ParamsOf } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import { StockMiniDetails } from '@/screens/stock';

import { HomeSection } from './HomeSection';
import { inTurn } from './inTurn';

const { dashboard, stock } = ovStrings;

const openStocks = (params: ParamsOf<'ScrViewStocks'>) =>
  navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrViewStocks, true, params);

/** Asked for at each visit; after a failure the rows stay. */
function useStrip<Data extends object, Row>(
  isFocused: boolean,
  load: () => Promise<APIResponse<Data>>,
  rowsOf: (data: Partial<Data>) => Row[] | undefined,
) {
  const [rows, setRows] = useState<Row[]>([]);
  const { ask } = useNewestReply();
  // The callers pass functions made anew at each render. The effect event uses the newest ones
  // without having them as dependencies, which would send a request after every render.
  const refresh = useEffectEvent(() =>
    ask(inTurn(load), (reply) => {
      // A 200 reply without the list empties the strip, and the section disappears; that differs
      // from a failure, which changes nothing.
      if (reply?.statusCode === 200) setRows(rowsOf(reply.data) ?? []);
    }),
  );
  useEffect(() => {
    if (isFocused) void refresh();
  }, [isFocused]);
  return rows;
}

/** What sells and runs out. */
export function HomeFastMovingProducts({ isFocused }: { isFocused: boolean }) {
  // The request goes through cart.load, which is also told where the products are in the reply.
  // The marks are laid over the rows at each render, and both the card and the details sheet
  // report an added product through markInCart, without touching the rows held by useStrip.
  const cart = useCartMarks();
  const rows = useStrip(
    isFocused,
    () => cart.load(getFastMovingProducts, ({ data }) => data.fast_moving_stocks),
    (data) => data.fast_moving_stocks,
  );
  // The sheet is mounted only while a product is held here, which is why it can be given visible
  // as a constant.
  const [opened, setOpened] = useState<Product>();
  if (rows.length === 0) return null;
  return (
    <HomeSection
      title={dashboard.fast_moving_products}
      subtitle={dashboard.fast_moving_subtitle}
      onSeeAll={() => openStocks({ showQtyLowToHigh: true })}
    >
      <Strip>
        {cart.withMarks(rows).map((product) => (
          <FastMovingCard
            key={product.medicine_id}
            product={product}
            onOpen={() => setOpened(product)}
            onAdded={cart.markInCart}
          />
        ))}
      </Strip>
      {opened && (
        <StockMiniDetails
          visible
          stockDetail={opened}
          onClose={() => setOpened(undefined)}
          onAddedToCart={() => cart.markInCart(opened)}
        />
      )}
    </HomeSection>
  );
}

type CardProps = {
  product: FastMovingProduct;
  onOpen: () => void;
  onAdded: (product: Product) => void;
};

function FastMovingCard({ product, onOpen, onAdded }: CardProps) {
  const { current_qty_percent, qty_sold, stock_qty_units, mrp } = product;
  const [isAdding, addToCart] = useOrderCart(onAdded);
  // A missing percentage is read as 0, and 0 gives no tag at all instead of a text about 0% left.
  const left = readAmount(current_qty_percent ?? 0);
  // At a drawing width of 359 the cart button gets no icon, at 360 it does.
  const isNarrow = useDrawArea().width < 360;
  return (
    <ProductCard
      product={product}
      tag={left ? `${dashboard.only} ${roundOffDecimals(left, 0)}% ${dashboard.left}` : undefined}
      price={mrp ? `₹ ${mrp}` : undefined}
      facts={[
        [qty_sold, stock.sold],
        [stock_qty_units, stock.units],
      ]}
      onPress={onOpen}
    >
      <CartButton
        of={product.medicine_name}
        isInCart={product.is_in_cart}
        isLoading={isAdding}
        iconName={isNarrow ? undefined : <ShoppingCart size={20} color={themeColors.primary} />}
        fontProperty={cartFont}
        onPress={() => {
          // A product already in the cart gets a message and is not added a second time.
          if (product.is_in_cart) showSuccess('Already Present in Cart');
          else addToCart(product);
        }}
      />
    </ProductCard>
  );
}

/** What has to be sold or sent back in time. */
export function HomeExpiringProducts({ isFocused }: { isFocused: boolean }) {
  // The rows here are batches, so one product can appear more than once. The cards are therefore
  // keyed by batch_id and not by medicine_id as in the other strip.
  const batches = useStrip(isFocused, getExpiringProducts, (data) => data.expiring_stocks);
  // Holds a copy of the pressed batch with its batch fields blanked. The blanks are spread last;
  // the other way round the batch's own values would win and reach the sheet.
  const [opened, setOpened] = useState<Product>();
  if (batches.length === 0) return null;
  // The sheet is about the product: another batch's fields would pass for its own.
  const noBatch = { batch_id: undefined, batch_no: undefined, batch_balance_packs: undefined, batch_balance_units: undefined };
  // The tag counts the days that are left. A missing expiry_int is taken as -1 and, like any
  // negative number, gives no tag, while 0 still reads "0 days left".
  return (
    <HomeSection
      title={dashboard.expired_expiring}
      subtitle={dashboard.expired_expiring_text}
      onSeeAll={() => openStocks({ showExpired: true })}
    >
      <Strip>
        {batches.map((batch) => (
          <ProductCard
            key={batch.batch_id}
            product={batch}
            tag={(batch.expiry_int ?? -1) >= 0 ? `${batch.expiry_int} days left` : undefined}
            price={`MRP ${INR(readAmount(batch.mrp ?? 0))}`}
            facts={[
              [batch.batch_balance_packs, stock.packs],
              [batch.batch_balance_units, stock.units],
            ]}
            onPress={() => setOpened({ ...batch, ...noBatch })}
          />
        ))}
      </Strip>
      {opened && <StockMiniDetails visible stockDetail={opened} onClose={() => setOpened(undefined)} />}
    </HomeSection>
  );
}

const Strip = ({ children }: { children: ReactNode }) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
    {children}
  </ScrollView>
);

type ProductCardProps = {
  product: Product;
  tag?: string;
  price?: string;
  /**
   * Pairs of an amount and its unit. An amount that is missing or reads as 0 is left out, so a
   * batch with 3 packs and 0 units shows the packs alone. The unit is also the React key and must
   * differ within one card.
   */
  facts: [FastMovingProduct['qty_sold'], string][];
  onPress: () => void;
  /** Beside the pressable part, not in it. */
  children?: ReactNode;
};

/** On a small phone, too, a usual name with its strength and form fits into two lines. */
const LEAST_WIDTH = 184;

function ProductCard({ product, tag, price, facts, onPress, children }: ProductCardProps) {
  // Half the width less 20 lets two cards fit exactly: at 412 each is 186, and 16 + 186 + 8 + 186
  // + 16 gives 412 again, with the strip's padding and gap. At 360 the half would be 160, so the
  // least width of 184 holds and the second card is cut off at the edge, to be scrolled into view.
  const { width } = useDrawArea();
  return (
    <View style={[styles.card, { width: Math.max(LEAST_WIDTH, width / 2 - 20) }]}>
      <AtomPressable onPress={onPress} style={styles.details}>
        <View style={[styles.picture, product.front_medicine_image_url ? styles.framed : styles.plain]}>
          {product.front_medicine_image_url ? (
            <Image source={{ uri: product.front_medicine_image_url }} resizeMode="contain" alt="" style={styles.whole} />
          ) : (
            <Package size={40} strokeWidth={1.5} color={themeColors.secondary} />
          )}
          {tag ? (
            <View style={styles.tag}>
              <AtomText text={tag} fontProperty={tagFont} />
            </View>
          ) : null}
        </View>
        <AtomText
          text={toTitleCase(product.medicine_name)}
          numberOfLines={3}
          fontProperty={ROW_FONT}
          customStyles={styles.name}
        />
        <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" />
        <AtomText text={price} fontProperty={ROW_FONT} />
        <View style={styles.facts}>
          {facts.map(([amount, unit]) =>
            readAmount(amount ?? 0) ? <AtomText key={unit} text={`${amount} ${unit}`} theme="headline_5" /> : null,
          )}
        </View>
      </AtomPressable>
      {children}
    </View>
  );
}

const cartFont = {
  fontTheme: 'headline_4' as const,
  customStyle: { color: themeColors.primary, fontFamily: themeFontFamily.semi_bold },
};
const tagFont = { customStyle: { fontFamily: themeFontFamily.medium, fontSize: 12, color: themeColors.darkBrown } };

/**
 * The least heights of name and facts keep their place when a name takes one line or no fact is
 * shown, so prices and cart buttons stay level between such cards. The tag touches the left edge
 * of the picture, hence rounded corners on its right side only.
 */
const styles = StyleSheet.create({
  strip: { gap: 8, paddingHorizontal: 16 },
  card: { gap: 8, padding: 12, borderWidth: 1, borderColor: themeColors.gray2, borderRadius: 12 },
  details: { gap: 2 },
  picture: {
    height: 96,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 6,
    borderRadius: 8,
  },
  // Most packs are photographed on white.
  framed: { backgroundColor: themeColors.light },
  plain: { backgroundColor: themeColors.gray7 },
  whole: { width: '100%', height: '100%' },
  tag: {
    position: 'absolute',
    top: 8,
    left: 0,
    paddingHorizontal: 8,
    paddingVertical: 1,
    borderTopRightRadius: 6,
    borderBottomRightRadius: 6,
    backgroundColor: themeColors.yellowLight,
  },
  name: { minHeight: 42 },
  facts: { flexDirection: 'row', justifyContent: 'space-between', gap: 8, minHeight: 18 },
});
