/*
 * Shows a saved payment with its party, the notes it used, the invoices it paid and its bank or
 * cheque details, and lets the user delete it. The ids from the route feed both the loading and
 * the deletion, and `PaymentContent` draws what was loaded. Where the screen was opened from
 * decides the way back and how a bill is opened. Several paths remove this screen from the More
 * stack, so that it does not linger there after the user has gone elsewhere.
 */
import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { deletePayment, getPaymentDetails, type SavedPayment } from '@/api/payments';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { HeaderLink } from '@/components/bill/HeaderLink';
import { heldByChange } from '@/components/HeldScreen';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeImageCarouselUpload } from '@/components/MoleculeImageCarouselUpload';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useAskedDeed } from '@/components/useAskedDeed';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { viewPurchase } from '@/core/purchases/openPurchase';
import { viewSale } from '@/core/sales/openSale';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR } from '@/core/values';
import { backToHere, forgetScreens, goBack, openRoute, tabInFront } from '@/navigation/navigation';
import { MoreScreens, PurchaseScreens, RootStack, SalesScreens } from '@/navigation/routes';

import { PaymentParty } from '../PaymentParty';
import { CardViewLaterPayment } from './CardViewLaterPayment';
import { isOfCustomer, paidInvoice, paymentIds, paymentMode, usedNote } from './savedPayment';

/** A saved payment in or out: what it has settled, and by which account. */
export function ScrLaterPaymentViewMode() {
  const { transaction, fromScreen } = useParams<'ScrLaterPaymentViewMode'>();
  // The route may come without a transaction; the empty object keeps `paymentIds` from reading
  // fields of undefined.
  const ids = paymentIds(transaction ?? {});
  const { isBusy: isDeleting, ask, drawers } = useAskedDeed();
  // Loading again on focus brings in changes made meanwhile, for instance in a bill opened from
  // the list below.
  const { data, failure, tryAgain } = useLoaded(getPaymentDetails, ids, { reloadsOnFocus: true });
  const stay = useStay();
  // Opened from a bill or its party, which wait in the tab in which a bill opens: back from that leads to them.
  const isOverBills = fromScreen !== undefined && (fromScreen in SalesScreens || fromScreen in PurchaseScreens);

  // The result tells whether it has moved. Without `fromScreen` it does nothing and returns false,
  // and the caller has to find another way back, as `remove` does with `goBack`.
  const leave = () => {
    if (!fromScreen) return false;
    openRoute(fromScreen);
    forgetScreens(RootStack.MoreStack, [MoreScreens.ScrLaterPaymentViewMode]);
    return true;
  };
  const remove = () =>
    ask({
      question: 'You want to delete the Payment',
      // `as_read` is sent back just as it came with the loaded payment, and is undefined if the
      // payment has not loaded.
      send: () => deletePayment({ ...ids, as_read: data?.as_read }),
      openAgain: tryAgain,
      finish: async () => {
        // A false answer from `stay` skips both ways back. Otherwise `leave` goes first, and
        // `goBack` runs only when there was no `fromScreen`, so the two never both move.
        if ((await stay(400, 'Payment Successfully Deleted')) && !leave()) goBack();
      },
    });
  const stepBack = useBackStep(leave);

  // While the deletion runs the Delete link is gone, so it cannot be pressed twice, and `held`
  // gets the same back step as the header. `failure` is tested before `data`: if a reload fails,
  // the message takes the place of the content.
  return (
    <MoleculeScreen
      title={data?.payment?.payment_invoice_no}
      helpSection={false}
      rightComponent={!isDeleting ? <HeaderLink icon={Trash2} text="Delete" onPress={remove} /> : undefined}
      onBackPress={stepBack}
      held={isDeleting && { ...heldByChange('payment'), leave: stepBack }}
      bottomButton={
        data
          ? {
              title: 'View Payment Receipt',
              // `from_screen` names this screen and not a profile, so the receipt's back step
              // opens this route again and does not go through `openProfile`.
              onPress: () =>
                openRoute(MoreScreens.ScrViewPaymentReceipt, {
                  payment: data.payment!,
                  party_detail: data.party_detail,
                  from_screen: MoreScreens.ScrLaterPaymentViewMode,
                }),
            }
          : undefined
      }
    >
      {failure !== undefined ? (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      ) : data ? (
        <PaymentContent saved={data} isOverBills={isOverBills} />
      ) : (
        <AtomSkeletonLoader length={10} />
      )}
      {drawers}
    </MoleculeScreen>
  );
}

function PaymentContent({ saved, isOverBills }: { saved: Partial<SavedPayment>; isOverBills: boolean }) {
  const { payment = {}, party_detail = {}, transaction, payment_transactions = [], return_adjustments = [] } = saved;
  const isCustomer = isOfCustomer(saved);
  // The sign of the balance shows only as a colour, because the amount is printed without it: -250
  // appears as 250 in red, and 250 in green.
  const balance = (isCustomer ? party_detail.customer_sale_due : party_detail.distributor_purchase_due) ?? 0;
  // The tests name undefined and null, so an id of 0 would still count as a customer and open the
  // bill as a sale.
  const view = party_detail.customer_id === undefined || party_detail.customer_id === null ? viewPurchase : viewSale;
  // Over waiting bills the row is opened without a way back to here; otherwise `backToHere()` goes
  // along. `tabInFront` is read after `view`, as it must tell where the user has ended up: if the
  // More stack is still in front, this screen is in use and has to stay.
  const viewBill = (row: (typeof payment_transactions)[number]) => {
    view(row, isOverBills ? {} : backToHere());
    // Nothing leads back here then, and nothing may stay for the next payment to open in.
    if (isOverBills && tabInFront() !== RootStack.MoreStack) {
      forgetScreens(RootStack.MoreStack, [MoreScreens.ScrLaterPaymentViewMode]);
    }
  };
  // Either id is enough to show the transaction sections. Within them `payment_account_type_id`
  // chooses: with it the reference and remarks are shown, without it the cheque's number, MICR and
  // date.
  const hasTransaction = transaction?.credit_transaction_id || transaction?.debit_transaction_id;
  const records = transaction?.transaction_records ?? [];
  // Notes appear only if some were used, while the list of invoices is always there and is the
  // only section that starts open. Opening balances and notes among the paid rows get no "View
  // Now".
  return (
    <ScrollView>
      <PaymentParty
        party={party_detail}
        due={{
          label: 'Balance',
          amount: INR(Math.abs(balance)),
          color: balance > 0 ? themeColors.systemGreen : themeColors.redError,
        }}
      />
      <View style={styles.facts}>
        <View style={styles.pair}>
          <Fact caption="Payment Date" value={customMoment(payment.payment_date)?.format('DD-MMM-YYYY')} />
          <Fact caption="Payment Amount" value={payment.payment_amount ? INR(payment.payment_amount) : undefined} isRight />
        </View>
        <Fact caption="Payment Mode" value={paymentMode(saved)} />
      </View>
      {return_adjustments.length > 0 && (
        <Section label={isCustomer ? 'CREDIT NOTES' : 'DEBIT NOTES'} value={`${return_adjustments.length} TXNS`}>
          {return_adjustments.map((row, index) => (
            <CardViewLaterPayment key={index} invoice={usedNote(row)} hide_view_now />
          ))}
        </Section>
      )}
      <Section label="LIST OF PAID INVOICES" value={`${payment_transactions.length} Invoices`} startsOpen>
        {payment_transactions.map((row, index) => (
          <CardViewLaterPayment
            key={index}
            invoice={paidInvoice(row)}
            hide_view_now={Boolean(row.is_opening_balance || row.credit_note_no || row.debit_note_no)}
            onViewNowPress={() => viewBill(row)}
          />
        ))}
      </Section>
      {transaction && hasTransaction ? (
        <>
          {transaction.payment_account_type_id ? (
            <Section label="TRANSACTION DETAIL">
              <View style={styles.facts}>
                <Fact caption="Txn Ref or UTR No" value={transaction.transaction_utr} />
                <Fact caption="Txn Remarks" value={transaction.transaction_remarks} />
              </View>
            </Section>
          ) : (
            <Section label="CHEQUE DETAIL">
              <View style={styles.facts}>
                <Fact caption="Cheque No" value={transaction.cheque_no} />
                <Fact caption="Cheque MICR" value={transaction.cheque_micr} />
                <Fact caption="Cheque Date" value={customMoment(transaction.cheque_date)?.format('DD-MMM-YYYY')} />
              </View>
            </Section>
          )}
          <Section label="TRANSACTION RECORDS" value={`${records.length} Records`}>
            <MoleculeImageCarouselUpload
              images={records}
              image_key="transaction_record_image_url"
              outer_style={styles.pictures}
            />
          </Section>
        </>
      ) : null}
    </ScrollView>
  );
}

type SectionProps = { label: string; value?: string; startsOpen?: boolean; children: ReactNode };

/**
 * `startsOpen` counts only at mounting; afterwards the user's taps decide. A closed section does
 * not render its children, so any state they hold is lost on closing.
 */
function Section({ label, value, startsOpen = false, children }: SectionProps) {
  const [isOpen, setIsOpen] = useState(startsOpen);
  return (
    <>
      <MoleculeAccordion label={label} valueText={value} isExpanded={isOpen} onExpand={() => setIsOpen(!isOpen)} />
      {isOpen && children}
    </>
  );
}

/**
 * `||` also turns an empty text into a dash, which `??` would let through as a blank line.
 */
const Fact = ({ caption, value, isRight }: { caption: string; value?: string; isRight?: boolean }) => (
  <View style={isRight ? styles.right : null}>
    <AtomText text={caption} theme="headline_5" />
    <AtomText
      text={value || '-'}
      fontProperty={{ fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.semi_bold } }}
    />
  </View>
);

const styles = StyleSheet.create({
  facts: { gap: 12, padding: 16 },
  pair: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  right: { alignItems: 'flex-end' },
  pictures: { paddingHorizontal: 16, paddingBottom: 80 },
});
