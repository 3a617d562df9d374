/*
 * Draws the discount, with the choice between percent and amount, and below it a section for the
 * scheme. All values live in the batch; the fields only pass on what is typed. A scheme can be
 * entered as two quantities or directly as a percentage, and each way has its own handler. The
 * parent holds whether the section is open, because batchFields needs that too: it names the three
 * scheme fields only while they show.
 */
import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { FieldChoice } from '@/components/inputs/FieldChoice';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { ovStrings } from '@/core/strings';
import { readDecimal, shownPercent } from '@/core/values';

import { DiscountKind } from './batchForm';
import { SchemeFields } from './SchemeFields';
import type { BatchFormState } from './useBatchForm';

type Props = {
  batch: BatchFormState;
  inOrder: FieldOrder;
  isSchemeOpen: boolean;
  onOpenScheme: () => void;
};

/** What the distributor takes off a line: a discount, and a scheme such as "buy 10, get 1 free". */
export function DiscountFields({ batch, inOrder, isSchemeOpen, onOpenScheme }: Props) {
  // numberField turns the name of a form field into the props of its input. For the discount,
  // inpValue is set after that spread, so that the text from shownPercent is the one displayed;
  // placed before it, the spread could put the plain value back.
  const { form, context, numberField, typeScheme } = batch;
  // The scheme as a percentage, shown in the section's row and in its last field. While it reads
  // as zero the row offers to add a scheme; a value of 10 is shown as "10 %".
  const scheme = form.purchase_transaction_scheme;
  return (
    <>
      <View style={fieldRows.block}>
        <AtomTextGroupInput
          componentTitle="Discount"
          inpPlaceholder="Discount"
          {...numberField('purchase_transaction_item_discount')}
          inpValue={shownPercent(form.purchase_transaction_item_discount)}
          componentRHSType="dropdown"
          componentRHS={
            <FieldChoice
              choices={Object.values(DiscountKind)}
              placeholder="Discount"
              chosen={context.discountKind}
              onChoose={batch.chooseDiscountKind}
            />
          }
          {...inOrder('discount')}
        />
      </View>
      <MoleculeAccordion
        label="Add Scheme"
        isActionTextVisible={!readDecimal(scheme)}
        actionText={ovStrings.add}
        valueText={`${scheme} %`}
        isExpanded={isSchemeOpen}
        onExpand={onOpenScheme}
      />
      {isSchemeOpen && (
        <View style={[fieldRows.block, fieldRows.first]}>
          <SchemeFields
            quantity={{
              inpValue: form.purchase_transaction_scheme_quantity,
              // The field's name tells typeScheme which side of the scheme was typed: the 10 of
              // "buy 10, get 1 free" comes from here, the 1 from the field after it.
              onChangeText: (text) => typeScheme('purchase_transaction_scheme_quantity', text),
              ...inOrder('scheme'),
            }}
            free={{
              inpValue: form.purchase_transaction_scheme_free_quantity,
              onChangeText: (text) => typeScheme('purchase_transaction_scheme_free_quantity', text),
              ...inOrder('schemeFree'),
            }}
            percent={{ inpValue: scheme, onChangeText: batch.typeSchemePercent, ...inOrder('schemePercent') }}
          />
        </View>
      )}
    </>
  );
}
