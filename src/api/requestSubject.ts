import { apiEndpoints } from './apiEndpoints';
import type { APIRequest } from './fetchAPI';

/** Paths that add a record, or change the one that the request names by this member. */
const recordIds: Record<string, string> = {
  [apiEndpoints.customer_sync_customer]: 'customer_id',
  [apiEndpoints.customer_sync_patients]: 'patient_id',
  [apiEndpoints.distributor_sync_distributor]: 'distributor_id',
  [apiEndpoints.doctor_add_doctor]: 'doctor_id',
  [apiEndpoints.expense_sync_expense]: 'expense_id',
  [apiEndpoints.expense_sync_expense_party]: 'party_id',
  [apiEndpoints.help_and_support_sync_ticket]: 'ticket_id',
  [apiEndpoints.payments_sync_credit_note]: 'sale_return_id',
  [apiEndpoints.payments_sync_debit_note]: 'purchase_return_id',
  [apiEndpoints.purchase_sync_custom_charge]: 'custom_charge_id',
  [apiEndpoints.purchase_sync_purchase_draft]: 'purchase_draft_id',
  [apiEndpoints.sale_sync_custom_charge]: 'custom_charge_id',
  [apiEndpoints.sale_sync_sale_draft]: 'sale_draft_id',
  [apiEndpoints.sales_sync_sale_area]: 'area_id',
  [apiEndpoints.sales_sync_sale_routes]: 'route_id',
  [apiEndpoints.sync_prescription_records]: 'record_id',
};

/** Undone by one another, so they are changes of one thing. */
const opposites = [/\/(add|remove)_(starred_report)$/, /\/convert_(customers|patients)_to_(customers|patients)$/];

/** What happens once however many others follow: additions, deletions, news, and whatever is only read. */
const SINGLE = /\/(add|delete|merge|get|search|fetch)_|\/sync_(event|session|cart|ticket_comment)$/;

/**
 * What a request sets. After A and B, A is no repetition but a change back. Nothing for a request that others leave as it
 * is: after two sales the first one, sent again, is still the first.
 */
export function requestSubject(path: string, request: APIRequest) {
  const pair = opposites.findIndex((paths) => paths.test(path));
  if (pair >= 0) return `pair ${pair}`;
  if (SINGLE.test(path)) return undefined;
  return path in recordIds && !request[recordIds[path]] ? undefined : path;
}
