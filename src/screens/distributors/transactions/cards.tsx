/*
 * Draws the cards of a purchase, a purchase return and a payment to a distributor. Each fills the
 * shared `TransactionCard` with its heading, amount and tag, keeps no state and leaves presses to
 * its callbacks. A purchase with a due offers to settle it, while a return with a due only shows
 * the remarks on it.
 */
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import Banknote from 'lucide-react-native/icons/banknote';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import Undo2 from 'lucide-react-native/icons/undo-2';

import type { PaymentOutTransaction, PurchaseReturnTransaction, PurchaseTransaction } from '@/api/distributors';
import { AtomText } from '@/components/AtomText';
import { BillTag, DueAction, orDash, PaymentMode, TransactionCard, transactionHead } from '@/components/party/TransactionCard';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, readAmount } from '@/core/values';

type Card<Row> = {
  item: Row;
  /** The list is that of a day, so each card says whose it is. */
  isViewByDate?: boolean;
  onPress?: () => void;
};

/**
 * A missing date is passed on unformatted, as `dayjs(undefined)` would print today. A date of
 * 2024-03-05 reads 05-Mar-24.
 */
const headings = (isViewByDate: boolean | undefined, distributor?: string, number?: string, date?: string) =>
  transactionHead(isViewByDate, distributor, number, date && dayjs(date).format('DD-MMM-YY'));

type PurchaseCard = Card<PurchaseTransaction> & { onSettle: () => void };

/**
 * An opening balance has no bill behind it to open, so it gets neither a tag nor a press. Its due
 * can be settled all the same.
 */
export function CardDistributorPurchase({ item, isViewByDate, onPress, onSettle }: PurchaseCard) {
  // A missing balance is read as 0, and with 0 the whole due part is left out.
  const due = readAmount(item.balance_due ?? 0);
  // Decides on the caption alone: a challan has none, nor has an amount of 0. The amount itself is
  // shown in either case.
  const isPayable = !item.purchase_is_challan && readAmount(item.payable_amount ?? undefined) !== 0;
  return (
    <TransactionCard
      {...headings(isViewByDate, item.distributor_name, item.purchase_invoice_no, item.purchase_invoice_date)}
      amount={orDash(INR(item.payable_amount))}
      tag={item.is_opening_balance ? undefined : <BillTag isChallan={item.purchase_is_challan} type={item.purchase_type} />}
      caption={isPayable ? 'Payable Amt' : undefined}
      onPress={item.is_opening_balance ? undefined : onPress}
      due={
        due === 0
          ? undefined
          : {
              text: 'Due: ',
              amount: INR(Math.abs(due)) ?? '',
              color: themeColors.red,
              remarks: item.payment_remarks,
              action: <DueAction icon={HandCoins} text={ovStrings.parties.settle_now} onPress={onSettle} />,
            }
      }
    />
  );
}

export function CardPurchaseReturn({ item, isViewByDate, onPress }: Card<PurchaseReturnTransaction>) {
  // The sign survives only as the colour, since the amount is printed without it: -250 shows 250
  // in red, and 250 shows 250 in green.
  const due = readAmount(item.balance_due ?? 0);
  return (
    <TransactionCard
      {...headings(isViewByDate, item.distributor_name, item.debit_note_no, item.purchase_return_date)}
      amount={orDash(INR(item.refundable_amount, 0))}
      tag={<Undo2 size={16} color={themeColors.gray4} />}
      caption="Refundable"
      onPress={onPress}
      due={
        due === 0
          ? undefined
          : {
              text: 'Due: ',
              amount: INR(Math.abs(due)) ?? '',
              color: due < 0 ? themeColors.red : themeColors.green,
              action: <AtomText text={item.payment_remarks} theme="headline_5" />,
            }
      }
    />
  );
}

/**
 * The reference of the payment stands beside its mode. A UTR goes before a cheque number if both
 * are there.
 */
export function CardDistributorPayment({ item, isViewByDate, onPress }: Card<PaymentOutTransaction>) {
  // A count of 0 is dropped together with a missing one, so the side text is then the words alone;
  // a count of 3 is put before them.
  const { transaction_utr, cheque_no, settled_invoice_count } = item;
  const proof = transaction_utr ? ['UTR: ', transaction_utr] : cheque_no ? ['CHQ NO: ', cheque_no] : undefined;
  return (
    <TransactionCard
      {...headings(isViewByDate, item.distributor_name, item.payment_invoice_no, item.payment_date)}
      amount={orDash(INR(item.payment_amount, 0))}
      tag={item.payment_type ? <Banknote size={16} color={themeColors.gray4} /> : undefined}
      caption="Amt Paid"
      side={
        <AtomText
          text={[settled_invoice_count || undefined, ovStrings.parties.invoices_settled].filter(Boolean).join(' ')}
          theme="headline_5"
        />
      }
      onPress={onPress}
    >
      <View style={styles.halves}>
        <View style={styles.half}>
          <PaymentMode mode={item.payment_mode} />
        </View>
        {proof ? (
          <View style={styles.half}>
            <AtomText text={proof[0]} theme="headline_5" />
            <AtomText text={proof[1]} ellipsis theme="headline_5" />
          </View>
        ) : null}
      </View>
    </TransactionCard>
  );
}

/**
 * Both halves grow equally. Without a reference there is one half only, and it takes the full
 * width.
 */
const styles = StyleSheet.create({
  halves: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
});
