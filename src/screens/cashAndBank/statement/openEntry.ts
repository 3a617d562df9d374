import type { StatementRow } from '@/api/accountEntries';
import { AccountType } from '@/api/payments';
import { viewExpense } from '@/core/expenses/openExpense';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { viewPayment } from '@/screens/payments';
import type { PaymentAccount } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';

import type { Direction } from '../directions';
import { EViewMode } from '../viewMode';

type Target = { route: RouteName; params: Record<string, unknown> };

const directions: Partial<Record<string, Direction>> = { 'Cash Deposited': 'cashToBank', 'Cash Withdrawal': 'bankToCash' };

const isPayment = ({ txn_type }: StatementRow) => txn_type === 'Payment In' || txn_type === 'Payment Out';

/** The screen that shows what an entry of a statement stands for. The first match decides; bills have ways of their own. */
function targetOf(details: StatementRow, selected_account: PaymentAccount): Target | undefined {
  const { txn_type = '' } = details;
  const params = { selected_account, mode: Mode.view, details };
  if (details.is_opening_balance_entry) {
    const type = selected_account.payment_account_type_id;
    if (type === AccountType.bank) return { route: MoreScreens.ScrAddBankAccount, params };
    return type === AccountType.wallet ? { route: MoreScreens.ScrAddWalletAccount, params } : undefined;
  }
  if (details.is_adjustment_entry) return { route: MoreScreens.ScrAccountAdjustment, params };
  if (details.cheque_id) {
    return { route: MoreScreens.ScrAddChequeTransaction, params: { ...params, mode: EViewMode.view } };
  }
  if (details.expense_id || isPayment(details)) return undefined;
  return {
    route: MoreScreens.ScrAddTransaction,
    params: { ...params, txnType: directions[txn_type] ?? 'accountToAccount' },
  };
}

export function openEntry(details: StatementRow, account: PaymentAccount) {
  const target = targetOf(details, account);
  if (target) openRoute(target.route, target.params);
  else if (details.is_opening_balance_entry) return;
  else if (details.expense_id) viewExpense(details);
  else viewPayment(details, MoreScreens.ScrAccountStatement);
}
