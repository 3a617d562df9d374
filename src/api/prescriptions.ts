import type { Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

/** A picture of a prescription. A stored one goes back with all that the back end gave it, a new one with its data. */
export type PrescriptionPage = {
  record_image_id?: Identifier;
  record_image_url: string;
  record_image_base64?: string;
  file_extension?: string;
};

export type Prescription = {
  record_id: Identifier;
  doctor_name?: string | null;
  mobile_no?: string | null;
  specialization_name?: string | null;
  uploaded_date: string;
  record_image_urls?: PrescriptionPage[] | null;
  as_read?: unknown;
};

/** Whose prescription it is: `patient_id` 0 is the customer himself, null a business. */
export type Person = { customer_id: Identifier | undefined; patient_id: Identifier | null | undefined };

export const getPrescriptionHistory = (search: Person & { from_date: string; to_date: string; search_text: string }) =>
  fetchAPI<{ prescription_list: Prescription[] }>(apiEndpoints.customer_get_customer_prescription_history, search, 'node');

export type StoredPages = { records: PrescriptionPage[]; as_read?: unknown };

export const getPrescriptionPages = (record_id: Identifier) =>
  fetchAPI<StoredPages>(apiEndpoints.get_record_images, { record_id }, 'node');

/** A stored prescription as its user has seen it. */
export type ReadPrescription = Pick<Prescription, 'record_id' | 'as_read'>;

/** `records` replace the pages that the prescription had. Without `record_id` it is a new one. */
export const savePrescription = (
  prescription: Person & Partial<ReadPrescription> & { records: PrescriptionPage[] },
  sent?: RequestOptions,
) => fetchAPI<{ record_id: Identifier }>(apiEndpoints.sync_prescription_records, prescription, 'node', sent);

export const deletePrescription = (prescription: Person & ReadPrescription) =>
  fetchAPI(apiEndpoints.sync_prescription_records, { is_delete: true, ...prescription }, 'node', { once: true });
