/*
 * Answers a shop's requests about the patients kept under a customer, and looks up relationships
 * by part of their name. The handlers keep little logic of their own: they pass the ids on to the
 * trade functions with the login's business_id, and their own SQL just reads. Found patients leave
 * through the same patientForm that reads one to be saved, so both directions share one list of
 * fields.
 */
import { savesFields, withAsRead } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { list, nullable, readFields, record, soughtPerson, text, wholeNumber } from '../fields.ts';
import { findCustomer } from '../trade/customers.ts';
import { convertToCustomer, findPatient, patientForm, removePatient, savePatient } from '../trade/patients.ts';

export const patients: Area = {
  'node app/customers/search_patients': forBusiness(
    { search_text: soughtPerson, customer_id: wholeNumber },
    ({ search_text, customer_id }, { records, login }) => {
      // The query below filters by customer and not by business, so the business comes in here,
      // before a row is read.
      findCustomer(records, login.business_id, customer_id);
      // The patient with id 0 comes first, because patient_id <> 0 gives 0 for it and 1 for the
      // others.
      return {
        patients: records
          .rows<Record<string, unknown>>(
            `SELECT * FROM patient_records WHERE customer_id = ?1 AND NOT is_deleted
             AND (instr(lower(patient_name), ?2) > 0 OR instr(patient_mobile_number, ?2) > 0)
             ORDER BY patient_id <> 0, patient_name COLLATE NOCASE, patient_id`,
            customer_id,
            search_text.trim().toLowerCase(),
          )
          .map((patient) => withAsRead(patientForm, patient)),
      };
    },
  ),

  'node app/customers/sync_patient': savesFields(patientForm, (patient, { records, login }) => ({
    patient_id: savePatient(records, login.business_id, patient),
  })),

  'node app/customers/delete_patient': forBusiness(
    { patient_id: wholeNumber, patient_name: nullable(text), customer_id: wholeNumber },
    ({ patient_id, customer_id }, { records, login }) => {
      // removePatient gets neither business nor customer, so the lookup with all three ids has to
      // come before it.
      findPatient(records, login.business_id, customer_id, patient_id);
      removePatient(records, patient_id);
      return {};
    },
  ),

  'node app/customers/convert_patients_to_customers': forBusiness(
    {
      customer_id: wholeNumber,
      converting_patients: list((patient) => readFields({ patient_id: wholeNumber }, record(patient))),
    },
    ({ customer_id, converting_patients }, { records, login }) => {
      // An empty list converts nobody and still answers {}.
      for (const { patient_id } of converting_patients) {
        convertToCustomer(records, login.business_id, customer_id, patient_id);
      }
      return {};
    },
  ),

  'node app/customers/get_customer_patient_relationship': forBusiness({ search_text: text }, ({ search_text }, { records }) => ({
    relationship: records.rows(
      'SELECT * FROM relationships WHERE instr(lower(relationship_name), ?) > 0 ORDER BY relationship_id',
      search_text.trim().toLowerCase(),
    ),
  })),
};
