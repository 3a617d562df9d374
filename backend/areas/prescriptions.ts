/*
 * Lists a customer's prescriptions with their pages, and saves or deletes them. Every path brings
 * the login's business_id to the record, and the ids for reading pages come from rows found with
 * it. The as_read state goes out with each prescription, and savesWhole wraps the request that
 * changes one.
 */
import { savesWhole } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { list, nullable, optional, readFields, record, soughtPerson, wholeNumber } from '../fields.ts';
import { stateOf } from '../trade/changes.ts';
import { moment } from '../trade/payments.ts';
import {
  deletePrescription,
  findPrescription,
  findPrescriptionOf,
  pageFields,
  pagesOf,
  savePrescription,
} from '../trade/prescriptions.ts';

/**
 * In the history, the doctor is the one of the latest sale with that prescription, the higher
 * sale_id winning on equal dates. The left join keeps prescriptions without a doctor as long as
 * the search text is empty; any other text drops them, since instr of null is null. No patient_id
 * means patient 0.
 */
export const prescriptions: Area = {
  'node app/customers/get_customer_prescription_history': forBusiness(
    {
      customer_id: wholeNumber,
      patient_id: nullable(wholeNumber),
      from_date: moment,
      to_date: moment,
      search_text: soughtPerson,
    },
    ({ customer_id, patient_id, from_date, to_date, search_text }, { records, login: { business_id } }) => ({
      prescription_list: records
        .rows<{ record_id: number }>(
          `SELECT p.record_id, uploaded_date, doctor_name, mobile_no, specialization_name
           FROM prescriptions p LEFT JOIN doctor_records ON doctor_id =
             (SELECT doctor_id FROM sales WHERE record_id = p.record_id ORDER BY sale_invoice_date DESC, sale_id DESC LIMIT 1)
           WHERE business_id = ?1 AND customer_id = ?2 AND patient_id = ?3 AND uploaded_date BETWEEN ?4 AND ?5
             AND (?6 = '' OR instr(lower(doctor_name), ?6) > 0 OR instr(mobile_no, ?6) > 0)
           ORDER BY uploaded_date DESC, p.record_id DESC`,
          business_id,
          customer_id,
          patient_id ?? 0,
          from_date,
          to_date,
          search_text.toLowerCase(),
        )
        .map((row) => ({
          ...row,
          record_image_urls: pagesOf(records, row.record_id),
          as_read: stateOf(records, business_id, 'prescription', row.record_id),
        })),
    }),
  ),

  'node app/sales/records/get_record_images': forBusiness({ record_id: wholeNumber }, ({ record_id }, { records, login }) => {
    // pagesOf gets the record_id alone, so this check against the business has to come first.
    findPrescription(records, login.business_id, record_id);
    return { records: pagesOf(records, record_id), as_read: stateOf(records, login.business_id, 'prescription', record_id) };
  }),

  'node app/sales/records/sync_prescription_records': savesWhole(
    'prescription',
    {
      customer_id: wholeNumber,
      patient_id: nullable(wholeNumber),
      record_id: nullable(wholeNumber),
      records: optional(list((page) => readFields(pageFields, record(page)))),
      is_delete: nullable((value) => value === true),
    },
    ({ customer_id, patient_id, record_id, records: pages = [], is_delete }, { records, login: { business_id } }) => {
      const person = { customer_id, patient_id };
      // Anything but true in is_delete saves, and pages that were not sent count as an empty list.
      if (!is_delete) return { record_id: savePrescription(records, business_id, person, pages, record_id) };
      // Deletes the id found for this customer and patient, not the one sent. A missing record_id
      // is looked up as 0.
      deletePrescription(records, findPrescriptionOf(records, business_id, person, record_id ?? 0).record_id);
      return {};
    },
  ),
};
