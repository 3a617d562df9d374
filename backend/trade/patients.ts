/*
 * Keeps the patients that belong to a customer: looks them up, saves them, removes them and turns
 * one into a customer. Changes go through `findPatient`, which ties the patient to the customer
 * and the customer to the business. Removal only sets a flag, so `patientOf` still finds the row
 * while `findPatient` refuses it.
 */
import type { Form } from '../asRead.ts';
import { emptyOr, number, optional, personName, phoneNumber, text, wholeNumber, type Read } from '../fields.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import { birth, findCustomer, textOrNumber } from './customers.ts';

/** A save replaces the whole record: what is left out is empty, but for the discount, which stays. */
const patientFields = {
  customer_id: wholeNumber,
  patient_id: emptyOr(wholeNumber),
  patient_name: personName,
  patient_address: emptyOr(text),
  patient_discount: optional(emptyOr(number)),
  patient_dob: birth,
  patient_gender: emptyOr(text),
  patient_mobile_number: phoneNumber,
  patient_reference_no: textOrNumber,
  relationship_id: emptyOr(wholeNumber),
};

/**
 * Read from `patient_records`, whereas saves and removals write to `patients`.
 */
type Patient = Record<string, Value> & {
  patient_id: number;
  patient_name: string;
  relationship_name: string | null;
  is_deleted: boolean;
};

/** Deleted ones too: old sales and prescriptions still name them. */
export const patientOf = (records: Records, customer_id: number, patient_id: number | null) =>
  records.row<Patient>('SELECT * FROM patient_records WHERE customer_id = ? AND patient_id = ?', customer_id, patient_id ?? 0);

/** Nobody in particular is the customer himself. */
export function refuseStranger(records: Records, customer_id: number, patient_id: number | null) {
  // Null and 0 both pass as the customer himself. A deleted patient passes too, so an old document
  // can still be saved with him.
  if (patient_id && !patientOf(records, customer_id, patient_id)) {
    throw new Refusal('patient_id must be a patient of this customer');
  }
}

export function findPatient(records: Records, business_id: number, customer_id: number, patient_id: number): Patient {
  // The query for the patient knows only the customer, so this call is the one place where the
  // business is taken into account.
  findCustomer(records, business_id, customer_id);
  const patient = patient_id ? patientOf(records, customer_id, patient_id) : undefined;
  if (!patient) throw new Refusal('patient_id must be a patient of this customer');
  if (patient.is_deleted) throw new Refusal('This patient does not exist any more');
  return patient;
}

export const patientForm: Form<typeof patientFields> = {
  fields: patientFields,
  id: 'patient_id',
  find: ({ records, login, body }, id) => findPatient(records, login.business_id, Number(body.customer_id), id),
};

export function savePatient(records: Records, business_id: number, patient: Read<typeof patientFields>): number {
  const { patient_id, ...record } = patient;
  const saved = { ...record, patient_mobile_number: record.patient_mobile_number ?? '' };
  const { relationship_id } = record;
  if (relationship_id && !records.row('SELECT 1 FROM relationships WHERE relationship_id = ?', relationship_id)) {
    throw new Refusal('relationship_id must be a known relationship');
  }
  // Null or 0 means a new patient, for whom only the customer has to be found.
  if (!patient_id) {
    findCustomer(records, business_id, record.customer_id);
    return records.insert('patients', saved);
  }
  const existing = findPatient(records, business_id, record.customer_id, patient_id);
  // The default steps in for undefined alone: with 10 saved, leaving the discount out keeps 10,
  // while an explicit null empties it.
  const { patient_discount = existing.patient_discount } = record;
  records.update('patients', { ...saved, patient_discount }, 'patient_id', patient_id);
  return patient_id;
}

/**
 * Takes the id as it is, so callers look the patient up first, as `convertToCustomer` does.
 */
export const removePatient = (records: Records, patient_id: number) =>
  records.update('patients', { is_deleted: true }, 'patient_id', patient_id);

/** The patient becomes a customer of his own and takes his prescriptions along. The old bills stay as they are. */
export function convertToCustomer(records: Records, business_id: number, customer_id: number, patient_id: number): number {
  const patient = findPatient(records, business_id, customer_id, patient_id);
  const new_id = records.insert('customers', {
    business_id,
    customer_name: patient.patient_name,
    customer_mobile_number: patient.patient_mobile_number,
    customer_gender: patient.patient_gender,
    customer_dob: patient.patient_dob,
    customer_discount: patient.patient_discount,
    customer_reference_no: patient.patient_reference_no,
    customer_address: patient.patient_address,
  });
  // Patient 0 stands for the customer himself, which the former patient now is.
  records.run(
    'UPDATE prescriptions SET customer_id = ?, patient_id = 0 WHERE customer_id = ? AND patient_id = ?',
    new_id,
    customer_id,
    patient_id,
  );
  // Comes last and bars a second conversion: `findPatient` refuses him from here on.
  removePatient(records, patient_id);
  return new_id;
}
