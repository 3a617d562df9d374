/*
 * Draws the MRP, the purchase rate and a selling rate, each with its own handler in the batch. For
 * a retailer the selling rate is the sale rate, and it shows only if the settings say so; for the
 * others it is the price to retailer. Both variants share one set of props, which includes the
 * link to the calculator. Opening that is left to the parent through onCalculate.
 */
import { StyleSheet } from 'react-native';
import Calculator from 'lucide-react-native/icons/calculator';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { FieldChoice, linkFont } from '@/components/inputs/FieldChoice';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { useLatest } from '@/core/hooks/useLatest';
import { useFieldRight } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { RUPEE_SYMBOL } from '@/core/values';
import { isRetailer } from '@/store/business';

import { GstChoice, purchaseRateOf } from './batchForm';
import type { BatchFormState } from './useBatchForm';

type Props = { batch: BatchFormState; inOrder: FieldOrder; onCalculate: () => void };

/** What a pack costs, and what it is sold for. */
export function RateFields({ batch, inOrder, onCalculate }: Props) {
  const { form, context, typeSellingRate } = batch;
  const { stock } = ovStrings;
  // A field is drawn again when the control in it is a new one, so that must not depend on what is typed.
  const eventsRef = useLatest({ onCalculate, chooseGst: batch.chooseGst });
  // Asked for on every render, since a hook may not be called conditionally; the result is used
  // only when the context is locked.
  const lockedField = useFieldRight('discounts');
  const mrpTitle = `${stock.mrp} ${stock.including_gst}`;
  // When locked, the field takes the props of lockedField and loses its calculator link. Those
  // props come after onChangeText so that they can replace it; an undefined isLocked spreads
  // nothing. The link reads eventsRef at the moment of the press, so it calls the latest
  // onCalculate even if the link itself was made in an earlier render.
  const sellingField = {
    isRequired: true,
    inputPrefix: RUPEE_SYMBOL,
    onChangeText: typeSellingRate,
    ...(context.isLocked && lockedField),
    isRHSComponentPresent: true,
    componentRHS: context.isLocked ? undefined : (
      <AtomPressable onPress={() => eventsRef.current.onCalculate()} style={styles.link}>
        <Calculator size={18} color={themeColors.secondary} />
        <AtomText text={stock.calculator} fontProperty={linkFont} />
      </AtomPressable>
    ),
    ...inOrder('selling'),
  };
  // purchaseRateOf decides which rate is shown: purchase_transaction_rate in a purchase,
  // batch_net_purchase_rate elsewhere. Until saleSettings have arrived a retailer sees no sale
  // rate. batchFields tests the same setting and also leaves the selling rate out when it is
  // locked, so a new condition for showing the field belongs there as well.
  return (
    <>
      <AtomTextGroupInput
        componentTitle={mrpTitle}
        inpPlaceholder={mrpTitle}
        isRequired
        inputPrefix={RUPEE_SYMBOL}
        inpValue={form.batch_mrp}
        onChangeText={batch.typeMrp}
        {...inOrder('mrp')}
      />
      <AtomTextGroupInput
        componentTitle={stock.purchase_rate}
        isRequired
        inputPrefix={RUPEE_SYMBOL}
        inpValue={purchaseRateOf(form, context)}
        onChangeText={batch.typePurchaseRate}
        componentRHSType="dropdown"
        componentRHS={
          batch.isGstChoiceOffered ? (
            <FieldChoice
              choices={Object.values(GstChoice)}
              placeholder={stock.purchase_rate}
              chosen={context.gstChoice}
              onChoose={(choice) => eventsRef.current.chooseGst(choice)}
            />
          ) : undefined
        }
        {...inOrder('purchase')}
      />
      {isRetailer(context.business) && context.saleSettings?.show_sale_rate && (
        <AtomTextGroupInput
          componentTitle={`${stock.sale_rate} ${stock.including_gst}`}
          inpPlaceholder={stock.sale_rate}
          inpValue={form.batch_sale_rate}
          {...sellingField}
        />
      )}
      {isRetailer(context.business) ? null : (
        <AtomTextGroupInput
          componentTitle={stock.price_to_retailer}
          inpPlaceholder="Price To Retailer"
          inpValue={form.batch_price_to_retailer}
          {...sellingField}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  link: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
