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
