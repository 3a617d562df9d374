/*
 * Draws the head of the invoice screen from the sale detail alone, without state of its own. While
 * the invoice is still loading the sale is undefined and an empty object takes its place, so the
 * same two rows stand there with blank values and the layout is kept. The amount is the one part
 * that reacts to a press, and the caller decides where that leads.
 */
import { StyleSheet, View } from 'react-native';

import type { SaleInvoice } from '@/api/saleInvoices';
import { AtomPill } from '@/components/AtomPill';
import { AtomText, NOTE_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, type Amount } from '@/core/values';

type Props = {
  sale: SaleInvoice['sale_detail'];
  onAmountPress: () => void;
};

/**
 * A missing amount stays blank, whereas a real zero goes through INR and is shown.
 */
const amountText = (amount: Amount | undefined) => (amount === undefined ? '' : INR(amount));
/**
 * Both pill states share the font and differ in colour alone.
 */
const pillFont = (color: string) => ({
  fontTheme: 'headline_5' as const,
  customStyle: { color, fontFamily: themeFontFamily.medium },
});

/** Number, state and amount of the invoice; the amount leads to what is printed on invoices. */
export function InvoiceHeader({ sale = {}, onAmountPress }: Props) {
  const { sale_invoice_no, sale_is_challan, balance } = sale;
  // The balance may be text, so it is compared as a number: "0.00" counts as paid, "12.50" as
  // credit. An undefined balance becomes NaN, which equals nothing, and so reads as credit. The
  // pill is left out for a challan and until there is an invoice number.
  const isPaid = Number(balance) === 0;
  return (
    <View style={styles.header}>
      <View style={styles.row}>
        <View style={styles.number}>
          <AtomText
            role="heading"
            text={sale_invoice_no}
            ellipsis
            fontProperty={{ fontTheme: 'headline_3' }}
            customStyles={styles.shrinking}
          />
          {sale_invoice_no && !sale_is_challan ? (
            <AtomPill
              text={isPaid ? 'Paid' : 'Credit'}
              color={isPaid ? themeColors.greenBg : themeColors.redBgLight}
              fontProperty={pillFont(isPaid ? themeColors.greenDark : themeColors.darkPink)}
            />
          ) : null}
        </View>
        <AtomText text={amountText(sale.payable_amount)} fontProperty={{ fontTheme: 'headline_3' }} onPress={onAmountPress} />
      </View>
      <View style={styles.row}>
        <AtomText text={`${ovStrings.bills.date}: ${sale.sale_invoice_date ?? ''}`} fontProperty={NOTE_FONT} />
        <AtomText text={`Items:${sale.total_products ?? ''} , Qty: ${sale.total_qty ?? ''}`} fontProperty={NOTE_FONT} />
      </View>
    </View>
  );
}

/**
 * With enlarged text the two ends of a row no longer fit side by side, so rows may wrap when
 * textGrowth is above 1. At normal size they stay on one line, and the number shrinks to an
 * ellipsis beside its pill.
 */
const styles = StyleSheet.create({
  header: { gap: 2, paddingHorizontal: 16, paddingVertical: 8, borderBottomWidth: 1, borderBottomColor: themeColors.gray5 },
  row: {
    flexDirection: 'row',
    flexWrap: textGrowth > 1 ? 'wrap' : 'nowrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
  },
  number: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
});
