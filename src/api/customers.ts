import type { CustomerModal } from '@/store/customer';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/**
 * What a search for customers finds: a customer, a patient with the fields of the customer he belongs to, or the cash
 * sale, whose `customer_id` is 0.
 */
export type FoundCustomer = CustomerModal & {
  customer_id: Identifier;
  patient_id?: Identifier | null;
  patient_name?: string;
  patient_mobile_number?: string;
  patient_gender?: string;
  patient_age_in_years?: Amount;
  relationship_name?: string;
};

export const searchCustomers = (search: {
  search_text: string;
  show_patient: boolean;
  /** The customer for whom another one is sought. */
  merge_customer_id?: Identifier;
}) => fetchAPI<{ customers: FoundCustomer[] }>(apiEndpoints.customer_search_customers, search, 'node');

/** The customer of `customer_id` stays and takes over all that the other one has. */
export const mergeCustomers = (merge: { customer_id: Identifier; merge_customer_id: Identifier }) =>
  fetchAPI(apiEndpoints.customer_merge_customer, merge, 'node');

/** Makes customers patients of the customer of `customer_id`. */
export const convertCustomersToPatients = (conversion: {
  customer_id: Identifier;
  converting_customers: { customer_id: Identifier }[];
}) => fetchAPI(apiEndpoints.convert_customer_to_patient, conversion, 'node');

/** Amounts in rupees; above 0 the customer owes. Without an id they are those of the cash sales. */
export type CustomerDetails = {
  customer: CustomerModal;
  customer_total_net: Amount;
  customer_sale_due: Amount;
  customer_return_due: Amount;
  patient_count: number;
};

export const getCustomerDetails = (customer_id: Identifier | undefined) =>
  fetchAPI<CustomerDetails>(apiEndpoints.customer_get_customer_details, { customer_id });

/** The whole record: what is left out is emptied. Without an id a customer is created. */
export const syncCustomer = (customer: CustomerModal) =>
  fetchAPI<{ customer_id: Identifier; existing_customer: CustomerModal }>(
    apiEndpoints.customer_sync_customer,
    customer,
    'node',
  );

export type SalesRoute = {
  route_id?: Identifier;
  route_name?: string;
  area_id?: Identifier;
  area_name?: string;
};
/** `is_new`: nobody has saved it yet. */
export type SalesArea = { area_id?: Identifier; area_name?: string; is_new?: boolean };

export const getSalesRoutes = (search_text: string) =>
  fetchAPI<SalesRoute[]>(apiEndpoints.sales_get_sale_routes, { search_text }, 'node');

export const syncSalesRoute = (route: SalesRoute & { is_delete?: boolean }) =>
  fetchAPI(apiEndpoints.sales_sync_sale_routes, route, 'node');

export const getSalesAreas = (search_text: string) =>
  fetchAPI<SalesArea[]>(apiEndpoints.sales_get_sale_areas, { search_text }, 'node');

export const syncSalesArea = (area: SalesArea & { is_delete?: boolean }) =>
  fetchAPI(apiEndpoints.sales_sync_sale_area, area, 'node');
