import { saveAccount } from '@/api/accounts';
import { useAddOnce } from '@/core/hooks/useAddOnce';
import type { Identifier } from '@/store/types';

type Account = Record<string, unknown> & { business_payment_account_id?: Identifier };

/** Saves the account of a form, new or changed. A new one is added once, also where its answer is lost. */
export function useAccountSave() {
  const save = (account: Account) => saveAccount(!account.business_payment_account_id, account);
  const addOnce = useAddOnce(save, ({ business_payment_account_id }) => ({ business_payment_account_id }));
  return (account: Account) => (account.business_payment_account_id ? save(account) : addOnce(account));
}
