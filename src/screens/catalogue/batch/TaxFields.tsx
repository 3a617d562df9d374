/*
 * Asks for the HSN code and, beside it, the GST rate. The code is typed and goes to typeHsnCode;
 * the rate is picked from gstRates and goes to chooseGstRate. Being picked, the rate has no place
 * in inOrder.
 */
import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { GstRateField } from '@/components/GstRateField';
import { fieldRows } from '@/components/inputs/fieldRows';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { ovStrings } from '@/core/strings';

import type { BatchFormState } from './useBatchForm';

/** The HSN code, and the GST rate that comes with it. */
export function TaxFields({ batch, inOrder }: { batch: BatchFormState; inOrder: FieldOrder }) {
  const { form, context, gstRates, chooseGstRate, typeHsnCode } = batch;
  // The rate is left out only in a purchase whose bill carries no GST. Outside a purchase it shows
  // whatever purchase_with_gst says.
  return (
    <View style={fieldRows.row}>
      <View style={fieldRows.half}>
        <AtomTextGroupInput
          componentTitle={ovStrings.stock.HSN_code}
          isRequired
          inpValue={form.hsn_code}
          onChangeText={typeHsnCode}
          {...inOrder('hsn')}
        />
      </View>
      {context.isPurchase && !context.purchase_with_gst ? null : (
        <View style={fieldRows.half}>
          <GstRateField isRequired rates={gstRates} rate={form.batch_gst_rate} onSelect={chooseGstRate} />
        </View>
      )}
    </View>
  );
}
