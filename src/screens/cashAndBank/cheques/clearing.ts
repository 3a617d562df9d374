import { getAccountTransaction, type AccountTransaction } from '@/api/accountEntries';
import { getCheque, type ChequeRow } from '@/api/cheques';
import type { APIResponse } from '@/api/fetchAPI';
import { AccountType, getPaymentAccounts } from '@/api/payments';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Identifier } from '@/store/types';

import { entryIds } from '../entries/transferRules';

/** A cheque with the account through which it was cleared, or will be. */
export type Clearing = { cheque: ChequeRow; transaction?: AccountTransaction; account: PaymentAccount };

/** The entry of a cheque that was cleared. */
export const clearingIds = (cheque: Partial<ChequeRow>) => {
  const ids = entryIds({ ...cheque, transfer_transaction_id: undefined });
  return Object.keys(ids).length > 0 ? ids : undefined;
};

/** All that belongs to a clearing, or the first failure among it. */
export async function loadClearing(cheque_id: Identifier, isBearer: boolean): Promise<APIResponse<{ clearing: Clearing }>> {
  const nothing = { statusCode: 200, message: '', data: {} };
  const party = await getCheque(cheque_id);
  const { cheque } = party.data;
  const ids = cheque && clearingIds(cheque);
  const [entry, cash] = await Promise.all([
    ids ? getAccountTransaction(ids) : nothing,
    isBearer ? getPaymentAccounts({ payment_account_types: [{ payment_account_type_id: AccountType.cash }] }) : nothing,
  ]);
  const failed = [party, entry, cash].find(({ statusCode }) => statusCode !== 200);
  if (failed || !cheque) return { statusCode: 500, message: failed?.message || 'Internal Error', data: {} };
  const { transaction } = entry.data as { transaction?: AccountTransaction };
  const [till] = (cash.data as { payment_accounts?: PaymentAccount[] }).payment_accounts ?? [];
  return { ...nothing, data: { clearing: { cheque, transaction, account: transaction ?? till ?? {} } } };
}
