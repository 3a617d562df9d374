/*
 * Looks up, saves and deletes the bank accounts and wallets of the business. A form for one is
 * filled from its stored detail, or in part from a search by IFSC code or UPI address, and goes
 * back whole through `saveAccount`. The summary serves the view of all accounts together.
 */
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

/** A bank account or wallet with all that its form holds. */
export type AccountDetail = PaymentAccount & {
  opening_balance?: Amount;
  /** "YYYY-MM-DD". */
  opening_balance_date?: string;
  bank_branch_ifsc_code?: string;
  bank_branch_id?: Identifier;
  bank_name?: string;
  bank_branch_name?: string;
  bank_image_url?: string;
  is_current_bank_account?: boolean;
  wallet_name?: string;
  wallet_image_url?: string;
};

export const getAccountDetail = (business_payment_account_id: Identifier | undefined) =>
  fetchAPI<{ account: AccountDetail }>(apiEndpoints.cash_and_bank_get_pay_acc_detail, { business_payment_account_id });

/**
 * The type id is taken out first and then added as optional, because an intersection alone cannot
 * loosen a required member.
 */
export type AccountToSave = Omit<AccountDetail, 'payment_account_type_id'> & {
  payment_account_type_id?: Identifier;
  overwrite_warning?: null;
};

export const saveAccount = (isNew: boolean, account: AccountToSave, sent?: RequestOptions) =>
  fetchAPI<{ business_payment_account_id?: Identifier }>(
    isNew ? apiEndpoints.cash_and_bank_add_payment_account : apiEndpoints.cash_and_bank_edit_payment_account,
    account,
    'node',
    sent,
  );

type BankBranchDetail = {
  /**
   * Named `bank_branch_id` in `AccountDetail`, so a found branch cannot simply be spread into an
   * account.
   */
  branch_id: Identifier;
  bank_name: string;
  bank_branch_name: string;
  bank_image_url?: string;
  payment_account_display_name?: string;
};

export const findBankBranch = (ifsc: string) =>
  fetchAPI<{ bank_detail: BankBranchDetail }>(apiEndpoints.search_bank_by_ifsc_code, { ifsc });

export const findWallet = (upi_address: string) =>
  fetchAPI<{ upi_app_name: string; upi_app_image_url: string }>(apiEndpoints.cash_and_bank_search_wallet_by_upi, {
    upi_address,
  });

type AccountsSummary = {
  /**
   * The total may be missing and needs a default before it is added up: undefined + 5 is NaN.
   */
  cash_in_hand: PaymentAccount & { total_balance?: number };
  open_cheques: { open_cheques_total_balance?: number };
  non_cash_accounts: PaymentAccount[];
};

export const getAccountsSummary = () => fetchAPI<AccountsSummary>(apiEndpoints.cash_and_bank_get_payment_accounts_summary);

export const deleteAccount = (account: Pick<PaymentAccount, 'business_payment_account_id' | 'as_read'>) =>
  fetchAPI(apiEndpoints.cash_and_bank_delete_pay_acc, account, 'node', { once: true });
