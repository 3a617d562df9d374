import { withAllMarks, type FilterGroup, type Filters, type SortEntry } from '@/core/filters';
import type { PageReply } from '@/core/hooks/usePagedList';
import type { ExpenseDetail, ExpenseLine, ExpenseModel } from '@/store/addExpense';
import type { PaymentDetails } from '@/store/billPayment';
import type { ExpenseCategoryModel, ExpensePartyModel } from '@/store/expenses';
import type { Amount, Identifier, Named } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type APIResponse, type RequestOptions } from './fetchAPI';

export type SavedExpenseReply = { expense_id: Identifier; as_read?: unknown };

/** An expense as it is saved. */
export type ExpenseRequest = Named<
  ExpenseDetail,
  'expense_id' | 'party_id' | 'expense_no' | 'expense_category_id' | 'invoice_no'
> &
  Named<
    PaymentDetails,
    'business_payment_account_id' | 'transaction_utr' | 'transaction_remarks' | 'transaction_records' | 'cheque'
  > & {
    products: ExpenseLine[];
    expense_with_gst: boolean;
    expense_amount: number;
    expense_round_off: number;
    /** "YYYY-MM-DD". */
    expense_date: string;
    /** "YYYY-MM-DD HH:mm:ss". */
    payment_date: string;
    as_read?: unknown;
  };

/** With `expense_id` it changes that expense. */
export const saveExpense = (expense: ExpenseRequest, sent?: RequestOptions) =>
  fetchAPI<SavedExpenseReply>(apiEndpoints.expense_sync_expense, expense, 'node', sent);

export const deleteExpense = (expense: { expense_id: Identifier; as_read: unknown }) =>
  fetchAPI(apiEndpoints.expense_sync_expense, { is_delete: true, ...expense }, 'node', { once: true });

type ExpenseDetails = Pick<ExpenseModel, 'expense_detail' | 'products' | 'payment' | 'transaction_records' | 'as_read'>;

export const getExpenseDetails = (expense_id: Identifier) =>
  fetchAPI<ExpenseDetails>(apiEndpoints.expense_get_expense_details, { expense_id }, 'node');

export type ExpenseCategory = ExpenseCategoryModel & { expense_category_id: Identifier; expense_category: string };

export const getExpenseCategories = (search_text?: string) =>
  fetchAPI<{ expense_categories: ExpenseCategory[] }>(apiEndpoints.expense_get_expense_categories, { search_text }, 'node');

type Search = { search_text: string; expense_with_gst: boolean };

/** As it was bought last. */
export type BoughtItem = ExpenseLine & { expense_item_name: string; latest_expense?: string };

export const searchExpenseItems = (search: Search) =>
  fetchAPI<{ expense_products: BoughtItem[] }>(apiEndpoints.expense_search_expenses, search, 'node');

export type ListedParty = ExpensePartyModel & { party_id: Identifier; latest_expense?: string };

export const searchExpenseParties = (search: Search) =>
  fetchAPI<{ expense_parties: ListedParty[] }>(apiEndpoints.expense_search_parties, search, 'node');

/** The whole record: what is left out is emptied. `is_auto_assigned`: the business has this party already. */
export const syncExpenseParty = (party: ExpensePartyModel, sent?: RequestOptions) =>
  fetchAPI<{ party: ExpensePartyModel; is_auto_assigned: boolean; message: string; as_read: unknown }>(
    apiEndpoints.expense_sync_expense_party,
    party,
    'node',
    sent,
  );

type ListQuery = { search_text: string; filters: FilterGroup[]; sort_filter: SortEntry | object };

const getPage = <Data extends object>(
  path: string,
  { filters, ...query }: ListQuery,
  page_no: number,
  of?: { party_id: Identifier } | { category_id: Identifier },
) => fetchAPI<Data>(path, { ...query, page_no, expense_filters: withAllMarks(filters), ...of }, 'node');

export async function getExpensesByParties(query: ListQuery, page_no: number): Promise<PageReply<ListedParty>> {
  const { data, ...reply } = await getPage<{ expense_parties: ListedParty[] }>(
    apiEndpoints.expense_get_expense_by_parties,
    query,
    page_no,
  );
  return { ...reply, rows: data.expense_parties };
}

export type ListedExpense = {
  expense_id?: Identifier;
  expense_no?: string;
  invoice_no?: string;
  expense_amount?: Amount;
  expense_date?: string;
  payment_mode?: string;
  expense_category_id?: Identifier;
  expense_category?: string;
  party_name?: string;
  party_gstin?: string;
};

export async function getExpensesOfParty(
  query: ListQuery,
  page_no: number,
  party_id: Identifier,
): Promise<PageReply<ListedExpense>> {
  const { data, ...reply } = await getPage<{ party_expenses: ListedExpense[] }>(
    apiEndpoints.expense_get_expense_party_details,
    query,
    page_no,
    { party_id },
  );
  return { ...reply, rows: data.party_expenses };
}

export async function getExpensesOfCategory(
  query: ListQuery,
  page_no: number,
  category_id: Identifier,
): Promise<PageReply<ListedExpense>> {
  const { data, ...reply } = await getPage<{ category_expenses: ListedExpense[] }>(
    apiEndpoints.expense_get_expense_category_details,
    query,
    page_no,
    { category_id },
  );
  return { ...reply, rows: data.category_expenses };
}

export type CategoryTotal = ExpenseCategory & { total_category_expense?: Amount };

export const getExpensesByCategories = (days: { from_date: string; to_date: string }) =>
  fetchAPI<{ expense_by_categories: CategoryTotal[] }>(apiEndpoints.expense_get_expense_by_categories, days, 'node');

export async function getExpenseFilters(of: { by_parties: boolean; for_party: boolean }): Promise<APIResponse<Filters>> {
  const { data, ...reply } = await fetchAPI<{ generic_filters: FilterGroup[]; sort_filters: SortEntry[] }>(
    apiEndpoints.expense_get_expense_filters,
    of,
  );
  return { ...reply, data: { groups: data.generic_filters, sorts: data.sort_filters } };
}
