import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { ovStrings } from '@/core/strings';
import { readDecimal } from '@/core/values';

import { DiscountKind } from './batchForm';
import { FieldChoice } from './FieldChoice';
import { fieldRows } from './fieldRows';
import type { BatchFormState } from './useBatchForm';
import type { FieldOrder } from './useFieldOrder';

type Props = {
  batch: BatchFormState;
  inOrder: FieldOrder;
  isSchemeOpen: boolean;
  onOpenScheme: () => void;
};

const Sign = ({ text }: { text: string }) => <AtomText text={text} customStyles={styles.sign} />;

/** What the distributor takes off a line: a discount, and a scheme such as "buy 10, get 1 free". */
export function DiscountFields({ batch, inOrder, isSchemeOpen, onOpenScheme }: Props) {
  const { form, context, numberField, typeScheme } = batch;
  const scheme = form.purchase_transaction_scheme;
  return (
    <>
      <View style={fieldRows.block}>
        <AtomTextGroupInput
          componentTitle="Discount"
          inpPlaceholder="Discount"
          {...numberField('purchase_transaction_item_discount')}
          componentRHSType="dropdown"
          componentRHS={
            <FieldChoice
              choices={Object.values(DiscountKind)}
              placeholder="Eg 2"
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
      {isSchemeOpen ? (
        <View style={[fieldRows.block, fieldRows.first, styles.scheme]}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Scheme"
              inpPlaceholder="Qty"
              inpValue={form.purchase_transaction_scheme_quantity}
              onChangeText={(text) => typeScheme('purchase_transaction_scheme_quantity', text)}
              {...inOrder('scheme')}
            />
          </View>
          <Sign text="+" />
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Free"
              inpPlaceholder="Free"
              inpValue={form.purchase_transaction_scheme_free_quantity}
              onChangeText={(text) => typeScheme('purchase_transaction_scheme_free_quantity', text)}
              {...inOrder('schemeFree')}
            />
          </View>
          <Sign text="=" />
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Scheme %"
              inpPlaceholder="%"
              inpValue={scheme}
              onChangeText={batch.typeSchemePercent}
              {...inOrder('schemePercent')}
            />
          </View>
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  scheme: { flexDirection: 'row', gap: 8 },
  // In the middle of the boxes beside it, which stand below a label.
  sign: { marginTop: 22 + 16 },
});
