import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { ovStrings } from '@/core/strings';
import { RUPEE_SYMBOL, shownPercent, type Amount } from '@/core/values';

type Entry = { title: string; placeholder: string; value: Amount; onChange: (text: string) => void };

type Props = {
  isOpen: boolean;
  onToggle: () => void;
  /** What is given, for the closed section; "Add" without it. */
  summary?: string;
  percent: Entry;
  rupees: Entry;
  /** Below the two fields. */
  children?: ReactNode;
};

const Field = ({ title, placeholder, value, onChange, ...look }: Entry & { inputPrefix?: string; rightLabel?: string }) => (
  <View style={fieldRows.half}>
    <AtomTextGroupInput
      {...look}
      componentTitle={title}
      inpPlaceholder={placeholder}
      inpValue={value ?? ''}
      onChangeText={onChange}
    />
  </View>
);

/** The section in which a whole bill is given a discount, in percent or in rupees. */
export const BillDiscount = ({ isOpen, onToggle, summary, percent, rupees, children }: Props) => (
  <>
    <MoleculeAccordion
      label={ovStrings.bills.bill_discount}
      isActionTextVisible={!summary}
      actionText={ovStrings.add}
      valueText={summary}
      isExpanded={isOpen}
      onExpand={onToggle}
    />
    {isOpen && (
      <View style={[fieldRows.block, styles.fields]}>
        <View style={fieldRows.row}>
          <Field {...percent} value={shownPercent(percent.value)} rightLabel="%" />
          <AtomText text={ovStrings.bills.or} theme="headline_4" customStyles={styles.or} />
          <Field {...rupees} inputPrefix={RUPEE_SYMBOL} />
        </View>
        {children}
      </View>
    )}
  </>
);

const styles = StyleSheet.create({
  fields: { paddingTop: 16, paddingBottom: 16 },
  // On the line of the values: below the labels.
  or: { marginTop: 40 },
});
