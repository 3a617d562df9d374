/*
 * Sums up one product: name and maker, stock and rack, quantity and expiry, a band of rates, and
 * last either its composition and category or a link to substitutes. The product comes from the
 * caller, while the kind of business and the margin permission come through the store, and
 * together with the sale settings they decide which rates appear. Presses are handed back to the
 * caller, so nothing is changed here.
 */
import { StyleSheet, View } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Settings from 'lucide-react-native/icons/settings';

import type { SaleSettings } from '@/api/business';
import type { Product } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, FACT_FONT, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineRX } from '@/components/TagMedicineRX';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { TagRack } from '@/components/TagRack';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { useToday } from '@/core/hooks/useToday';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { customMoment, isPermissionAllowed, rateOrDash, toNumber, toTitleCase } from '@/core/values';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { expiryCountdown } from './expiryCountdown';

/**
 * The caller owns both the data and the navigation.
 */
type Props = {
  /**
   * Stock fields and batch fields are read from this one object, the batch's expiry date standing
   * in where `earliest_expiry` is empty.
   */
  product: Product;
  /** Empty until they have come. */
  settings: SaleSettings;
  /**
   * Serves the gear and also the "Add Composition" and "Add Category" links.
   */
  onOpenSettings: () => void;
  /**
   * Reachable only when neither stock flag is set, for only then is the link drawn.
   */
  onOpenSubstitutes: () => void;
};

/** What the shop has of a product, and what that costs. */
export function MiniFacts({ product, settings, onOpenSettings, onOpenSubstitutes }: Props) {
  // Decides through `isRetailer` between two columns that exclude each other: the sale rate for a
  // retailer, `price_to_retailer` for the others.
  const business = useAppSelector((state) => state.business.business);
  // Handed to `expiryCountdown`, so the countdown is reckoned from the day this hook gives.
  const today = useToday();
  // The selector ignores its argument, but the subscription runs the check again when the store
  // changes, and the rates are redrawn if the answer flips.
  const seesMargin = useAppSelector(() => isPermissionAllowed('stock_margin_view'));
  const { is_in_stock, is_stock_in_out, prescription_type, stock_location } = product;
  // `earliest_expiry` wins as it is; otherwise the batch date is formatted, 31 March 2027 becoming
  // '03/27'. With neither, the empty string leaves the expiry text out.
  const expiry = product.earliest_expiry || customMoment(product.batch_expiry_date)?.format('MM/YY') || '';
  // One flag is enough. With both unset, the missing facts give way to the link to substitutes.
  const isDealtIn = is_in_stock || is_stock_in_out;
  // The MRP column is always there. A retailer with the margin permission and `show_sale_rate`
  // gets four columns: MRP, purchase, net and sale; with empty settings and no permission, one is
  // left. A missing pack count stays null instead of turning into 0, while missing loose units
  // count as 0. 'OTC' in any case gives no prescription tag.
  return (
    <View style={styles.facts}>
      <View style={styles.line}>
        <View style={styles.name}>
          <AtomText
            role="heading"
            text={toTitleCase(product.medicine_name)}
            numberOfLines={2}
            theme="headline_3"
            customStyles={styles.shrinking}
          />
          <TagMedicineVerified isVerified={product.medicine_is_verified} />
        </View>
        <AtomPressable aria-label="Product settings" onPress={onOpenSettings}>
          <Settings size={24} color={themeColors.secondary} />
        </AtomPressable>
      </View>
      <AtomText text={product.medicine_company_name} ellipsis theme="headline_5" customStyles={styles.maker} />
      <View style={[styles.line, styles.tags]}>
        <View style={styles.name}>
          <TagInStock is_in_stock={is_in_stock} is_stock_in_out={is_stock_in_out} is_expired={product.is_expired} />
          <TagMedicineRX tag={prescription_type?.toUpperCase() === 'OTC' ? null : prescription_type} />
        </View>
        <TagRack location={stock_location} />
      </View>
      <View style={[styles.line, styles.quantity]}>
        <TransactionPacksUnits
          stock_qty_packs={product.number_of_packs == null ? null : toNumber(product.number_of_packs)}
          stock_qty_units={toNumber(product.loose_units ?? 0)}
        />
        {is_stock_in_out && expiry ? <AtomText text={`${ovStrings.stock.expiry}: ${expiry}`} fontProperty={FACT_FONT} /> : null}
      </View>
      <View style={styles.line}>
        <AtomText text={`${product.medicine_primary_pack ?? '-'} ${ovStrings.stock.units_per_pack}`} theme="headline_5" />
        <AtomText text={expiryCountdown(product, today)} theme="headline_5" />
      </View>
      <View style={styles.rates}>
        <CaptionColumns
          isBand
          columns={[
            { caption: 'Mrp Rate', value: rateOrDash(product.mrp) },
            ...(seesMargin
              ? [
                  { caption: 'Purc Rate', value: rateOrDash(product.batch_purchase_rate) },
                  { caption: 'Net Rate', value: rateOrDash(product.batch_net_rate) },
                ]
              : []),
            ...(isRetailer(business) && settings.show_sale_rate
              ? [{ caption: 'Sale Rate', value: rateOrDash(product.batch_sale_rate) }]
              : []),
            ...(!isRetailer(business) && settings.show_suggested_retail_price
              ? [{ caption: ovStrings.stock.ptr, value: rateOrDash(product.price_to_retailer) }]
              : []),
          ]}
        />
      </View>
      {isDealtIn ? (
        <>
          <Fact
            caption={ovStrings.stock.composition}
            text={product.composition_name}
            missing="Add Composition"
            onAdd={onOpenSettings}
          />
          <Fact caption={ovStrings.stock.category} text={product.category_name} missing="Add Category" onAdd={onOpenSettings} />
        </>
      ) : (
        <AtomPressable onPress={onOpenSubstitutes} style={styles.substitutes}>
          <AtomText text={ovStrings.stock.check_substitutes} theme="link" fontProperty={ROW_FONT} />
          <ArrowRight size={20} color={themeColors.secondary} />
        </AtomPressable>
      )}
    </View>
  );
}

/**
 * `text` may be null, undefined or empty; all three bring up `missing` as a link.
 */
type FactProps = { caption: string; text?: string | null; missing: string; onAdd: () => void };

/**
 * Only the `missing` text takes the press; a fact that is filled in is plain text.
 */
const Fact = ({ caption, text, missing, onAdd }: FactProps) => (
  <View style={styles.fact}>
    <AtomText text={caption} theme="headline_5" />
    {text ? (
      <AtomText text={text} fontProperty={FACT_FONT} />
    ) : (
      <AtomText text={missing} theme="link" fontProperty={ROW_FONT} onPress={onAdd} />
    )}
  </View>
);

/**
 * React Native does not shrink flex children by default, so without `shrinking` a long name would
 * push the verified tag aside instead of wrapping to its second line. `quantity` wraps so that the
 * expiry can drop below when both do not fit.
 */
const styles = StyleSheet.create({
  facts: { padding: 16 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', columnGap: 12 },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  maker: { textTransform: 'capitalize' },
  tags: { marginTop: 4 },
  quantity: { marginTop: 6, flexWrap: 'wrap' },
  rates: { marginTop: 12 },
  fact: { alignItems: 'flex-start', gap: 2, marginTop: 12 },
  substitutes: { alignSelf: 'flex-start', minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 8 },
});
