import type { PaymentAccount } from '@/store/cashAndBank';
import type { Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export const AccountType = { cheque: 0, cash: 1, bank: 2, wallet: 3, cardTerminal: 4 } as const;

/** Whose accounts are asked for: those for a bill or a party, those of some types, or those that a text finds. */
export type PaymentAccountsQuery =
  | { is_initial_payment: boolean; is_customer: boolean }
  | { payment_account_types: { payment_account_type_id: number }[]; exclude_payment_account_id?: Identifier }
  | { search_text: string };

export const getPaymentAccounts = (query: PaymentAccountsQuery) =>
  fetchAPI<{ payment_accounts: PaymentAccount[] }>(apiEndpoints.cash_and_bank_get_payment_accounts, query, 'node');

/** Records a payment; `credit_transaction_id` names what a card terminal has to collect. */
export const addPayment = (request: { customer_id: Identifier; payment: OpenRecord; payment_transactions: OpenRecord[] }) =>
  fetchAPI<{ credit_transaction_id: Identifier }>(apiEndpoints.payment_add_payment, request, 'node');
