import { emptyOr, text, wholeNumber, type Read } from '../fields.ts';
import { keepFile } from '../files.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { findCustomer } from './customers.ts';
import { refuseStranger } from './patients.ts';

/** A stored page is known by its id, a new one brings its picture. */
export const pageFields = { record_image_id: emptyOr(wholeNumber), record_image_base64: emptyOr(text) };

/** `patient_id` may be 0 or null: the customer. */
export type Person = { customer_id: number; patient_id: number | null };
type Prescription = { record_id: number; customer_id: number; patient_id: number };

export const pagesOf = (records: Records, record_id: number) =>
  records.rows<{ record_image_id: number; record_image_url: string }>(
    'SELECT record_image_id, record_image_url FROM prescription_pages WHERE record_id = ? ORDER BY place',
    record_id,
  );

export function findPrescription(records: Records, business_id: number, record_id: number): Prescription {
  const found = records.row<Prescription>(
    'SELECT * FROM prescriptions WHERE record_id = ? AND business_id = ?',
    record_id,
    business_id,
  );
  if (!found) throw new Refusal('This prescription is deleted');
  return found;
}

/** Health records: nobody's prescription may come to stand under another one's name. */
export function findPrescriptionOf(records: Records, business_id: number, person: Person, record_id: number) {
  const found = findPrescription(records, business_id, record_id);
  if (found.customer_id !== person.customer_id || found.patient_id !== (person.patient_id ?? 0)) {
    throw new Refusal('This is no prescription of this patient. It is with another customer now');
  }
  return found;
}

/** Adds a prescription, or replaces the pages of the one with the given id. */
export function savePrescription(
  records: Records,
  business_id: number,
  person: Person,
  pages: Read<typeof pageFields>[],
  given_id?: number | null,
): number {
  if (pages.length === 0) throw new Refusal('records must hold a page');
  const { customer_id, patient_id } = person;
  if (given_id) findPrescriptionOf(records, business_id, person, given_id);
  else {
    findCustomer(records, business_id, customer_id);
    refuseStranger(records, customer_id, patient_id);
  }
  const record_id = given_id || records.insert('prescriptions', { business_id, customer_id, patient_id: patient_id ?? 0 });
  const stored = new Map(pagesOf(records, record_id).map((page) => [page.record_image_id, page]));
  const addresses = pages.map(({ record_image_id, record_image_base64 }) => {
    const address = record_image_id
      ? stored.get(record_image_id)?.record_image_url
      : record_image_base64 && keepFile(records, business_id, record_image_base64);
    if (!address) throw new Refusal('records must be pages of this prescription, or new pictures');
    return { record_image_id: record_image_id ?? undefined, record_image_url: address };
  });
  records.run('DELETE FROM prescription_pages WHERE record_id = ?', record_id);
  addresses.forEach((page, place) => records.insert('prescription_pages', { ...page, record_id, place }));
  return record_id;
}

/** The sales that it was attached to lose it. */
export function deletePrescription(records: Records, record_id: number) {
  for (const table of ['sales', 'sale_drafts']) {
    records.run(`UPDATE ${table} SET record_id = NULL WHERE record_id = ?`, record_id);
  }
  records.run('DELETE FROM prescriptions WHERE record_id = ?', record_id);
}
