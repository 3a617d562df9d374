/*
 * Shows one cheque with its clearing, and lets the user clear it, change the clearing, delete an
 * open cheque or revert a cleared one. The outer screen decides whether a record must be loaded
 * first; the form below it then holds the view mode, the chosen account and the typed fields.
 * Saving goes through `send`, and removal through `ask`, which also gets a question. Both deeds
 * have a `finish` that waits for `stay` before it navigates, so the order there is message first,
 * then the change of screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import BadgeCheck from 'lucide-react-native/icons/badge-check';

import { type AccountTransaction } from '@/api/accountEntries';
import { clearCheque, type ChequeRow } from '@/api/cheques';
import { AccountType } from '@/api/payments';
import { AtomText } from '@/components/AtomText';
import { DateTimeField, MOMENT_FORMAT } from '@/components/DateTimeField';
import { HintBand } from '@/components/HintBand';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useAskedDeed } from '@/components/useAskedDeed';
import { useLeftForm } from '@/core/hooks/useLeftForm';
import { useOpenAgain } from '@/core/hooks/useOpenAgain';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR } from '@/core/values';
import { forgetScreens, goBack, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { Mode } from '@/store/modes';

import { DrawerSelectBank } from '../entries/DrawerSelectBank';
import { EntryScreen } from '../entries/EntryScreen';
import { AccountField, AmountField, ReferenceField, RemarksField, Slips } from '../entries/fields';
import { balanceAfter } from '../entries/transferRules';
import { EViewMode } from '../viewMode';
import { ChequeInOutIcon } from './ChequeInOutIcon';
import { clearingIds, loadClearing, type Clearing } from './clearing';
import { removalOf } from './removal';

type Params = ParamsByRoute['ScrAddChequeTransaction'];

const titleOf = ({ is_credit_cheque }: ChequeRow) => (is_credit_cheque ? 'Deposit Cheque' : 'Withdraw Cheque');

/** Puts the money of a cheque into an account or takes it out, and shows, changes and undoes that. */
export function ScrAddChequeTransaction() {
  // `opening` serves as the key of both branches, so a new value mounts the form again and its
  // state starts from the new params instead of the old input.
  const params = useParams<'ScrAddChequeTransaction'>();
  const opening = useOpening(params);
  // The shortcut needs an explicit edit mode. A route without a mode goes through the loader,
  // although the form then still opens for editing. A bearer cheque is loaded as well, because its
  // cash account has to be fetched.
  const { details, is_bearer_cheque: isBearer = false } = params;
  // An open cheque has no clearing to read.
  if (params.mode === EViewMode.edit && !clearingIds(details) && !isBearer) {
    // The empty account leaves `accountId` undefined, so `save` refuses until the user has picked
    // a bank account.
    return <ClearingForm key={opening} {...params} cheque={details} account={{}} />;
  }
  // The form is built only from a loaded clearing, because its state takes the account and the
  // transaction as starting values. The loaded values are spread after the params and win over
  // params of the same name.
  return (
    <LoadedForm
      key={opening}
      helpSection={false}
      title={titleOf(details)}
      id={details.cheque_id}
      load={() => loadClearing(details, isBearer)}
      recordOf={({ clearing }) => clearing}
    >
      {(clearing) => <ClearingForm {...params} {...clearing} />}
    </LoadedForm>
  );
}

/**
 * The `account` prop is renamed since it only seeds the state; after that the account picked in
 * the drawer counts, and a later change of the prop would not show.
 */
function ClearingForm({ cheque, transaction, account: firstAccount, ...params }: Params & Clearing) {
  const [mode, setMode] = useState(params.mode ?? EViewMode.edit);
  const [account, setAccount] = useState(firstAccount);
  // `transaction` is spread last, so the saved date, reference, remarks and slips replace the
  // defaults. Without one, the form starts with the current time, the remarks of the cheque and no
  // slips.
  const [form, setForm] = useLeftForm<AccountTransaction>(undefined, () => ({
    transaction_date: dayjs().format(MOMENT_FORMAT),
    transaction_utr: '',
    transaction_remarks: cheque.transaction_remarks ?? '',
    transaction_records: [],
    ...transaction,
  }));
  const [isChoosing, setIsChoosing] = useState(false);
  const { send, ask, drawers, ...sending } = useAskedDeed();
  const openForm = useOpenAgain();
  // Both deeds pass this on, so a form opened again through it starts in view mode and not as an
  // editable one.
  const openAgain = () => openForm({ mode: EViewMode.view });
  const stay = useStay();
  // Merges into the latest state and not into the `form` of this render, so two changes in quick
  // succession do not undo each other.
  const change = (changes: Partial<AccountTransaction>) => setForm((old) => ({ ...old, ...changes }));

  // The amount comes from the cheque and not from the form: it is displayed without a change
  // handler and is not part of the clearing request.
  const { is_credit_cheque: isReceived, is_cheque_open: isOpen, transaction_amount: amount } = cheque;
  const isViewed = mode === EViewMode.view;
  // The balance preview needs both this id and an amount; if either is missing, `EntryScreen` gets
  // no balance and prints '-'.
  const accountId = account.business_payment_account_id;

  const save = () => {
    // The checks run in this order and stop at the first failure, so only one message appears and
    // nothing is sent.
    if (!accountId) return showFailure('Please Select Account');
    if (!form.transaction_date) return showFailure('Please Select Transaction Date');
    // The fields are optional in the form, so missing text becomes '' and missing slips become an
    // empty list. The cheque id and `as_read` come from the cheque itself, as the user cannot edit
    // them.
    const clearing = {
      business_payment_account_id: accountId,
      cheque_id: cheque.cheque_id,
      transaction_date: form.transaction_date,
      transaction_utr: form.transaction_utr ?? '',
      transaction_remarks: form.transaction_remarks ?? '',
      transaction_records: form.transaction_records ?? [],
      as_read: cheque.as_read,
    };
    send({
      send: () => clearCheque(clearing),
      openAgain,
      finish: async () => {
        // Three results are told apart. A truthy one opens the Cleared tab and drops this screen
        // from the stack, false only drops the screen, and undefined leaves the navigation alone.
        const isHere = await stay(200, 'Cheque Cleared Successfully');
        if (isHere) openRoute(MoreScreens.ScrCashAndBankCheque, { screen: 'Cleared' });
        // Taking the form out of the stack keeps the user from going back to it and clearing the
        // same cheque twice.
        if (isHere !== undefined) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAddChequeTransaction]);
      },
    });
  };
  const askToRemove = () => {
    // `done` is held back for the message after the removal; the question and the rest go to
    // `ask`. The choice between delete and revert was made in `removalOf` by `is_cheque_open`, the
    // same flag that names the button.
    const { done, ...removal } = removalOf(cheque);
    ask({
      ...removal,
      // For an external cheque this returns a failure in the shape of a server answer, so neither
      // the delete nor the revert request goes out. Because the function is async, both cases give
      // `ask` a promise.
      send: async () =>
        cheque.is_external_cheque
          ? { statusCode: 500, message: 'Cannot Open Source of an External Cheque', data: {} }
          : removal.send(),
      openAgain,
      finish: async () => {
        // Goes back only on a truthy result, so a user who has already left is not moved off
        // another screen.
        if (await stay(400, done)) goBack();
      },
    });
  };

  const [deposit, slip] = isReceived ? ['Deposit', 'Upload Deposit Slip'] : ['Withdrawal', 'Upload Withdrawal Slip'];
  return (
    <EntryScreen
      title={titleOf(cheque)}
      isViewed={isViewed}
      {...sending}
      onSave={save}
      onEdit={() => setMode(EViewMode.edit)}
      remove={{ title: isOpen ? 'Delete' : 'Revert', onPress: askToRemove }}
      preview={{
        caption: 'New Account Balance',
        balance:
          accountId && amount
            ? balanceAfter(isReceived ? 1 : -1, account, amount, {
                accountId: transaction?.business_payment_account_id,
                amount: transaction?.transaction_amount,
              })
            : undefined,
      }}
    >
      <ChequeHead cheque={cheque} day={isOpen ? cheque.cheque_date : (transaction ?? cheque).transaction_date} />
      <HintBand text="Fill in the details below to add" />
      <View style={styles.fields}>
        <AmountField
          title={isReceived ? 'Deposited Amount' : 'Withdrawal Amount'}
          side={isReceived ? 'credit' : 'debit'}
          value={INR(amount)}
        />
        <DateTimeField
          title={`Date of ${deposit}`}
          isRequired
          isDisabled={isViewed}
          value={form.transaction_date}
          onChange={(transaction_date) => change({ transaction_date })}
        />
        <AccountField
          title={isReceived ? 'Deposit Cheque To' : 'Withdraw Cheque From'}
          placeholder="Select Bank Account"
          account={account}
          isDisabled={isViewed || Boolean(params.is_bearer_cheque)}
          onPress={() => setIsChoosing(true)}
        />
        <ReferenceField form={form} isDisabled={isViewed} onChange={change} />
        <RemarksField form={form} isDisabled={isViewed} onChange={change} />
        <Slips
          heading={isReceived ? 'Bank Cheque Deposit Slip' : 'Bank Cheque Withdraw Slip '}
          buttonTitle={slip}
          mode={isViewed ? Mode.view : Mode.edit}
          isKept
          records={form.transaction_records}
          onChange={(changeRecords) =>
            setForm((old) => ({ ...old, transaction_records: changeRecords(old.transaction_records ?? []) }))
          }
        />
      </View>
      {isChoosing && (
        <DrawerSelectBank
          isModalVisible
          onCloseModal={() => setIsChoosing(false)}
          payment_account_type_ids={[AccountType.bank]}
          onSelect={(chosen) => {
            // The drawer is mounted only while this flag is true, so clearing it removes the
            // drawer.
            setIsChoosing(false);
            // Replaces the whole account, so the id to be saved, the account field and the balance
            // preview change together.
            setAccount(chosen);
          }}
        />
      )}
      {drawers}
    </EntryScreen>
  );
}

/**
 * `day` comes from the caller: the date on the cheque while it is open, otherwise the date of its
 * clearing. A date that yields no moment prints as '-', and so does a party name that is missing
 * or empty.
 */
const ChequeHead = ({ cheque, day }: { cheque: ChequeRow; day?: string | null }) => (
  <View style={styles.head}>
    <ChequeInOutIcon is_credit={cheque.is_credit_cheque} />
    <View style={styles.texts}>
      <View style={styles.line}>
        <AtomText text={`Cheque No. ${cheque.cheque_no ?? ''}`} ellipsis customStyles={styles.number} theme="headline_3" />
        <BadgeCheck size={16} color={themeColors.green} />
      </View>
      <AtomText text={`Dated: ${customMoment(day)?.format('DD-MMM-YYYY') ?? '-'}`} theme="headline_5" />
      <AtomText text={`Party: ${cheque.cheque_party_name || '-'}`} ellipsis theme="headline_5" />
    </View>
  </View>
);

/**
 * `flexShrink` on the number lets a long one shorten with an ellipsis; without it the text would
 * push the badge out of the row.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, paddingVertical: 12 },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  number: { flexShrink: 1, fontFamily: themeFontFamily.semi_bold },
  fields: { padding: 16 },
});
