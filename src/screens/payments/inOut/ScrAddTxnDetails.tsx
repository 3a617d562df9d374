/*
 * Takes the time, reference, cheque and proofs of a payment in or out, and saves it together with
 * the invoices chosen in step two. Amount, rows and due start from the route's params but live in
 * state, because a refused save reads the open invoices again and may lower them. What was typed
 * is mirrored in a module variable, so it survives leaving the screen. A successful save leads to
 * the receipt.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';

import { getDueInvoices, type SavedPaymentReply } from '@/api/payments';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { heldUntilSaved } from '@/components/HeldScreen';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { accountLabel } from '@/core/accountLabel';
import { billDeed } from '@/core/bills/billDeed';
import { findDeed } from '@/core/deeds/openDeeds';
import { NOT_SAVED, saveDeed } from '@/core/deeds/saveDeed';
import { useBackStep } from '@/core/hooks/useBackStep';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { useIsShown } from '@/core/hooks/useIsShown';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useSending } from '@/core/hooks/useSending';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { INR } from '@/core/values';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import type { PaymentDetails } from '@/store/billPayment';

import { PARTY_PAYMENT, PaymentDetailFields } from '../details/PaymentDetailFields';
import { PaymentParty } from '../PaymentParty';
import { settleAgain } from '../settlement/settlementRules';
import { dueAfter, TOO_MUCH } from '../settlement/useSettlement';
import { billsDue, dueColor, forgetPaymentSteps, isFromCustomer, openReceipt, partyId } from './party';
import { paymentDeed } from './paymentDeed';

type Params = ParamsByRoute['ScrAddTxnDetails'];

/** The last step of a payment in or out: when and how, then it is saved. */
export function ScrAddTxnDetails() {
  const params = useParams<'ScrAddTxnDetails'>();
  // The key separates one opening from another: when it changes, the state below starts again from
  // the new params.
  return <Details key={useOpening(params)} {...params} />;
}

type Payment = PaymentDetails & { is_credit_or_debit_note: boolean; payment_amount: number };

/**
 * A cheque is known here by its display name, in whatever case it is written. A missing name
 * counts as no cheque.
 */
const isCheque = ({ payment_account_display_name }: Payment) => payment_account_display_name?.toLowerCase() === 'cheque';

/**
 * Each entry pairs a condition that must hold with the message for when it does not. The two about
 * cheques let every other kind of payment through.
 */
const checks: Checks<Payment> = [
  [({ payment_date }) => Boolean(payment_date), 'Please fill Payment Date'],
  [(payment) => !isCheque(payment) || Boolean(payment.cheque?.cheque_no), 'Please fill Cheque Number'],
  [(payment) => !isCheque(payment) || Boolean(payment.cheque?.cheque_date), 'Please fill Cheque Date'],
];

/** What was typed for the latest payment: the user can go back to correct its amount. */
let latest: { begun_at?: number; details?: PaymentDetails } = {};

function Details({ begun_at, entity_information, payment_mode, party_info, adjustments, ...params }: Params) {
  const isCustomer = isFromCustomer(entity_information);
  // Rows, amount and due are replaced together, so that the amount on the screen fits the rows
  // that are sent.
  const [settled, setSettled] = useState({
    rows: params.settlements,
    amount: params.transaction_amount,
    due: { amount: params.due_amount, color: params.due_amount_color },
  });
  // Typed details come back only if they belong to the same begun_at; any other payment starts
  // with the present time and today's cheque date. Later edits are merged at the top level only,
  // which is why a changed cheque must arrive whole.
  const [details, setDetails] = useState<PaymentDetails>(
    () =>
      (latest.begun_at === begun_at && latest.details) || {
        payment_date: dayjs().format('YYYY-MM-DD HH:mm:ss'),
        cheque: { cheque_date: dayjs().format('YYYY-MM-DD') },
        transaction_records: [],
      },
  );
  useEffect(() => {
    // Runs after each edit, as the state itself is gone once the screen is unmounted. There is
    // room for one payment, so the details of a newer one replace those of the one before.
    latest = { begun_at, details };
  }, [begun_at, details]);
  const { business_payment_account_id, payment_account_display_name } = payment_mode;
  // The whole name must match, capitals included: "Credit Note" counts, "credit note" or "Credit
  // Note 2" does not.
  const is_credit_or_debit_note = /^(Credit|Debit) Note$/.test(payment_account_display_name ?? '');
  // The amount is taken from settled and not from the typed details, so a cut after a refusal
  // shows without touching what was typed.
  const payment: Payment = {
    business_payment_account_id,
    payment_account_display_name,
    is_credit_or_debit_note,
    payment_amount: settled.amount,
    ...details,
  };
  const stay = useStay();
  const isShown = useIsShown();
  const { send, ...sending } = useSending();

  /** Another phone can have settled an invoice meanwhile: the next press pays what is open by now. */
  const readDues = async () => {
    const { payment_transactions = [], party_detail = {} } = (await getDueInvoices(partyId(entity_information))).data;
    // Spreads the old amount over the invoices that are open now. If 900 was to be paid and 700
    // can still be placed, the amount is cut to 700. When nothing can be placed, or a note would
    // be cut, the state stays as it was and the server's message is shown without an addition.
    const again = settleAgain(payment_transactions, settled.rows, settled.amount);
    const isCut = again.amount < settled.amount;
    // What notes give too much is corrected where they are chosen.
    if (again.amount === 0 || (isCut && is_credit_or_debit_note)) return '';
    // Uses the fresh party details with the new amount; the due from step two would not fit the
    // invoices just read.
    const due = dueAfter({ due: billsDue(party_detail, isCustomer), settled: again.amount }, isCustomer);
    setSettled({ ...again, due: { amount: INR(Math.abs(due)), color: dueColor(due) } });
    // Begins with a full stop because save appends it to the message of the refusal. An uncut
    // amount adds nothing.
    return isCut ? `. ${TOO_MUCH}` : '';
  };

  const save = () => {
    const problem = firstFailure(payment, checks);
    if (problem) return showFailure(problem);
    // The details start with a cheque date whatever the mode, so the cheque is sent only where
    // there is neither an account id nor a note. Otherwise a bank payment would carry a cheque.
    const hasCheque = !business_payment_account_id && !is_credit_or_debit_note;
    // The same begun_at gives the same id as in step two, which looks for this deed before it
    // reloads its invoices or collects at a terminal.
    const id = billDeed('payment', begun_at);
    send<SavedPaymentReply>({
      send: async () => {
        const reply = await saveDeed(
          id,
          paymentDeed(entity_information, party_info, params.too_much),
          {
            payment_transactions: settled.rows.filter((row) => row.is_selected),
            return_adjustments: adjustments.filter((row) => row.is_selected),
            payment: { ...payment, cheque: hasCheque ? payment.cheque : undefined },
            ...partyId(entity_information),
          },
          isShown,
        );
        // Where some of it may be saved, less is due for that reason.
        const isRefused = reply.statusCode !== 200 && reply !== NOT_SAVED && !findDeed(id);
        // The dues are read again only after a definite refusal: not a 200, not the NOT_SAVED
        // reply, and no deed still held under this id. Reading them while the payment may have
        // gone through would count its own effect as a change by somebody else, and the next press
        // would pay a wrong amount.
        return isRefused ? { ...reply, message: reply.message + (await readDues()) } : reply;
      },
      finish: async ({ data, asSent }) => {
        // The answer has more than two cases, hence the strict comparison with false: true opens
        // the receipt, false clears the payment steps, and anything else does neither.
        const isHere = await stay(400, 'Payment Successfully Settled');
        if (isHere) openReceipt(isCustomer, data, party_info, asSent?.word);
        else if (isHere === false) forgetPaymentSteps();
      },
    });
  };
  const stepBack = useBackStep(() => false);

  return (
    <MoleculeScreen
      title="Step 3 of 3: Add Txn Detail"
      helpSection={false}
      onBackPress={stepBack}
      held={heldUntilSaved('payment', sending)}
      scrolls
      bottomButton={{ title: 'Save Payment', onPress: save }}
    >
      <PaymentParty party={party_info} due={{ label: isCustomer ? 'Sales Due' : 'Purchase Due', ...settled.due }} />
      <HintBand />
      <View style={styles.fields}>
        <AtomTextGroupInput
          componentTitle="Payment Mode"
          isDisabled
          inpKeyboardType="default"
          inpValue={accountLabel(payment_mode)}
        />
        <AtomTextGroupInput
          componentTitle="Payment Amount"
          isDisabled
          inpKeyboardType="default"
          inpValue={payment.payment_amount ? INR(payment.payment_amount) : ''}
        />
        <PaymentDetailFields
          payment={{ ...payment, payment_account_type_id: payment_mode.payment_account_type_id }}
          wording={PARTY_PAYMENT}
          isByNote={is_credit_or_debit_note}
          onChange={(changes) => setDetails((old) => ({ ...old, ...changes }))}
        />
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ fields: { paddingHorizontal: 16, paddingTop: 12 } });
