/*
 * Draws one row for a product that can be sold instead of another: name and rate, company and
 * price difference, pack size, and then either stock with price columns or a cart button. The
 * product and the callbacks come in as props. The kind of business and the right to see margins do
 * not: the small components read them for themselves, so RateText and RateColumns also work
 * outside this row. A retailer and a distributor therefore see different figures from the same
 * product.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';

import type { Substitute } from '@/api/stockDetails';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { customMoment, getDateStampFromYYYYMMDD, INR, isPermissionAllowed, toTitleCase, type Amount } from '@/core/values';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

const { stock: texts } = ovStrings;

/**
 * A rate of 0 is not empty and goes on to be formatted. A plain falsy test would hide it along
 * with undefined, null and ''.
 */
const isEmpty = (amount: Amount) => amount === undefined || amount === null || amount === '';

/** A retailer compares what a unit sells for, a distributor what a pack is sold for. */
export function RateText({ product }: { product: Substitute }) {
  const isRetail = useAppSelector((state) => isRetailer(state.business.business));
  // Neither rate stands in for the other. A retailer's product without sale_rate_per_unit shows no
  // rate at all, even when price_to_retailer is filled in.
  const rate = isRetail ? product.sale_rate_per_unit : product.price_to_retailer;
  if (isEmpty(rate)) return null;
  return <AtomText text={`${INR(rate, 1)}/${isRetail ? texts.unit : texts.pack}`} fontProperty={ROW_FONT} />;
}

/**
 * A quantity of 0, null or undefined drops out together with its word, and the space comes only
 * between two parts. With 3 packs and 0 units just the packs are named; with 3 and 5 both are;
 * with neither the text is empty.
 */
export const stockText = ({ stock_qty_packs, stock_qty_units }: Substitute) =>
  [stock_qty_packs && `${stock_qty_packs} ${texts.packs}`, stock_qty_units && `${stock_qty_units} ${texts.units}`]
    .filter(Boolean)
    .join(' ');

/** The day of the first expiry, or what is ready to be shown of it. */
const expiryText = (expiry?: string | null) => customMoment(getDateStampFromYYYYMMDD(expiry))?.format('MM/YY') ?? (expiry || '-');

/**
 * Gives three columns, or four when the user may see margins. An amount that INR turns into null
 * or undefined shows as '-', so the columns keep their places from row to row.
 */
export function RateColumns({ product, isHeader }: { product: Substitute; isHeader?: boolean }) {
  const isRetail = useAppSelector((state) => isRetailer(state.business.business));
  // The check is made inside a selector although it takes nothing from the state, so that a change
  // in the store can bring a new answer to the screen.
  const seesMargin = useAppSelector(() => isPermissionAllowed('stock_margin_view'));
  // Only a header falls back on the MRP. With no sale_rate and an mrp of 120, a header shows the
  // 120 as sale rate, while a row shows '-'. A distributor never sees this value, as his column is
  // the PTR.
  const saleRate = INR(product.sale_rate ?? null) ?? (isHeader ? INR(product.mrp ?? null) : undefined);
  return (
    <CaptionColumns
      columns={[
        { caption: texts.expiry, value: expiryText(product.earliest_expiry) },
        { caption: texts.mrp, value: INR(product.mrp ?? null) ?? '-' },
        isRetail
          ? { caption: texts.sale_rate, value: saleRate ?? '-' }
          : { caption: texts.ptr, value: INR(product.price_to_retailer ?? null) ?? '-' },
        ...(seesMargin ? [{ caption: texts.net_rate, value: INR(product.net_rate ?? null) ?? '-' }] : []),
      ]}
    />
  );
}

function Deviation({ product }: { product: Substitute }) {
  const isRetail = useAppSelector((state) => isRetailer(state.business.business));
  const deviation = isRetail ? product.sale_rate_deviation : product.price_to_retailer_deviation;
  // Without a difference, be it 0 or not known, the line holds just the company name.
  if (!deviation) return null;
  // The sign picks the word and the colour, and Math.abs then takes it off the number: 12 reads as
  // 12% cheaper in green, -5 as 5% costlier in red.
  const isCheaper = deviation > 0;
  return (
    <AtomText
      text={`${Math.abs(deviation)}% ${isCheaper ? texts.cheaper : texts.costlier}`}
      fontProperty={{ fontTheme: 'headline_5' }}
      customStyles={{ color: isCheaper ? themeColors.greenDarkAccent : themeColors.red }}
    />
  );
}

type Props = {
  product: Substitute;
  /**
   * Decides the lower half of the row: stock text and price columns when true, the cart button
   * when false, never both.
   */
  isInStock: boolean;
  /**
   * Changes only the wording and the icon colour. The button stays pressable as long as
   * onAddToCart is given.
   */
  isInCart?: boolean;
  /** Rests while another is being added. */
  onAddToCart?: () => void;
  /** Where a press takes the product into a bill. */
  onPress?: () => void;
};

/** One product that can be sold in place of the one above. */
export function SubstituteItem({ product, isInStock, isInCart, onAddToCart, onPress }: Props) {
  // Built once and framed below in one of two ways, so the row looks the same whether or not it
  // can be pressed.
  const content: ReactNode = (
    <>
      <View style={styles.line}>
        <View style={styles.name}>
          <AtomText
            text={toTitleCase(product.medicine_name)}
            numberOfLines={2}
            fontProperty={ROW_FONT}
            customStyles={styles.shrinking}
          />
          <TagMedicineVerified isVerified={product.medicine_is_verified} />
        </View>
        <RateText product={product} />
      </View>
      <View style={styles.line}>
        <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" customStyles={styles.shrinking} />
        <Deviation product={product} />
      </View>
      <View style={[styles.line, styles.band]}>
        <AtomText
          text={product.medicine_primary_pack ? `${product.medicine_primary_pack} ${texts.units_per_pack}` : ' '}
          theme="headline_5"
        />
        {isInStock ? <AtomText text={stockText(product)} fontProperty={{ fontTheme: 'headline_7' }} /> : null}
      </View>
      {isInStock && <RateColumns product={product} />}
    </>
  );
  // Without onPress the frame is a plain View, so the row does not pass for a control that does
  // nothing.
  return (
    <View style={styles.card}>
      {onPress ? (
        <AtomPressable onPress={onPress} style={styles.content}>
          {content}
        </AtomPressable>
      ) : (
        <View style={styles.content}>{content}</View>
      )}
      {/* Beside the content, not in it: inside another control a screen reader would not find it. */}
      {!isInStock && (
        <AtomPressable
          aria-label={`${isInCart ? 'Cart' : texts.add_to_cart} ${product.medicine_name ?? ''}`}
          disabled={!onAddToCart}
          onPress={onAddToCart}
          style={[styles.cart, !onAddToCart && styles.resting]}
        >
          <ShoppingCart size={16} color={isInCart ? themeColors.green : themeColors.secondary} />
          <AtomText text={isInCart ? 'Cart' : texts.add_to_cart} theme="link" fontProperty={ROW_FONT} />
        </AtomPressable>
      )}
    </View>
  );
}

/**
 * The cart button lies over the right end of the band, which is the last line when nothing is in
 * stock. Their middles meet: the band starts 12 above the bottom and is 32 high, so its middle is
 * at 28, and the button starts at 6 and is 44 high, which gives 28 too. A change to one of these
 * numbers needs a matching change in the others.
 */
const styles = StyleSheet.create({
  card: { borderBottomWidth: 4, borderBottomColor: themeColors.grayBackground, backgroundColor: themeColors.light },
  content: { alignItems: 'stretch', gap: 4, paddingHorizontal: 16, paddingVertical: 12 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  band: { minHeight: 32, marginHorizontal: -8, paddingHorizontal: 8, borderRadius: 8, backgroundColor: themeColors.gray7 },
  cart: { position: 'absolute', right: 16, bottom: 6, height: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
  resting: { opacity: 0.4 },
});
