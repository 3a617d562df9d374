/*
 * Draws the cards for a sale, a return and a payment. Each one maps its transaction to the props
 * of the shared `TransactionCard`, with the heading built by one helper, and adds small parts such
 * as profit, e-invoice status or patient as side or children. The cards keep no state of their
 * own, and what a press does is handed in by the caller.
 */
import { StyleSheet, View } from 'react-native';
import Banknote from 'lucide-react-native/icons/banknote';
import Undo2 from 'lucide-react-native/icons/undo-2';

import type { EInvoiceFields, PaymentTransaction, SaleReturnTransaction, SaleTransaction } from '@/api/customers';
import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomPill } from '@/components/AtomPill';
import { AtomText, FACT_FONT, ROW_FONT } from '@/components/AtomText';
import { BillTag, DueAction, orDash, PaymentMode, TransactionCard, transactionHead } from '@/components/party/TransactionCard';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, INR, isPermissionAllowed } from '@/core/values';
import { useAppSelector } from '@/store';
import type { Amount } from '@/store/types';

type Card<Row> = {
  item: Row;
  /** The list is that of a day, so each card says whose it is. */
  isViewByDate?: boolean;
  onPress?: () => void;
};

const headings = (isViewByDate: boolean | undefined, customer?: string, number?: string, date?: string) =>
  transactionHead(isViewByDate, customer, number, getDateFromYYYYMMDD(date));

/**
 * Looked up by the exact status text, capital included. A status that is not listed gets the light
 * brown of `EInvoiceRow`.
 */
const EInvoicingBackground: Record<string, string> = {
  Required: '#D4595A',
  Pending: '#FF9410',
  Success: themeColors.darkGreen,
};

/**
 * The code decides whether the row is there, the text only labels it. A code without a text gives
 * an empty pill in the fallback colour.
 */
function EInvoiceRow({ e_invoice }: EInvoiceFields) {
  if (!e_invoice?.e_invoice_status_code) return null;
  const status = e_invoice.e_invoice_status ?? '';
  return (
    <View style={styles.row}>
      <AtomText text="E-INVOICING" fontProperty={FACT_FONT} />
      <AtomPill text={status} radius={8} color={EInvoicingBackground[status] ?? themeColors.lightBrown2} />
    </View>
  );
}

/**
 * Picked from the sale, yet a return with the same fields fits as well, and
 * `SaleCustomerReturnItem` relies on that.
 */
type Patient = Pick<
  SaleTransaction,
  'patient_name' | 'relationship_name' | 'patient_mobile_number' | 'patient_gender' | 'patient_age'
>;

/**
 * Missing parts leave no separator behind: relationship "Son", no number, gender "M" and age 0
 * give "Son | M (0Y)". Age is compared with each empty value by itself, since a plain truth test
 * would drop the 0 of an infant.
 */
function patientLine({ relationship_name, patient_mobile_number, patient_gender, patient_age }: Patient) {
  const texts = [relationship_name, patient_mobile_number, patient_gender].filter(Boolean).join(' | ');
  return patient_age === undefined || patient_age === null || patient_age === '' ? texts : `${texts} (${patient_age}Y)`;
}

const PatientRows = ({ item }: { item: Patient }) => (
  <>
    <AtomText text={item.patient_name} ellipsis fontProperty={FACT_FONT} />
    <AtomText text={patientLine(item)} ellipsis theme="headline_5" />
  </>
);

/**
 * A profit of 0, also as a text like "0.00", or a missing one shows as a dash.
 */
function Profit({ amount }: { amount: Amount }) {
  const isAllowed = useAppSelector(() => isPermissionAllowed('sale_profit_view'));
  // Stands after the hook, because React needs the same hooks to run on every render.
  if (!isAllowed) return null;
  return (
    <View style={styles.profit}>
      <AtomText text={`${ovStrings.bills.profit}: `} fontProperty={FACT_FONT} />
      <AtomText
        text={Number(amount ?? 0) === 0 ? '-' : INR(amount)}
        fontProperty={ROW_FONT}
        customStyles={{ color: themeColors.green }}
      />
    </View>
  );
}

/**
 * An opening balance is no bill: it gets no tag, does not react to a press and has no due row,
 * hence no reminder either.
 */
export function SaleCustomerSaleItem({
  item,
  isViewByDate,
  onPress,
  onRemindNow,
}: Card<SaleTransaction> & { onRemindNow: () => void }) {
  // The balance may come as a text or be missing. Missing counts as 0, and 0 leaves out the whole
  // due row together with its reminder button. Otherwise the amount is shown without its sign and
  // the colour tells the direction: -250 appears as 250 in red, 250 as the same figure in green.
  const due = Number(item.balance_due ?? 0);
  // Compared as a number, so that "0.00" counts as nothing payable. A challan never gets the
  // caption.
  const isPayable = !item.sale_is_challan && Number(item.payable_amount ?? 0) !== 0;
  return (
    <TransactionCard
      {...headings(isViewByDate, item.customer_name, item.sale_invoice_no, item.sale_invoice_date)}
      amount={orDash(INR(item.sale_invoice_amount))}
      tag={item.is_opening_balance ? undefined : <BillTag isChallan={item.sale_is_challan} type={item.sale_type} />}
      caption={isPayable ? 'Payable Amt ' : undefined}
      side={<Profit amount={item.sale_profit} />}
      onPress={item.is_opening_balance ? undefined : onPress}
      due={
        item.is_opening_balance || due === 0
          ? undefined
          : {
              text: 'Due: ',
              amount: INR(Math.abs(due)) ?? '',
              color: due < 0 ? themeColors.redError : themeColors.green,
              remarks: item.payment_remarks,
              action: <DueAction icon={WhatsAppIcon} text={ovStrings.parties.remind_now} onPress={onRemindNow} />,
            }
      }
    >
      <EInvoiceRow e_invoice={item.e_invoice} />
      {item.patient_name ? <PatientRows item={item} /> : null}
    </TransactionCard>
  );
}

/**
 * The due amount keeps its sign here, unlike on the sale card, and its row shows the payment
 * remarks where the sale card has the reminder button.
 */
export function SaleCustomerReturnItem({ item, isViewByDate, onPress }: Card<SaleReturnTransaction>) {
  const due = typeof item.balance_due === 'number' ? item.balance_due : 0;
  return (
    <TransactionCard
      {...headings(isViewByDate, item.customer_name, item.credit_note_no, item.sale_return_date)}
      amount={orDash(INR(item.refundable_amount))}
      tag={<Undo2 size={16} color={themeColors.gray4} />}
      caption="Refundable"
      onPress={onPress}
      due={
        due === 0
          ? undefined
          : {
              text: 'Due: ',
              amount: INR(due, 0) ?? '',
              color: due < 0 ? themeColors.redError : themeColors.green,
              action: <AtomText text={item.payment_remarks} theme="headline_5" />,
            }
      }
    >
      <PatientRows item={item} />
      <EInvoiceRow e_invoice={item.e_invoice} />
    </TransactionCard>
  );
}

export function CardCustomerPayment({ item, isViewByDate, onPress }: Card<PaymentTransaction>) {
  // An absent number is passed on as it is, so the card never reads "UTR: undefined".
  const { transaction_utr } = item;
  return (
    <TransactionCard
      {...headings(isViewByDate, item.customer_name, item.payment_invoice_no, item.payment_date)}
      amount={orDash(INR(item.payment_amount))}
      amountColor={themeColors.systemGreen}
      tag={<Banknote size={16} color={themeColors.gray4} />}
      caption="Amt paid"
      onPress={onPress}
    >
      <PaymentMode mode={item.payment_mode} />
      <AtomText text={transaction_utr && `UTR: ${transaction_utr}`} theme="headline_5" />
    </TransactionCard>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  profit: { flexDirection: 'row' },
});
