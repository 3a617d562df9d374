/*
 * Records a single-account change of balance, or shows, edits and deletes a saved one.
 * `OpenedEntry` decides whether the form starts empty or with a loaded record. The form keeps the
 * type and the fields in one state value, from which the checks, the request and the balance
 * preview are all derived. `useEntryDeeds` runs saving and deletion, while the form supplies the
 * request and decides where to go afterwards.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';

import type { AccountTransaction } from '@/api/accountEntries';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateTimeField, MOMENT_FORMAT } from '@/components/DateTimeField';
import { HintBand } from '@/components/HintBand';
import { fieldRows } from '@/components/inputs/fieldRows';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { firstFailure } from '@/core/hooks/useForm';
import { useLeftForm } from '@/core/hooks/useLeftForm';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { INR } from '@/core/values';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { AdjustmentMode, Mode } from '@/store/modes';

import { AccountHead } from '../accounts/AccountHead';
import { adjustmentChecks, adjustmentRequest, adjustmentType, balanceBefore, balanceWith } from './adjustmentRules';
import { EntryScreen } from './EntryScreen';
import { AmountField, ReferenceField, Slips } from './fields';
import { OpenedEntry, type EntryParams } from './OpenedEntry';
import { useEntryDeeds } from './useEntryDeeds';
import { useEntrySave } from './useEntrySave';

const TITLE = 'Adjusting Account Balance ';

/** Money that an account gets or gives without a second one: charges, interest, a miscounted till. */
export function ScrAccountAdjustment() {
  const params = useParams<'ScrAccountAdjustment'>();
  const isInFront = useScreenFocus();
  // The guard is needed because the effect also runs when the screen loses focus. Each return to
  // the front counts as a new landing.
  useEffect(() => {
    if (isInFront) void trackMarketingEvent(MarketingEvent.CashAndBank_AdjustBalance_Landed);
  }, [isInFront]);
  return <OpenedEntry title={TITLE} params={params} form={AdjustmentForm} />;
}

/**
 * Type and fields are kept together because `useLeftForm` holds one value; kept apart, a form
 * could come back with its text but without its type.
 */
type Adjustment = { type: AdjustmentMode; form: AccountTransaction };

/**
 * The empty default lets the reads of the account's id and balance below give undefined instead of
 * throwing when the route brings no account.
 */
function AdjustmentForm({ selected_account = {}, details, entry }: EntryParams & { entry?: AccountTransaction }) {
  // A loaded entry opens for reading, and the Edit button leads on to edit mode. Without an entry
  // the form is in add mode, which also changes the balance labels.
  const [mode, setMode] = useState<Mode>(entry ? Mode.view : Mode.add);
  // The id is part of the name, so forms for two accounts have different names: id 12 gives
  // 'adjustment 12'. A saved entry gets no name.
  const name = entry ? undefined : `adjustment ${selected_account.business_payment_account_id}`;
  // A saved entry replaces the blank form as a whole and is not merged with it, so its own fields
  // can be missing; the slips are therefore read with a fallback to an empty list.
  const [{ type, form }, setAdjustment, keepWhile] = useLeftForm<Adjustment>(name, () => ({
    type: adjustmentType(details, entry),
    form: entry ?? {
      transaction_amount: '',
      transaction_date: dayjs().format(MOMENT_FORMAT),
      transaction_utr: '',
      transaction_remarks: '',
      is_adjustment_entry: true,
      transaction_records: [],
    },
  }));
  // Takes a function of the old form, as `change` and the slips do, and leaves the chosen type
  // untouched.
  const setForm = (next: (old: AccountTransaction) => AccountTransaction) =>
    setAdjustment((old) => ({ ...old, form: next(old.form) }));
  const deeds = useEntryDeeds(details, {
    entry,
    question: 'Are you sure you want to delete this adjustment',
    done: 'Adjustment Deleted Successfully',
    pause: 0,
  });
  const stay = useStay();
  const isAdded = type === AdjustmentMode.addMoney;
  // An adjustment has just one real side. Added money arrives, so the account is `to`; reduced
  // money leaves, so it is `from`. The other side stays an empty object.
  const saveEntry = useEntrySave('Adjustment', { from: isAdded ? {} : selected_account, to: isAdded ? selected_account : {} });
  const change = (changes: Partial<AccountTransaction>) => setForm((old) => ({ ...old, ...changes }));

  const isViewed = mode === Mode.view;
  // This takes the type and amount of the saved entry, not those being edited, so the starting
  // balance stays put while the user types or switches the type. For a new adjustment there is no
  // entry to take into account.
  const previous = balanceBefore(
    selected_account,
    entry && { type: adjustmentType(details, entry), amount: entry.transaction_amount },
  );

  const save = () => {
    // Only the first problem is shown, and the return before the request means that an incomplete
    // form is never sent.
    const problem = firstFailure(form, adjustmentChecks);
    if (problem) return showFailure(problem);
    // Built once, before the deed starts, so `send` uses the values from the moment Save was
    // pressed. `details` goes along because a saved entry is opened from that row.
    const request = adjustmentRequest(form, type, selected_account.business_payment_account_id, details);
    deeds.save({
      send: () => keepWhile(saveEntry(request)),
      finish: async () => {
        void trackMarketingEvent(MarketingEvent.CashAndBank_AdjustBalance_Added);
        // A truthy result opens the cash and bank screen and forgets this form. With false the
        // form is only forgotten, and with undefined the navigation stays as it is.
        const isHere = await stay(400, 'Adjustment Added Successfully');
        if (isHere) openRoute(MoreScreens.ScrCashAndBank);
        if (isHere !== undefined) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAccountAdjustment]);
      },
    });
  };

  // Called as a plain function and not used as a component. A component declared in here would be
  // a new type on each render, and React would mount the checkboxes again each time. Pressing one
  // sets only the type, so the typed fields survive the switch.
  const typeChoice = (label: string, choice: AdjustmentMode) => (
    <View style={fieldRows.half}>
      <MoleculeCheckboxGroup
        isRadio
        inpLabel={label}
        isDisabled={isViewed}
        isChecked={type === choice}
        onPress={() => setAdjustment((old) => ({ ...old, type: choice }))}
      />
    </View>
  );
  // `previous` feeds both the head and the preview. The preview adds the chosen type and the typed
  // amount to it, so it follows each change, while the head keeps the starting balance. In view
  // mode `EntryScreen` shows Delete and Edit in place of the preview.
  return (
    <EntryScreen
      title={TITLE}
      isViewed={isViewed}
      {...deeds.sending}
      onSave={save}
      onEdit={() => setMode(Mode.edit)}
      remove={deeds.remove}
      preview={{
        caption: mode === Mode.add ? 'New Account Balance' : 'Current Acc Balance',
        balance: balanceWith(previous, type, form.transaction_amount),
      }}
    >
      <AccountHead
        account={selected_account}
        balanceLabel={mode === Mode.add ? 'Current Bal:  ' : 'Previous Bal:  '}
        balance={previous ? (INR(previous) ?? '-') : '-'}
        isBelowZero={Number(selected_account.account_balance) < 0}
      />
      <HintBand text="Please fill the information below to Add" />
      <View style={styles.fields}>
        <AtomText text="Adjustment Type" fontProperty={LABEL_FONT} marginBottom={12} />
        <View role="radiogroup" aria-label="Adjustment Type" style={[fieldRows.row, styles.types]}>
          {typeChoice('Add Money', AdjustmentMode.addMoney)}
          {typeChoice('Reduce Money', AdjustmentMode.reduceMoney)}
        </View>
        <DateTimeField
          title="Adjustment date"
          isRequired
          isDisabled={isViewed}
          value={form.transaction_date}
          onChange={(transaction_date) => change({ transaction_date })}
        />
        <AmountField
          title="Adjustment Amount"
          placeholder="Enter Amount to be Adjusted"
          side={type === AdjustmentMode.addMoney ? 'credit' : 'debit'}
          isDisabled={isViewed}
          value={form.transaction_amount}
          onChange={(transaction_amount) => change({ transaction_amount })}
        />
        <AtomTextGroupInput
          componentTitle="Adjustment Name"
          inpPlaceholder="Bank Charges, Interest Credited, etc."
          isRequired
          inpKeyboardType="default"
          isCapitalizedInput
          isDisabled={isViewed}
          inpValue={form.transaction_remarks}
          onChangeText={(transaction_remarks) => change({ transaction_remarks })}
        />
        <ReferenceField form={form} isDisabled={isViewed} onChange={change} />
        <Slips
          heading="Adjustment Txn Slip"
          buttonTitle="Upload Adjustment Slip"
          mode={mode}
          records={form.transaction_records}
          onChange={(changeRecords) =>
            setForm((old) => ({ ...old, transaction_records: changeRecords(old.transaction_records ?? []) }))
          }
        />
      </View>
      {deeds.drawers}
    </EntryScreen>
  );
}

const styles = StyleSheet.create({ fields: { padding: 16 }, types: { marginBottom: 24 } });
