/*
 * Asks for the size of a pack and then for quantities in one of three layouts: billed and free
 * packs in a purchase, packs and loose units for a retailer, packs alone for the others. Nothing
 * is stored here. The batch supplies the props of each input by the name of its form field, and
 * inOrder adds those for its place among the fields.
 */
import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { ovStrings } from '@/core/strings';
import { isRetailer } from '@/store/business';

import type { BatchFormState } from './useBatchForm';

type Props = { batch: BatchFormState; inOrder: FieldOrder };

/** The size of a pack, and how many there are: billed and free ones in a purchase, else those on the shelf. */
export function QuantityFields({ batch, inOrder }: Props) {
  // The two counts of what is on the shelf, number_of_packs and loose_units, go through
  // countField; the pack size and the quantities of a purchase go through numberField.
  const { form, context, numberField, countField } = batch;
  // The placeholder that all fields counting packs have in common.
  const strips = { inpPlaceholder: ovStrings.stock.number_of_packs_placeholder };
  // The packs on the shelf, in whole numbers. Two of the layouts spread this, so both write the
  // same form field and have the same place in the order.
  const packs = {
    componentTitle: ovStrings.stock.number_of_packs,
    ...strips,
    decimals: 0,
    ...countField('number_of_packs'),
    ...inOrder('packs'),
  };
  // isPurchase is asked first, so a retailer's purchase gets the billed and free fields and not
  // the loose units. In the last layout, isRequired and inpValue have to follow the spread of
  // packs to win over it: a count of the number 0 then leaves the required field empty, while 12
  // is shown as 12.
  return (
    <>
      <AtomTextGroupInput
        componentTitle={ovStrings.stock.unit_per_pack}
        isRequired
        inpPlaceholder={ovStrings.stock.unit_per_pack_placeholder}
        componentDescription={ovStrings.stock.unit_per_pack_hint}
        decimals={0}
        {...numberField('batch_primary_pack')}
        {...inOrder('unit')}
      />
      {context.isPurchase ? (
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Billed Qty in Packs"
              {...strips}
              {...numberField('purchase_transaction_quantity')}
              {...inOrder('billed')}
            />
          </View>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Free Qty in Packs"
              {...strips}
              {...numberField('purchase_transaction_free_quantity')}
              {...inOrder('free')}
            />
          </View>
        </View>
      ) : isRetailer(context.business) ? (
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput {...packs} />
          </View>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle={ovStrings.stock.loose_units_any}
              inpPlaceholder={ovStrings.stock.loose_units_placeholder}
              decimals={0}
              {...countField('loose_units')}
              {...inOrder('loose')}
            />
          </View>
        </View>
      ) : (
        <AtomTextGroupInput {...packs} isRequired inpValue={form.number_of_packs || ''} />
      )}
    </>
  );
}
