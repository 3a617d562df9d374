import { getAccountTransaction, type AccountTransaction, type EntryIds } from '@/api/accountEntries';
import { getCheque, type ChequeRow } from '@/api/cheques';
import type { APIResponse } from '@/api/fetchAPI';
import { AccountType, getPaymentAccounts } from '@/api/payments';
import type { PaymentAccount } from '@/store/cashAndBank';

/** A cheque with the account through which it was cleared, or will be. */
export type Clearing = { cheque: ChequeRow; transaction?: AccountTransaction; account: PaymentAccount };

type Asked = { ids: EntryIds; isBearer: boolean };

/** All that belongs to a clearing, or the first failure among it. */
export async function loadClearing({ ids, isBearer }: Asked, details: ChequeRow): Promise<APIResponse<{ clearing: Clearing }>> {
  const nothing = { statusCode: 200, message: '', data: {} };
  const isCleared = Object.keys(ids).length > 0;
  const [entry, party, cash] = await Promise.all([
    isCleared ? getAccountTransaction(ids) : nothing,
    isCleared ? getCheque(details.cheque_id) : nothing,
    isBearer ? getPaymentAccounts({ payment_account_types: [{ payment_account_type_id: AccountType.cash }] }) : nothing,
  ]);
  const failed = [entry, cash].find(({ statusCode }) => statusCode !== 200);
  const { transaction } = entry.data as { transaction?: AccountTransaction };
  const [till] = (cash.data as { payment_accounts?: PaymentAccount[] }).payment_accounts ?? [];
  const { cheque_party_name } = (party.data as { cheque?: ChequeRow }).cheque ?? details;
  const clearing: Clearing = {
    cheque: { ...details, ...transaction, cheque_party_name } as ChequeRow,
    transaction,
    account: (isBearer ? till : transaction) ?? {},
  };
  return {
    statusCode: failed?.statusCode ?? 200,
    message: failed ? failed.message || 'Internal Error' : '',
    data: failed ? {} : { clearing },
  };
}
