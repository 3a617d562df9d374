/*
 * Bundles the actions on one account for the screens that show it. The caller renders the returned
 * drawers and calls open or openTransfers; a choice then either navigates, moves on to the
 * transfer drawer, or asks before deleting. One step value controls both choice drawers, while the
 * deletion brings its own drawers and busy state.
 */
import { useState } from 'react';

import { deleteAccount } from '@/api/accounts';
import { AccountType } from '@/api/payments';
import { useAskedDeed } from '@/components/useAskedDeed';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { updateCashAndBankAccountForStatement, type PaymentAccount } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';

import { DrawerAccountAction } from './DrawerAccountAction';
import { DrawerSelectTransactionMode } from './DrawerSelectTransactionMode';

/**
 * Only these types have a form to edit. For another type the lookup gives undefined, which act
 * checks before it navigates.
 */
const forms: Partial<Record<number, RouteName>> = {
  [AccountType.bank]: MoreScreens.ScrAddBankAccount,
  [AccountType.wallet]: MoreScreens.ScrAddWalletAccount,
};

type Options = {
  /** The statement of the account is on the screen, and comes back after a transfer. */
  isOnStatement?: boolean;
  /** With what the back end said. */
  onDeleted: (message: string) => Promise<void> | void;
};

/** All that can be done with one account: `open` it, or `openTransfers` at once. `drawers` belong below the screen. */
export function useAccountActions(account: PaymentAccount, { isOnStatement, onDeleted }: Options) {
  // A single value instead of two flags, so the action and the transfer drawer cannot both be
  // open.
  const [step, setStep] = useState<'action' | 'transfer' | null>(null);
  const deletion = useAskedDeed();
  const close = () => setStep(null);
  const { business_payment_account_id, payment_account_type_id: type, as_read } = account;

  // Takes the option ids of DrawerAccountAction: 1 statement, 2 transaction, 3 balance, 4 edit, 5
  // delete.
  const act = (option_id: number) => {
    const form = forms[type ?? 0];
    // Without a form there is nothing to open, so this returns before any state changes.
    if (option_id === 4 && !form) return;
    // Choosing a transaction swaps one drawer for the other in a single update; every other choice
    // just closes the drawer.
    setStep(option_id === 2 ? 'transfer' : null);
    if (option_id === 1) {
      // The statement route gets no parameters, so the account is put into the store before the
      // screen opens.
      store.dispatch(updateCashAndBankAccountForStatement(account));
      openRoute(MoreScreens.ScrAccountStatement);
    }
    if (option_id === 3) openRoute(MoreScreens.ScrAccountAdjustment, { selected_account: account, mode: Mode.add });
    if (option_id === 4 && form) openRoute(form, { selected_account: account, mode: Mode.edit });
    if (option_id === 5) {
      deletion.ask({
        question: 'Are you sure you want to Delete Account',
        send: () => deleteAccount({ business_payment_account_id, as_read }),
        finish: ({ message }) => onDeleted(message),
      });
    }
  };
  const drawers = (
    <>
      <DrawerAccountAction
        isModalVisible={step === 'action'}
        onCloseModal={close}
        selectedAccount={account}
        disabledOptions={isOnStatement ? [1] : undefined}
        onSave={({ option_id }) => act(option_id)}
      />
      <DrawerSelectTransactionMode
        isModalVisible={step === 'transfer'}
        onCloseModal={close}
        closeButtonText={ovStrings.dismiss}
        selectedAccount={account}
        onSave={({ id: txnType }) => {
          // The drawer closes itself for no choice; without this it would still be open when the
          // user comes back from the form.
          close();
          const isCash = type === AccountType.cash;
          // A cash account is passed on only from its statement; elsewhere the form opens without
          // a selected account. A bank or wallet account is passed in both cases.
          openRoute(MoreScreens.ScrAddTransaction, {
            txnType,
            mode: Mode.add,
            selected_account: isCash && !isOnStatement ? undefined : account,
          });
        }}
      />
      {deletion.drawers}
    </>
  );
  return {
    open: () => setStep('action'),
    openTransfers: () => setStep('transfer'),
    isDeleting: deletion.isBusy,
    drawers,
  };
}
