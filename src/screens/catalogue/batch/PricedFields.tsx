/*
 * Arranges four groups of fields and hands each the same batch and inOrder, so that they all edit
 * one form. A purchase asks for quantities before rates and ends with the discounts; elsewhere the
 * quantities follow the rates and there are no discounts. batchFields lists the field names in the
 * same two orders, so moving a group here calls for the same move there.
 */
import { View } from 'react-native';

import { fieldRows } from '@/components/inputs/fieldRows';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';

import { DiscountFields } from './DiscountFields';
import { QuantityFields } from './QuantityFields';
import { RateFields } from './RateFields';
import { TaxFields } from './TaxFields';
import type { BatchFormState } from './useBatchForm';

type Props = {
  batch: BatchFormState;
  inOrder: FieldOrder;
  onCalculate: () => void;
  isSchemeOpen: boolean;
  onOpenScheme: () => void;
};

/** Tax, quantity, rates and discounts, in the order in which a bill has them. */
export function PricedFields({ batch, inOrder, onCalculate, isSchemeOpen, onOpenScheme }: Props) {
  const { isPurchase } = batch.context;
  // Made once and placed in one of two slots, so both orders have the same fields.
  const quantities = <QuantityFields batch={batch} inOrder={inOrder} />;
  return (
    <>
      <View style={fieldRows.block}>
        <TaxFields batch={batch} inOrder={inOrder} />
        {isPurchase ? quantities : null}
        <RateFields batch={batch} inOrder={inOrder} onCalculate={onCalculate} />
        {isPurchase ? null : quantities}
      </View>
      {isPurchase && <DiscountFields batch={batch} inOrder={inOrder} isSchemeOpen={isSchemeOpen} onOpenScheme={onOpenScheme} />}
    </>
  );
}
