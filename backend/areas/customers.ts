/*
 * Serves the customers of a business: details for a bill, saving, searching, merging, turning into
 * patients and deleting. Id 0 is the cash customer, who is not looked up but comes from
 * cashCustomer. Balances and dues are worked out from the ledger in paise and sent in rupees.
 * Changes are handed with the login to the functions of trade/customers.ts, while the reading
 * queries mostly stand here.
 */
import { savesFields, withAsRead } from '../asRead.ts';
import { balanceOf, dueOf, today, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, list, nullable, readFields, record, soughtPerson, wholeNumber } from '../fields.ts';
import { withoutEmpty, type Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { branchesOf } from '../reports/branches.ts';
import { billFields, billOf } from '../trade/askingBill.ts';
import {
  billedNow,
  cashCustomer,
  convertToPatient,
  customerForm,
  deleteCustomer,
  findCustomer,
  mergeCustomers,
  saveCustomer,
} from '../trade/customers.ts';
import { patientOf } from '../trade/patients.ts';
import { findSale } from '../trade/sales.ts';

/** What is open on a customer's bills, or on what he gave back. */
const dueOn = (records: Records, business_id: number, customer_id: number, isReturned: boolean) =>
  toRupees(
    records.row<{ due: number }>(
      `SELECT coalesce(sum(amount), 0) AS due FROM ledger
       WHERE business_id = ? AND book = 'customer' AND account_id = ? AND (bill_kind = 'sale_return') = ?`,
      business_id,
      customer_id,
      isReturned,
    )!.due,
  );

/**
 * Compares month and day as text, which works because both are padded with zeros. For a birth on
 * 2000-08-15, 2024-08-14 gives 24 - 1 = 23 and the next day gives 24. Without a birthday the age
 * is null.
 */
const yearsSince = (day: string | null) => {
  if (!day) return null;
  const now = today();
  return Number(now.slice(0, 4)) - Number(day.slice(0, 4)) - Number(now.slice(5) < day.slice(5));
};

export const customers: Area = {
  // Every new bill asks before anybody is chosen: without an id it is the cash customer.
  'python customer/get_customer_details': forBusiness(
    { customer_id: nullable(wholeNumber), ...billFields },
    ({ customer_id: given_id, ...bill }, { records, login: { business_id } }) => {
      // What follows uses the ids that billedNow returns, not the one that was sent.
      const { customer_id, patient_id } = billedNow(records, { customer_id: given_id ?? 0, patient_id: null });
      const own_id = billOf(records, business_id, bill);
      // The bill that asks may already be in the customer's balance, so its own due is taken off:
      // a balance of 50000 paise with 20000 due on this bill is sent as 300 rupees. The bill of
      // another customer is no part of this balance, so then nothing is taken off.
      const isHis = own_id && findSale(records, business_id, own_id).customer_id === customer_id;
      const own = isHis ? dueOf(records, 'sale', own_id) : 0;
      const customer_total_net = toRupees(balanceOf(records, business_id, 'customer', customer_id) - own);
      const customer = customer_id ? withAsRead(customerForm, findCustomer(records, business_id, customer_id)) : cashCustomer;
      // As in the search: the row of a patient carries his customer's fields too.
      const patient = patient_id ? patientOf(records, customer_id, patient_id) : undefined;
      const { patient_name, relationship_name } = patient ?? {};
      const { patient_count } = records.row<{ patient_count: number }>(
        'SELECT count(*) AS patient_count FROM patients WHERE customer_id = ? AND NOT is_deleted',
        customer_id,
      )!;
      // Only customer_total_net leaves out the bill that asks; the two dues below are sums over
      // the whole ledger of the customer and still contain it.
      return {
        customer: withoutEmpty({ ...customer, patient_id, patient_name, relationship_name, customer_total_net }),
        customer_total_net,
        customer_sale_due: dueOn(records, business_id, customer_id, false),
        customer_return_due: dueOn(records, business_id, customer_id, true),
        patient_count,
      };
    },
  ),

  'node app/customers/sync_customer': savesFields(customerForm, (customer, { records, login }) => {
    const customer_id = saveCustomer(records, login, customer);
    // Read back after saving, so the reply shows the record as it is stored, not as it was sent.
    const existing_customer = withoutEmpty(withAsRead(customerForm, findCustomer(records, login.business_id, customer_id)));
    return { customer_id, existing_customer };
  }),

  // A report's filter asks here for branches, which come under the same name and are other records.
  'node app/customers/search_customers': forBusiness(
    {
      search_text: soughtPerson,
      show_patient: nullable(boolean),
      merge_customer_id: nullable(wholeNumber),
      is_stock_transfer: nullable(boolean),
      for_reports: nullable(boolean),
    },
    ({ search_text, show_patient, merge_customer_id, ...branches }, { records, login }) => {
      if (branches.is_stock_transfer && branches.for_reports) return { customers: branchesOf(records, login, search_text) };
      // Nullable among the fields because the question for branches above does without it; a
      // search for customers must say it.
      if (show_patient === null) throw new Refusal('show_patient must be true or false');
      const { business_id } = login;
      const sought = search_text.toLowerCase();
      // Customers and, if show_patient is true, their patients are found as rows of their own, so
      // a customer with two patients can come up three times. The NULL columns give both halves
      // the same shape, and found_id leaves the name customer_id to the joined customer_records.
      // IS NOT matters for ?3: with null it keeps all rows, where <> would keep none.
      const rows = records.rows<Record<string, unknown>>(
        `SELECT * FROM (
           SELECT customer_id AS found_id, NULL AS patient_id, customer_name AS name, customer_mobile_number AS number,
             NULL AS patient_name, NULL AS patient_mobile_number, NULL AS patient_gender, NULL AS patient_dob,
             NULL AS relationship_name
           FROM customers WHERE business_id = ?1 AND NOT is_deleted
           UNION ALL
           SELECT customer_id, patient_id, patient_name, patient_mobile_number, patient_name, patient_mobile_number,
             patient_gender, patient_dob, relationship_name
           FROM patients JOIN customers c USING (customer_id) LEFT JOIN relationships USING (relationship_id)
           WHERE business_id = ?1 AND NOT c.is_deleted AND NOT patients.is_deleted AND ?2
         ) JOIN customer_records ON customer_id = found_id
         WHERE customer_id IS NOT ?3 AND (instr(lower(name), ?4) > 0 OR instr(number, ?4) > 0)
         ORDER BY name COLLATE NOCASE, customer_id LIMIT 50`,
        business_id,
        show_patient,
        merge_customer_id,
        sought,
      );
      const found = rows.map((row) =>
        withoutEmpty({ ...row, patient_age_in_years: yearsSince(row.patient_dob as string | null) }),
      );
      // The cash customer is put in front only when nothing is sought and no merge is under way.
      // He comes on top of the 50 rows of the query, so the list can hold 51.
      return { customers: sought === '' && merge_customer_id === null ? [cashCustomer, ...found] : found };
    },
  ),

  'node app/customers/merge_customers': forBusiness(
    { customer_id: wholeNumber, merge_customer_id: wholeNumber },
    ({ customer_id, merge_customer_id }, { records, login }) => {
      mergeCustomers(records, login, customer_id, merge_customer_id);
      return {};
    },
  ),

  'node app/customers/convert_customers_to_patients': forBusiness(
    {
      customer_id: wholeNumber,
      converting_customers: list((customer) => readFields({ customer_id: wholeNumber }, record(customer))),
    },
    ({ customer_id, converting_customers }, { records, login }) => {
      // Goes in the order sent; if one throws, those after it are not tried. An empty list
      // converts nobody and is still answered with success.
      for (const converted of converting_customers) convertToPatient(records, login, customer_id, converted.customer_id);
      return {};
    },
  ),

  'node app/customers/delete_customer': forBusiness({ customer_id: wholeNumber }, ({ customer_id }, { records, login }) => {
    deleteCustomer(records, login, customer_id);
    return {};
  }),
};
