/*
 * Lists the unpaid credit notes of a customer, or debit notes of a distributor, so that they can
 * be set against a payment. The outer component only reads the route's parameters and keys the
 * inner one. There the loaded notes pass through `useSettlement`, whose result feeds the
 * `SettlementScreen` and, on Continue, the parameters of `ScrAddPaymentInOut`. A note added in the
 * drawer clears the ticks and loads the list again.
 */
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import { getUnpaidNotes, type PartyDetail, type SettlementRow } from '@/api/payments';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { DrawerAddCreditDebitNote } from '@/components/party/DrawerAddCreditDebitNote';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';

import { SettlementScreen } from '../settlement/SettlementScreen';
import { dueAfter, useSettlement } from '../settlement/useSettlement';
import { isFromCustomer, partyId } from './party';

type Params = ParamsByRoute['ScrCreditDebitNoteSettle'];

/** Between the first and the second step: the credit or debit notes that pay in place of money. */
export function ScrCreditDebitNoteSettle() {
  const params = useParams<'ScrCreditDebitNoteSettle'>();
  // React throws away the state of `NotesToSettle` when this key changes, so an open drawer or a
  // settlement begun under one key does not carry over to the next.
  return <NotesToSettle key={useOpening(params)} {...params} />;
}

type UnpaidNotes = { return_adjustments?: SettlementRow[]; party_detail?: PartyDetail };

function NotesToSettle({ selected_account_information, entity_info }: Params) {
  const isCustomer = isFromCustomer(entity_info);
  const kind = isCustomer ? 'Credit' : 'Debit';
  const [isAddingNote, setIsAddingNote] = useState(false);
  // `partyId` gives a `customer_id` for a customer and a `distributor_id` for anyone else, so one
  // request serves both kinds of note.
  const list = useLoaded(getUnpaidNotes, partyId(entity_info));
  const { data } = list;
  // `balance_due` is written after the spread and so replaces the row's own: a note with a
  // `balance_due` of 500 and a `refundable_due` of 200 counts for 200. A reply without notes gives
  // no rows, and one without the party's figure gives a due of 0.
  const settlement = useSettlement(
    data,
    ({ return_adjustments = [], party_detail = {} }: UnpaidNotes) => ({
      rows: return_adjustments.map((row) => ({ ...row, balance_due: row.refundable_due })),
      due: (isCustomer ? party_detail.customer_sale_return_due : party_detail.distributor_purchase_return_due) ?? 0,
    }),
    isCustomer ? 'credit_note_no' : 'debit_note_no',
  );
  // `void` makes the effect return undefined; React would take any other returned value for a
  // cleanup function. The empty list sends the event once per mount.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_SaleReturnAdjustment_Landed), []);

  const goOn = () => {
    // Any text from `problem()` is shown and ends the step, so the next screen opens only with a
    // settlement that has none.
    const problem = settlement.problem();
    if (problem) return showFailure(problem);
    openRoute(MoreScreens.ScrAddPaymentInOut, {
      entity_info,
      added_credit_or_debit_amount: settlement.amount,
      too_much: settlement.tooMuch,
      selected_account_information,
      adjustments: settlement.rows,
    });
  };

  return (
    <SettlementScreen
      title={`Select ${kind} Notes to Settle`}
      entity={entity_info}
      party={data?.party_detail}
      dueLabel="Returns Due"
      due={dueAfter(settlement, !isCustomer)}
      above={
        <AtomPressable onPress={() => setIsAddingNote(true)} style={styles.link}>
          <Plus size={18} color={themeColors.secondary} />
          <AtomText text={`Add ${kind} Note`} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
        </AtomPressable>
      }
      amountTitle="AMOUNT TO SETTLE"
      settlement={settlement}
      hasNotes
      list={list}
      button={{ title: 'Continue', onPress: goOn }}
    >
      {isAddingNote && (
        <DrawerAddCreditDebitNote
          entity_type={entity_info.entity_type}
          entity_id={entity_info.entity_id}
          mode="add"
          onCloseModal={() => setIsAddingNote(false)}
          onSave={() => {
            // The ticks go first, so the new list is not met by a choice made on the old one. The
            // reload is not awaited.
            settlement.untick();
            void list.reload();
          }}
        />
      )}
    </SettlementScreen>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-end', gap: 4, minHeight: 32, marginBottom: 4 },
});
