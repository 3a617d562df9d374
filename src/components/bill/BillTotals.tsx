import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, readAmount, type Amount } from '@/core/values';

/** One row: what it is, and its amount as it is shown. */
type BillTotal = { label: string; value?: string; isSum?: boolean; isShown?: boolean; isLast?: boolean };

/** What a saved bill adds to its invoice amount until it is paid. An open one tells it in the bar below. */
type BillPayable = {
  adjustment: { label: string; amount?: Amount };
  charge: { name?: string; amount?: Amount };
  roundOff: number;
  payable: number;
};

export const takenOff = (amount?: Amount) => `(-) ${INR(readAmount(amount))}`;

function payableRows({ adjustment, charge, roundOff, payable }: BillPayable): BillTotal[] {
  const { bills } = ovStrings;
  return [
    { label: adjustment.label, value: takenOff(adjustment.amount), isShown: readAmount(adjustment.amount) !== 0 },
    { label: charge.name || bills.delivery_fee, value: INR(charge.amount), isShown: readAmount(charge.amount) !== 0 },
    { label: bills.round_off, value: roundOff > 0 ? INR(roundOff) : takenOff(-roundOff) },
    { label: bills.payable_amount, value: INR(payable), isSum: true, isLast: true },
  ];
}

type Props = {
  totals: BillTotal[];
  /** What the bill calls its amount. */
  sumLabel?: string;
  invoiceAmount: number;
  payable?: BillPayable | false;
  /** Below the amount. */
  more?: BillTotal[];
};

/** The way from the lines of a bill to what it comes to. */
export const BillTotals = ({ totals, sumLabel = ovStrings.bills.invoice_amt, invoiceAmount, payable, more = [] }: Props) => (
  <View style={styles.card}>
    {[...totals, { label: sumLabel, value: INR(invoiceAmount), isSum: true }, ...(payable ? payableRows(payable) : more)]
      .filter(({ isShown = true }) => isShown)
      .map(({ label, value, isSum, isLast }) => (
        <View key={label} style={[styles.row, isSum && styles.sum, isLast && styles.dashed]}>
          <AtomText
            text={label}
            ellipsis
            theme="headline_4"
            customStyles={[styles.label, isSum ? styles.strong : styles.muted]}
          />
          <AtomText text={value} theme="headline_4" customStyles={isSum ? styles.strong : styles.amount} />
        </View>
      ))}
  </View>
);

const styles = StyleSheet.create({
  card: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.light },
  row: { minHeight: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  sum: { minHeight: 40, marginTop: 4, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
  dashed: { borderStyle: 'dashed' },
  label: { flexShrink: 1 },
  muted: { color: themeColors.gray4 },
  amount: { fontFamily: themeFontFamily.medium },
  strong: { fontFamily: themeFontFamily.semi_bold },
});
