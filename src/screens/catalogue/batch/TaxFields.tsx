import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { SPACE_BELOW_FIELD } from '@/components/inputs/fieldProps';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeDropdown } from '@/components/MoleculeDropdown';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { ovStrings } from '@/core/strings';
import { readDecimal, roundOffDecimals, type Amount } from '@/core/values';

import type { BatchFormState } from './useBatchForm';

const labelOf = (rate: Amount) => (Number.isNaN(readDecimal(rate)) ? '' : `${roundOffDecimals(rate)}%`);

/** The HSN code, and the GST rate that comes with it. */
export function TaxFields({ batch, inOrder }: { batch: BatchFormState; inOrder: FieldOrder }) {
  const { form, context, gstRates, chooseGstRate, typeHsnCode } = batch;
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
          <MoleculeDropdown
            heading={ovStrings.stock.batch_gst_rate}
            isRequired
            isBorder
            placeholder="Ex 12%"
            data={gstRates.map((rate) => ({ rate, label: labelOf(rate) }))}
            bindLabel="label"
            selectedItem={{ label: labelOf(form.batch_gst_rate) }}
            onSelect={({ rate }) => chooseGstRate(rate)}
            marginBottom={SPACE_BELOW_FIELD}
          />
        </View>
      )}
    </View>
  );
}
