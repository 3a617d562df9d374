/*
 * Lets the user spread a payment over the open invoices of a party, then either collects it at a
 * card terminal or hands it on to step three. Loading ends leftover terminal collections before it
 * asks for the invoices, and useSettlement works out rows and amount from the reply. The button
 * first checks the settlement, then branches on the account type. The time at which the screen was
 * opened identifies the payment, here and in step three.
 */
import { useState } from 'react';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import dayjs from 'dayjs';

import { AccountType, getDueInvoices, type PartyDetail, type PartyId, type SettlementRow } from '@/api/payments';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { accountLabel } from '@/core/accountLabel';
import { billDeed } from '@/core/bills/billDeed';
import { findDeed } from '@/core/deeds/openDeeds';
import { sendAgain } from '@/core/deeds/saveDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useIsShown } from '@/core/hooks/useIsShown';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useReturn } from '@/core/hooks/useReturn';
import { showFailure, useSuccess } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { INR } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';

import { endCollections } from '../terminal/collections';
import { useTerminalCollection } from '../terminal/useTerminalCollection';
import { SettlementScreen } from '../settlement/SettlementScreen';
import { dueAfter, useSettlement } from '../settlement/useSettlement';
import { billsDue, dueColor, isFromCustomer, openReceipt, partyId } from './party';
import { paymentDeed } from './paymentDeed';

type Params = ParamsByRoute['ScrAddPaymentInOut'];

/** The second step of a payment in or out: the amount, and the invoices that it pays. */
export function ScrAddPaymentInOut() {
  const params = useParams<'ScrAddPaymentInOut'>();
  // A changed key makes React mount the content anew, so that the amount, the rows and begun_at of
  // one payment do not carry over to the next.
  return <AmountAndInvoices key={useOpening(params)} {...params} />;
}

type DueInvoices = { payment_transactions?: SettlementRow[]; party_detail?: PartyDetail };

function AmountAndInvoices({ selected_account_information: account, entity_info, ...notes }: Params) {
  const isCustomer = isFromCustomer(entity_info);
  // Set once per mount, because the deed id is built from it. A value that changed between renders
  // would make a repeated attempt look like a new payment.
  const [begun_at] = useState(() => Date.now());
  const isShown = useIsShown();
  const showSuccess = useSuccess();
  const party_id = partyId(entity_info);
  // What a terminal was to collect when an earlier screen was left is ended first, or counts among what is paid.
  const loadDueInvoices = async (party: PartyId) => {
    const left = await endCollections(party, ({ line }) => {
      showSuccess(`${line} was received at the card terminal already`);
      return true;
    });
    // A refusal takes the place of the invoice list, and the invoices are then not requested at
    // all.
    return left?.refusal ?? getDueInvoices(party);
  };
  const list = useLoaded(loadDueInvoices, party_id);
  const { data } = list;
  const party = data?.party_detail ?? {};
  // The id field differs by direction: rows of a customer are told apart by sale_id, those of a
  // supplier by purchase_id. The amount given by notes goes in as well, and the same amount locks
  // the input below.
  const settlement = useSettlement(
    data,
    ({ payment_transactions = [], party_detail = {} }: DueInvoices) => ({
      rows: payment_transactions,
      due: billsDue(party_detail, isCustomer),
    }),
    isCustomer ? 'sale_id' : 'purchase_id',
    notes.added_credit_or_debit_amount,
  );
  const { amount, rows } = settlement;
  const deedId = billDeed('payment', begun_at);
  const isByTerminal = account.payment_account_type_id === AccountType.cardTerminal;
  // Another phone can have settled an invoice meanwhile. Where the answer to this payment was lost, less is due for that reason.
  useReturn(() => {
    if (!isByTerminal && !findDeed(deedId)) void list.reload();
  });
  const due = dueAfter(settlement, isCustomer);

  const collection = useTerminalCollection({
    onCollected: (saved) => openReceipt(isCustomer, saved, party),
    onRefused: () => void list.reload(),
    showFailure,
  });
  // The value that came with the notes wins; the settlement's own is used only where that is null
  // or undefined.
  const too_much = notes.too_much ?? settlement.tooMuch;
  const collect = async () => {
    // Invoices that are not selected are left out, and the payment date is a day without a time.
    const request = {
      ...party_id,
      payment: { ...account, payment_amount: amount, payment_date: dayjs().format('YYYY-MM-DD') },
      payment_transactions: rows.filter((row) => row.is_selected),
    };
    // An earlier attempt under this id is dealt with before the terminal is asked for money. A
    // reply other than 200 stops here with its message. A reply with asSent leads straight to the
    // receipt, so the amount is not collected a second time. In the remaining cases, such as no
    // reply, the collection starts.
    const before = await sendAgain(deedId, paymentDeed(entity_info, party, too_much), request);
    if (before && before.statusCode !== 200) return showFailure(before.message);
    if (!before?.asSent) return collection.collect(party_id, request);
    openReceipt(isCustomer, before.data, party, before.asSent.word);
  };

  const [, chooseMode] = useBusy(async () => {
    // What a terminal still collects would be paid on top.
    const refusal = await collection.end(party_id);
    if (refusal) return showFailure(refusal.message);
    // Ending the collection takes time, and the user may have left the screen by then. Without
    // this check the choice of pay mode would open on top of another screen.
    if (isShown()) openRoute(MoreScreens.ScrSelectPayMode, { entity_info, isCustomer, initialPayment: false });
  });

  const [isBusy, goOn] = useBusy(async () => {
    // A problem is a text to show, and it stops both ways of paying, by terminal and by step
    // three.
    const problem = settlement.problem();
    if (problem) return showFailure(problem);
    if (isByTerminal) return collect();
    // The due amount travels as text without its sign, so only the colour still tells the
    // direction: for -250 step three gets the text of 250 and the colour of -250. The rows go
    // along unfiltered, since step three picks the selected ones itself.
    openRoute(MoreScreens.ScrAddTxnDetails, {
      begun_at,
      due_amount: INR(Math.abs(due)),
      due_amount_color: dueColor(due),
      entity_information: entity_info,
      settlements: rows,
      transaction_amount: amount,
      too_much,
      payment_mode: account,
      party_info: party,
      adjustments: notes.adjustments ?? [],
    });
  });

  return (
    <SettlementScreen
      title={`Step 2 of 3: Add Payment ${isCustomer ? 'In' : 'Out'}`}
      entity={entity_info}
      party={party}
      dueLabel={isCustomer ? 'Sales Due' : 'Purchase Due'}
      due={due}
      above={
        <AtomTextGroupInput
          componentTitle="Payment Mode"
          isRequired
          inpKeyboardType="default"
          isKeyboardOpenOnClick
          rightIcon={<ChevronDown size={24} color={themeColors.dark} />}
          inpValue={accountLabel(account)}
          onPress={() => chooseMode()}
        />
      }
      amountTitle="Payment Amount"
      isAmountLocked={Boolean(notes.added_credit_or_debit_amount)}
      settlement={settlement}
      list={list}
      button={{ title: 'Go to Step 3: Add Txn Detail', isLoading: isBusy, onPress: goOn }}
    >
      {collection.window}
    </SettlementScreen>
  );
}
