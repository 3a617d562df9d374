import { withoutLocked } from '@/core/refusals';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

/** For whom a customer buys. With `patient_id` 0 it is the customer himself. */
export type Patient = {
  patient_id?: Identifier;
  patient_name?: string;
  patient_mobile_number?: string | null;
  patient_gender?: string | null;
  patient_dob?: string | null;
  patient_age?: Amount;
  patient_age_in_months?: Amount;
  patient_discount?: Amount;
  patient_reference_no?: string | null;
  patient_address?: string | null;
  relationship_id?: Identifier | null;
  relationship_name?: string | null;
  as_read?: unknown;
};

export const searchPatients = (search: { search_text: string; customer_id: Identifier }) =>
  fetchAPI<{ patients: Patient[] }>(apiEndpoints.customer_search_patients, search, 'node');

/** The whole record: what is left out is emptied, but for the discount, which stays. Without an id a patient is added. */
export const syncPatient = (
  patient: Omit<Patient, 'patient_age' | 'patient_age_in_months' | 'relationship_name'> & { customer_id: Identifier },
  sent?: RequestOptions,
) =>
  fetchAPI<{ patient_id: Identifier }>(
    apiEndpoints.customer_sync_patients,
    withoutLocked(patient, 'patient_discount'),
    'node',
    sent,
  );

export const deletePatient = (patient: Pick<Patient, 'patient_id' | 'patient_name' | 'as_read'> & { customer_id: Identifier }) =>
  fetchAPI(apiEndpoints.customer_delete_patient, patient, 'node', { once: true });

/** Makes patients of `customer_id` customers of their own. */
export const convertPatientsToCustomers = (conversion: {
  converting_patients: Pick<Patient, 'patient_id'>[];
  customer_id: Identifier;
}) => fetchAPI(apiEndpoints.convert_patient_to_customer, conversion, 'node', { once: 'conversion' });

type Relationship = { relationship_id: Identifier; relationship_name: string };

export const searchRelationships = (search_text: string) =>
  fetchAPI<{ relationship: Relationship[] }>(apiEndpoints.customer_get_relationship, { search_text }, 'node');
