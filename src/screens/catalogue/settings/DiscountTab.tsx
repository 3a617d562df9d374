/*
 * Draws the discounts of a product's settings, the margins that they leave, the sale scheme and
 * the online discount. It holds no state of its own: values come from form.settings, and every
 * edit goes to form.change with the flag that names what was changed. The margins and the scheme
 * percentage are worked out anew on each drawing, from the same settings that the fields edit.
 */
import { StyleSheet, View } from 'react-native';

import type { ChangeFlag, ProductSettings } from '@/api/stockSettings';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import { useFieldRight } from '@/core/refusals';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { textGrowth } from '@/core/textGrowth';
import { INR, type Amount } from '@/core/values';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { SchemeFields } from '../batch/SchemeFields';
import { marginAfterDiscount } from './marginAfterDiscount';
import { MoleculeCheckboxInputType } from './MoleculeCheckboxInputType';
import { Section } from '@/components/Section';
import type { SettingsForm } from './useSettingsForm';

/**
 * One instance serves every drawing of the tab; it is asked only for the percentage of the sale
 * scheme.
 */
const sales = new SalesAnalytics();
/**
 * An undefined amount becomes null, so INR receives either an amount or null.
 */
const rupees = (amount: Amount) => INR(amount ?? null);

/**
 * The settings that numberField may edit as text. A setting added here also needs a ChangeFlag to
 * go with its field.
 */
type Numbers =
  | 'min_sale_discount'
  | 'max_sale_discount'
  | 'sale_scheme_qty'
  | 'sale_scheme_free_qty'
  | 'stock_item_online_discount';

/** How far the price of the product may come down. */
export function DiscountTab({ form }: { form: SettingsForm }) {
  const { settings, change } = form;
  const business = useAppSelector((state) => state.business.business);
  // While someone types, these discounts and quantities can be text, because numberField puts the
  // typed text into the settings unparsed. The calculations below are handed them in that state.
  const { margin, min_sale_discount, max_sale_discount, sale_scheme_qty, sale_scheme_free_qty } = settings;

  // Asked once here and not inside numberField: that function is also called in branches that are
  // not always drawn, and React needs its hooks called in the same order on every render.
  const discountRight = useFieldRight('discounts');
  // The shared properties of an editable number. Whatever is written after the spread wins, which
  // is how the minimum and maximum discount replace inpValue: a numeric 0 shows as an empty field,
  // while a typed "0" is text, fails the strict comparison and stays. Both scheme quantities pass
  // the same flag, since they make up one scheme.
  const numberField = (name: Numbers, flag: ChangeFlag) => ({
    inpValue: settings[name],
    // The text is stored as typed, so that "0." keeps its point until the next digit; parsing it
    // here would turn it back into 0. The cast is needed because a computed key loses the exact
    // name of its field.
    onChangeText: (text: string) => change({ [name]: text } as ProductSettings, flag),
    ...discountRight,
  });
  // Title and amount are chosen as a pair, so the label cannot name one price while the field
  // shows the other.
  const [priceTitle, price] = isRetailer(business)
    ? ['MRP (Incl Gst)', settings.batch_mrp]
    : ['PTR (EXCL GST)', settings.batch_price_to_retailer];
  // Retailers get no scheme section. The online discount is drawn only while the product is listed
  // online; unticking passes on the listing alone and not the discount.
  return (
    <>
      <Section label="Min, Max Discount" startsOpen>
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput componentTitle={priceTitle} isDisabled inpValue={rupees(price)} />
          </View>
          <View style={fieldRows.half}>
            <AtomTextGroupInput componentTitle="Net Rate (Incl Gst)" isDisabled inpValue={rupees(settings.batch_net_rate)} />
          </View>
        </View>
        <AtomTextGroupInput componentTitle="Margin Before Discount" isDisabled inpValue={marginAfterDiscount(margin, 0)} />
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Minimum Discount"
              inpPlaceholder="Min Discount"
              rightLabel="%"
              {...numberField('min_sale_discount', 'update_min_sale_discount')}
              // Of the back end, and not of a half-typed 0.5.
              inpValue={min_sale_discount === 0 ? '' : min_sale_discount}
            />
          </View>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Maximum Discount"
              inpPlaceholder="Max Discount"
              rightLabel="%"
              {...numberField('max_sale_discount', 'update_max_sale_discount')}
              inpValue={max_sale_discount === 0 ? '' : max_sale_discount}
            />
          </View>
        </View>
        <View style={[fieldRows.row, styles.wrapping]}>
          <View style={styles.half}>
            <AtomTextGroupInput
              componentTitle="Margin After Min Discount"
              isDisabled
              inpValue={marginAfterDiscount(margin, min_sale_discount)}
            />
          </View>
          <View style={styles.half}>
            <AtomTextGroupInput
              componentTitle="Margin After Max Discount"
              isDisabled
              inpValue={marginAfterDiscount(margin, max_sale_discount)}
            />
          </View>
        </View>
      </Section>
      {isRetailer(business) ? null : (
        <Section label="Add Sale Scheme">
          <SchemeFields
            quantity={numberField('sale_scheme_qty', 'update_sale_scheme')}
            free={numberField('sale_scheme_free_qty', 'update_sale_scheme')}
            percent={{
              isDisabled: true,
              inpValue: sales.getSaleSchemePercentage(sale_scheme_qty, sale_scheme_free_qty),
            }}
          />
        </Section>
      )}
      <Section label="Online Store Discount">
        <MoleculeCheckboxInputType
          inpLabel="Online Store"
          inpValue="Listed on Online Store"
          isChecked={settings.stock_listed_online}
          onPress={() => change({ stock_listed_online: !settings.stock_listed_online }, 'update_stock_listed_online')}
        />
        {settings.stock_listed_online ? (
          <AtomTextGroupInput
            componentTitle="Online Discount"
            inpPlaceholder="Enter Online Discount here"
            rightLabel="%"
            {...numberField('stock_item_online_discount', 'update_stock_item_online_discount')}
          />
        ) : null}
      </Section>
    </>
  );
}

// The longest names of fields in pairs: on a phone of 360 they would be cut beside each other.
const styles = StyleSheet.create({ wrapping: { flexWrap: 'wrap' }, half: { flex: 1, minWidth: 160 * textGrowth } });
