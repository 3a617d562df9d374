import { getAccountTransaction, type AccountTransaction } from '@/api/accountEntries';
import { getCheque, type ChequeRow } from '@/api/cheques';
import type { APIResponse } from '@/api/fetchAPI';
import { AccountType, getPaymentAccounts } from '@/api/payments';
import type { PaymentAccount } from '@/store/cashAndBank';

import { entryIds } from '../entries/transferRules';

/** A cheque with the account through which it was cleared, or will be. */
export type Clearing = { cheque: ChequeRow; transaction?: AccountTransaction; account: PaymentAccount };

/** The entry of a cheque that was cleared. */
export const clearingIds = (cheque: Partial<ChequeRow>) => {
  const ids = entryIds({ ...cheque, transfer_transaction_id: undefined });
  return Object.keys(ids).length > 0 ? ids : undefined;
};

/** All that belongs to the clearing of a cheque in a list, or the first failure among it. */
export async function loadClearing(listed: ChequeRow, isBearer: boolean): Promise<APIResponse<{ clearing: Clearing }>> {
  const nothing = { statusCode: 200, message: '', data: {} };
  const party = await getCheque(listed.cheque_id);
  // It can bring the name of the party alone.
  const { cheque } = party.data;
  const ids = clearingIds({ ...listed, ...cheque });
  const [entry, cash] = await Promise.all([
    ids ? getAccountTransaction(ids) : nothing,
    isBearer ? getPaymentAccounts({ payment_account_types: [{ payment_account_type_id: AccountType.cash }] }) : nothing,
  ]);
  const failed = [party, entry, cash].find(({ statusCode }) => statusCode !== 200);
  if (failed) return { statusCode: 500, message: failed.message || 'Internal Error', data: {} };
  const { transaction } = entry.data as { transaction?: AccountTransaction };
  const [till] = (cash.data as { payment_accounts?: PaymentAccount[] }).payment_accounts ?? [];
  const whole = { ...listed, ...transaction, ...cheque } as ChequeRow;
  return { ...nothing, data: { clearing: { cheque: whole, transaction, account: transaction ?? till ?? {} } } };
}
