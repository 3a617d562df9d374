/*
 * Records money moving between two of the business's own accounts, or shows, edits and deletes
 * such a movement. One `Transfer` value holds the direction, both accounts and the fields, and the
 * titles, checks, request and preview are all read from it. The account drawer writes back into
 * the side it was opened for. After a save, the next screen depends on whether the user is still
 * here and on whether the form is still as it was sent.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import ArrowRight from 'lucide-react-native/icons/arrow-right';

import type { AccountTransaction } from '@/api/accountEntries';
import { AccountType } from '@/api/payments';
import { AtomText } from '@/components/AtomText';
import { DateTimeField, MOMENT_FORMAT } from '@/components/DateTimeField';
import { firstFailure } from '@/core/hooks/useForm';
import { useLeftForm } from '@/core/hooks/useLeftForm';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { store, useAppSelector } from '@/store';
import { updateCashAndBankAccountForStatement } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';

import { add_transaction_page_info, type Direction } from '../directions';
import { DrawerSelectBank } from './DrawerSelectBank';
import { EntryScreen } from './EntryScreen';
import { AccountField, AmountField, ReferenceField, RemarksField, Slips } from './fields';
import { OpenedEntry } from './OpenedEntry';
import { balanceAfter, chosenAccount, startTransfer, transferChecks, transferRequest, type Transfer } from './transferRules';
import { useEntryDeeds } from './useEntryDeeds';
import { useEntrySave } from './useEntrySave';

type Params = ParamsByRoute['ScrAddTransaction'];

/** Money that moves between the till, the banks and the wallets: a new movement, or a saved one. */
export function ScrAddTransaction() {
  const params = useParams<'ScrAddTransaction'>();
  // This title comes from the route, as no transfer exists before the record is loaded. The form
  // then takes its own title from the direction in its state.
  return <OpenedEntry title={add_transaction_page_info(params.txnType).header} params={params} form={TransferForm} />;
}

/**
 * Typed as a `Record` over all directions, so the compiler rejects a direction that has no slip
 * texts.
 */
const slips: Record<Direction, { heading: string; buttonTitle: string }> = {
  cashToBank: { heading: 'Bank Cash Deposit Slip', buttonTitle: 'Upload Deposit Slip' },
  bankToCash: { heading: 'Bank Cash Withdrawal Slip', buttonTitle: 'Upload Withdrawal Slip' },
  accountToAccount: { heading: 'Account to Account Transfer Slip', buttonTitle: 'Upload Transfer Slip' },
};
const { bank, wallet } = AccountType;

function TransferForm({ txnType, selected_account, details, entry }: Params & { entry?: AccountTransaction }) {
  // The id of the cash account is handed to both `startTransfer` and `transferRequest`, because
  // the user never picks the cash side in the drawer.
  const cashId = useAppSelector((state) => state.cashAndBank.business_cash_payment_id);
  const [mode, setMode] = useState<Mode>(entry ? Mode.view : Mode.add);
  // Direction and account are both in the name, so a deposit and a withdrawal for the same account
  // do not share one. Id 12 gives 'transfer cashToBank 12'; with no account the name ends in
  // 'undefined', the same for each such opening.
  const name = entry ? undefined : `transfer ${txnType} ${selected_account?.business_payment_account_id}`;
  const [transfer, setTransfer, keepWhile] = useLeftForm<Transfer>(name, () =>
    startTransfer({ txnType, selected_account, entry, cashId, now: dayjs().format(MOMENT_FORMAT) }),
  );
  // Says which side is being picked and also whether the drawer is open; null closes it. In an
  // account transfer the drawer leaves out the opposite account, so picking 'from' excludes the
  // present `to`.
  const [choosing, setChoosing] = useState<'from' | 'to' | null>(null);
  const deeds = useEntryDeeds(details, {
    entry,
    question: 'Are you sure you want to delete this record',
    done: 'Transaction Deleted Successfully',
    pause: 200,
  });
  const stay = useStay();

  // From here on the direction in the state counts and not `txnType`, so a saved entry is worded
  // by what `startTransfer` made of it.
  const { direction, from, to, form } = transfer;
  const info = add_transaction_page_info(direction);
  const saveEntry = useEntrySave(info.deed, transfer);
  const isViewed = mode === Mode.view;
  const isTransfer = direction === 'accountToAccount';
  // The form is nested, so both levels are copied; spreading the changes into the transfer itself
  // would leave the fields as they were.
  const change = (changes: Partial<AccountTransaction>) => setTransfer((old) => ({ ...old, form: { ...old.form, ...changes } }));

  const save = () => {
    // The checks get the whole transfer and not just the form, since the accounts sit beside the
    // form.
    const problem = firstFailure(transfer, transferChecks);
    if (problem) return showFailure(problem);
    deeds.save({
      send: () => keepWhile(saveEntry(transferRequest(transfer, cashId))),
      finish: async ({ asSent }) => {
        void trackMarketingEvent(MarketingEvent.CashAndBank_AddTransaction_Added);
        // Undefined leaves the navigation untouched. False only removes this form from the stack,
        // and a truthy result first opens the next screen.
        const isHere = await stay(300, 'Transaction saved successfully');
        // It can be in another account than was typed now.
        if (isHere && asSent) openRoute(MoreScreens.ScrCashAndBank);
        else if (isHere) {
          // The account the user came from is preferred, but only if it has an id, as the object
          // may be there without one. Otherwise the account comes from the transfer.
          const account = selected_account?.business_payment_account_id ? selected_account : chosenAccount(transfer);
          // Must come before the route opens: the statement gets no params, so the account reaches
          // it through the store.
          store.dispatch(updateCashAndBankAccountForStatement(account));
          openRoute(MoreScreens.ScrAccountStatement);
        }
        // Nobody shall come back to it and save it again.
        if (isHere !== undefined) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAddTransaction]);
      },
    });
  };

  // The sign is seen from the bank account: a deposit raises its balance and a withdrawal lowers
  // it. An account transfer also gets -1, but there neither the preview nor the amount's side uses
  // it.
  const sign = direction === 'cashToBank' ? 1 : -1;
  // Describes what was saved before, on the side that the preview is about. A saved deposit of 500
  // into account 12 gives account 12 and amount 500, which `balanceAfter` receives beside the
  // typed amount. A new entry gives undefined.
  const saved = entry && {
    accountId: sign === 1 ? entry.transaction_credit_account_id : entry.transaction_debit_account_id,
    amount: entry.transaction_amount,
  };
  // Pressing the field stores its side in `choosing`, which opens the drawer for that side. A
  // transfer shows two of these fields, the other directions one.
  const accountField = (side: 'from' | 'to', title: string) => (
    <AccountField
      title={title}
      placeholder={isTransfer ? 'Select Payment Account' : 'Select Bank Account'}
      account={transfer[side]}
      isDisabled={isViewed}
      onPress={() => setChoosing(side)}
    />
  );

  // A transfer passes no preview, as two balances change and the bar has room for one.
  // `EntryScreen` then has no bar of its own to show and leaves saving to its bottom button.
  return (
    <EntryScreen
      title={info.header}
      isViewed={isViewed}
      {...deeds.sending}
      onSave={save}
      onEdit={() => setMode(Mode.edit)}
      remove={deeds.remove}
      preview={
        isTransfer
          ? undefined
          : {
              caption: 'New Account Balance',
              balance: balanceAfter(sign, chosenAccount(transfer), form.transaction_amount, saved),
            }
      }
    >
      <View style={styles.way}>
        <Place icon={info.primaryIcon} title={info.primaryIconTitle} />
        <ArrowRight size={24} color={themeColors.primary} style={styles.arrow} />
        <Place icon={info.secondaryIcon} title={info.secondaryIconTitle} />
      </View>
      <View style={styles.fields}>
        <DateTimeField
          title={info.dateTitle}
          isRequired
          isDisabled={isViewed}
          format="DD MMM YYYY hh:mm A"
          value={form.transaction_date}
          onChange={(transaction_date) => change({ transaction_date })}
        />
        {accountField(direction === 'cashToBank' ? 'to' : 'from', info.dropdownTitle)}
        {isTransfer && accountField('to', 'Transferred TO Account')}
        <AmountField
          title={info.amountTitle}
          placeholder="Enter the Amount Here"
          side={isTransfer ? undefined : sign === 1 ? 'credit' : 'debit'}
          isDisabled={isViewed}
          value={form.transaction_amount}
          onChange={(transaction_amount) => change({ transaction_amount })}
        />
        <ReferenceField form={form} isDisabled={isViewed} onChange={change} />
        <RemarksField form={form} isDisabled={isViewed} onChange={change} />
        <Slips
          {...slips[direction]}
          mode={mode}
          records={form.transaction_records}
          onChange={(changeRecords) =>
            setTransfer((old) => ({
              ...old,
              form: { ...old.form, transaction_records: changeRecords(old.form.transaction_records ?? []) },
            }))
          }
        />
      </View>
      {choosing && (
        <DrawerSelectBank
          isModalVisible
          onCloseModal={() => setChoosing(null)}
          payment_account_type_ids={isTransfer ? [bank, wallet] : [bank]}
          exclude_account_id={isTransfer ? (choosing === 'from' ? to : from).business_payment_account_id : undefined}
          onSelect={(account) => {
            // Closing first does no harm to the next line: `choosing` there is the value of this
            // render and still names the side after the state is set to null.
            setChoosing(null);
            // The computed key replaces one side only: with 'from' chosen, `to` and the form stay
            // as they were.
            setTransfer((old) => ({ ...old, [choosing]: account }));
          }}
        />
      )}
      {deeds.drawers}
    </EntryScreen>
  );
}

/**
 * Draws one end of the movement; the icon arrives as a ready element from the page info.
 */
const Place = ({ icon, title }: { icon: React.ReactNode; title: string }) => (
  <View style={styles.place}>
    {icon}
    <AtomText text={title} theme="headline_5" />
  </View>
);

/**
 * The arrow's margin centres it on the pictures and not on pictures and labels together: 20 plus
 * half of its 24 is 32, which is half of a 64 picture.
 */
const styles = StyleSheet.create({
  way: { flexDirection: 'row', justifyContent: 'center', gap: 24, paddingTop: 16 },
  place: { alignItems: 'center', gap: 4 },
  arrow: { marginTop: 20 },
  fields: { padding: 16 },
});
