import { getAccountDetail, saveAccount, type AccountDetail } from '@/api/accounts';
import { useDeed } from '@/core/deeds/useDeed';
import type { OpenRecord } from '@/store/types';

type Account = OpenRecord & Pick<AccountDetail, 'business_payment_account_id' | 'payment_account_display_name'>;

/** Saves the account of a form, new or changed. A new one is added once, also where its answer is lost. */
export function useAccountSave() {
  const addOnce = useDeed({
    kind: 'account',
    lineOf: ({ payment_account_display_name }: Account) => `Account ${payment_account_display_name}`,
    add: (account, sent) => saveAccount(true, account, sent),
    read: ({ business_payment_account_id }) => getAccountDetail(business_payment_account_id),
    change: ({ business_payment_account_id }, account) => saveAccount(false, { ...account, business_payment_account_id }),
  });
  return (account: Account) => (account.business_payment_account_id ? saveAccount(false, account) : addOnce(account));
}
