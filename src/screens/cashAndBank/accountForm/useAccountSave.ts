import { getAccountDetail, saveAccount, type AccountToSave } from '@/api/accounts';
import { accountLabel } from '@/core/accountLabel';
import { useDeed } from '@/core/deeds/useDeed';

/** Saves the account of a form, new or changed. A new one is added once, also where its answer is lost. */
export function useAccountSave() {
  const addOnce = useDeed({
    kind: 'account',
    lineOf: (account: AccountToSave) => `Account ${accountLabel(account)}`,
    // Its number was corrected.
    isSame: (sent, typed) => sent.payment_account_display_name === typed.payment_account_display_name,
    add: (account, sent) => saveAccount(true, account, sent),
    read: ({ business_payment_account_id }) => getAccountDetail(business_payment_account_id),
    change: ({ business_payment_account_id }, account) => saveAccount(false, { ...account, business_payment_account_id }),
  });
  return (account: AccountToSave) => (account.business_payment_account_id ? saveAccount(false, account) : addOnce(account));
}
