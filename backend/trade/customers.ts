/*
 * Reads, saves, merges and deletes the customers of a business. A request passes through the field
 * readers into one record, which is written to the customers table, while the opening balance goes
 * to the books on its own. Merging, turning a customer into a patient and deleting all check first
 * and then end in the same hand-over, which moves account and bills and marks the old row as
 * deleted. That row stays, and after a merge it points to the customer who took over, so a bill
 * begun earlier can still be led to the right one.
 */
import type { Form } from '../asRead.ts';
import { today, toPaise } from '../books.ts';
import {
  boolean,
  calendarDate,
  emptyOr,
  nullable,
  number,
  optional,
  personName,
  phoneNumber,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import { gstinDoubts } from '../gstin.ts';
import type { Records, Value } from '../records.ts';
import { Refusal, refuseDoubts } from '../reply.ts';
import { goneParty, refuseWhileOpen } from './dues.ts';
import { changeOpening, handOverAccount } from './openings.ts';
import type { Writer } from './payments.ts';

/**
 * Id 0 stands for no particular customer: deleteCustomer hands bills over to it, and handOver
 * treats it differently from a real customer.
 */
export const cashCustomer: { customer_id: number; customer_name: string; customer_mobile_number?: string } = {
  customer_id: 0,
  customer_name: 'Cash Sale',
};

/**
 * Both ends are allowed and an empty value stays null: upTo(12) takes 0 and 12 but refuses 13 and
 * -1. What is thrown is a bare phrase, not an Error, as in the readers below.
 */
const upTo = (most: number) => (value: unknown) => {
  const read = emptyOr(wholeNumber)(value);
  if (read !== null && (read < 0 || read > most)) throw `a whole number from 0 to ${most}`;
  return read;
};
/**
 * Only the length is tested here; gstinDoubts looks at the number itself when the customer is
 * saved. Capitals are made here, so the comparison and the record both get the same spelling.
 */
const gstin = (value: unknown) => {
  const read = emptyOr(text)(value);
  if (read !== null && read.length !== 15) throw 'of 15 characters';
  return read?.toUpperCase() ?? null;
};
/**
 * Today itself passes; only a later date is refused.
 */
export const birth = (value: unknown) => {
  const read = emptyOr(calendarDate)(value);
  if (read !== null && read > today()) throw 'a date that is not in the future';
  return read;
};
/**
 * A number such as 560001 becomes the text "560001" before it is read, so either form of the same
 * value is stored alike.
 */
export const textOrNumber = (value: unknown) => emptyOr(text)(typeof value === 'number' ? String(value) : value);

/** A save replaces the whole record: what is left out is empty, but for the discount, which stays. Balances and counts that come back are not read. */
const customerFields = {
  customer_id: nullable(wholeNumber),
  customer_name: personName,
  customer_mobile_number: phoneNumber,
  customer_is_business: nullable(boolean),
  customer_drug_license_no: emptyOr(text),
  customer_gender: emptyOr(text),
  customer_dob: birth,
  customer_age_in_years: upTo(150),
  customer_age_in_months: upTo(12),
  customer_gstin: gstin,
  customer_pan: emptyOr(text),
  is_composition_dealer: nullable(boolean),
  customer_discount: optional(emptyOr(number)),
  customer_reference_no: textOrNumber,
  customer_address: emptyOr(text),
  customer_address_line_1: emptyOr(text),
  customer_address_line_2: emptyOr(text),
  pincode_id: emptyOr(wholeNumber),
  pincode: textOrNumber,
  customer_district: emptyOr(text),
  customer_state: emptyOr(text),
  customer_email: emptyOr(text),
  mail_invoice_csv: nullable(boolean),
  credit_limit: emptyOr(wholeNumber),
  credit_days: emptyOr(wholeNumber),
  customer_fssai: textOrNumber,
  fssai_expiry_date: emptyOr(calendarDate),
  total_discount: nullable(boolean),
  discount_on_value: nullable(boolean),
  cash_discount_below_order_threshold_value: emptyOr(number),
  cash_discount_above_order_threshold_value: emptyOr(number),
  order_threshold_value_for_discount: emptyOr(number),
  dist_sales_route_id: emptyOr(wholeNumber),
  business_acc_no: textOrNumber,
  confirm_business_acc_no: textOrNumber,
  business_current_acc: nullable(boolean),
  business_acc_holder: emptyOr(text),
  bank_branch_ifsc_code: emptyOr(text),
  bank_name: emptyOr(text),
  bank_branch_name: emptyOr(text),
  business_bank_detail_upi: emptyOr(text),
  customer_opening_balance: emptyOr(number),
  customer_opening_balance_date: emptyOr(calendarDate),
  overwrite_warning: nullable(boolean),
};
/**
 * Follows from the readers above, so a field added there also reaches saveCustomer.
 */
type CustomerRequest = Read<typeof customerFields>;

type Customer = Record<string, Value> & {
  customer_id: number;
  customer_name: string;
  customer_mobile_number: string;
  is_deleted: boolean;
};

/**
 * An id of another business gets the same refusal as one that does not exist. Merged and converted
 * customers are refused like deleted ones, since handOver marks them all as deleted.
 */
export function findCustomer(records: Records, business_id: number, customer_id: number) {
  const customer = records.row<Customer>(
    'SELECT * FROM customer_records WHERE customer_id = ? AND business_id = ?',
    customer_id,
    business_id,
  );
  if (!customer) throw new Refusal('customer_id must be a customer of this business');
  if (customer.is_deleted) throw goneParty('customer', customer.customer_name);
  return customer;
}

type Billed = { customer_id: number; patient_id: number | null };

/** For whom a bill is by now: since it was begun, its customer can have been merged into another one, or become his patient. */
export function billedNow<Bill extends Billed>(records: Records, bill: Bill): Bill {
  // One lookup is enough, because handOver also redirects those merged earlier: if 5 went into 7
  // and 7 then into 9, both rows name 9. A customer who was deleted without a merge has no
  // merged_into, so his bill comes back unchanged.
  const now = records.row<Billed>(
    `SELECT merged_into AS customer_id, merged_patient_id AS patient_id FROM customers
     WHERE customer_id = ? AND merged_into IS NOT NULL`,
    bill.customer_id,
  );
  // A patient chosen on the bill wins; null and 0 both count as none chosen and give way to the
  // patient he became.
  return now ? { ...bill, customer_id: now.customer_id, patient_id: bill.patient_id || now.patient_id } : bill;
}

export const customerForm: Form<typeof customerFields> = {
  fields: customerFields,
  id: 'customer_id',
  find: ({ records, login }, id) => findCustomer(records, login.business_id, id),
  together: [
    ['customer_address', 'customer_address_line_1', 'customer_address_line_2'],
    ['pincode_id', 'pincode', 'customer_district', 'customer_state'],
    ['customer_gstin', 'customer_pan', 'is_composition_dealer'],
    ['customer_fssai', 'fssai_expiry_date'],
    [
      'total_discount',
      'discount_on_value',
      'cash_discount_below_order_threshold_value',
      'cash_discount_above_order_threshold_value',
      'order_threshold_value_for_discount',
    ],
    ['business_acc_no', 'confirm_business_acc_no', 'bank_branch_ifsc_code', 'bank_name', 'bank_branch_name'],
  ],
};

/** Creates a customer, or replaces the record of the one with the given id. */
export function saveCustomer(records: Records, writer: Writer, customer: CustomerRequest): number {
  // Whatever is not taken out here is written as a column of customers, so a new field needs such
  // a column or a place in this list. The two ages are read but not stored.
  const {
    customer_id: given_id,
    customer_age_in_years: _,
    customer_age_in_months: __,
    customer_opening_balance,
    customer_opening_balance_date,
    overwrite_warning,
    ...record
  } = customer;
  const { business_id } = writer;
  if (record.dist_sales_route_id !== null) {
    const isKnown = records.row(
      'SELECT 1 FROM sales_routes WHERE route_id = ? AND business_id = ?',
      record.dist_sales_route_id,
      business_id,
    );
    if (!isKnown) throw new Refusal('This sales route is deleted. Please select another one');
  }
  // A given id must belong to a customer who is still there, or the save ends before anything is
  // written.
  const existing = given_id === null ? undefined : findCustomer(records, business_id, given_id);
  // The default steps in for undefined alone: a discount left out keeps the former one, while an
  // explicit null clears it.
  const { customer_gstin, customer_discount = existing?.customer_discount } = record;
  // Stands before the insert and update, so a refusal leaves the record as it was. The former
  // GSTIN goes along for comparison and is undefined for a new customer.
  refuseDoubts(gstinDoubts(customer_gstin, existing?.customer_gstin), { overwrite_warning }, 'Please check the customer');
  // The later keys override those spread from the record: flags sent as null are stored as false,
  // and the discount is the one settled above.
  const saved = {
    ...record,
    customer_discount,
    business_id,
    customer_is_business: record.customer_is_business ?? false,
    is_composition_dealer: record.is_composition_dealer ?? false,
    mail_invoice_csv: record.mail_invoice_csv ?? false,
  };
  let customer_id = given_id;
  if (customer_id === null) {
    customer_id = records.insert('customers', saved);
  } else {
    records.update('customers', saved, 'customer_id', customer_id);
  }
  const party = { book: 'customer', id: customer_id } as const;
  // Needs the id, so a new customer must be inserted first. The balance is handed on in paise,
  // 12.50 as 1250, and an empty one as 0, not as "unchanged".
  changeOpening(records, writer, party, toPaise(customer_opening_balance ?? 0), customer_opening_balance_date);
  return customer_id;
}

/** Hands all that a customer has to another one, or to the cash sales, and removes him. */
function handOver(records: Records, writer: Writer, from: number, to: number, patient_id?: number) {
  handOverAccount(records, writer, { book: 'customer', id: from }, to);
  // Must run while the bills still carry the old customer_id; after the next loop this condition
  // would find none. Bills that already name a patient keep him, and those with null or 0 get the
  // new one.
  if (patient_id !== undefined) {
    for (const table of ['sales', 'sale_returns']) {
      records.run(`UPDATE ${table} SET patient_id = ? WHERE customer_id = ? AND coalesce(patient_id, 0) = 0`, patient_id, from);
    }
  }
  for (const table of ['sales', 'sale_returns']) {
    records.run(`UPDATE ${table} SET customer_id = ? WHERE customer_id = ?`, to, from);
  }
  // A deleted customer keeps his patients and prescriptions: they are not those of the next cash customer.
  if (to !== 0) {
    // His own patients come along and stay separate patients of the new customer.
    records.run('UPDATE patients SET customer_id = ? WHERE customer_id = ?', to, from);
    // Prescriptions written for the customer himself have patient_id 0. They get the new patient
    // before their customer_id changes in the next statement, or they could no longer be told
    // apart.
    if (patient_id !== undefined) {
      records.run('UPDATE prescriptions SET patient_id = ? WHERE customer_id = ? AND patient_id = 0', patient_id, from);
    }
    records.run('UPDATE prescriptions SET customer_id = ? WHERE customer_id = ?', to, from);
    // Covers the customer himself and all who were merged into him before. The coalesce keeps an
    // earlier patient: if 5 became patient 3 of 7, and 7 now becomes patient 8 of 9, then 5 still
    // leads to patient 3 and 7 to patient 8, both under 9.
    records.run(
      `UPDATE customers SET merged_into = ?1, merged_patient_id = coalesce(merged_patient_id, ?2)
       WHERE customer_id = ?3 OR merged_into = ?3`,
      to,
      patient_id,
      from,
    );
  }
  records.run('UPDATE customers SET is_deleted = 1 WHERE customer_id = ?', from);
}

/**
 * Handing a customer over to himself would end with his own record marked as deleted.
 */
const refuseSame = (customer_id: number, other: number) => {
  if (customer_id === other) throw new Refusal('customer_id must be another customer');
};

/**
 * The first id stays and the second one goes, so the two change places in the call to handOver.
 * Both are checked before anything moves.
 */
export function mergeCustomers(records: Records, writer: Writer, customer_id: number, merge_customer_id: number) {
  refuseSame(customer_id, merge_customer_id);
  findCustomer(records, writer.business_id, customer_id);
  findCustomer(records, writer.business_id, merge_customer_id);
  handOver(records, writer, merge_customer_id, customer_id);
}

/** A customer becomes a patient of another one, with his bills. He and his patients keep their discounts, also where they have none. */
export function convertToPatient(records: Records, writer: Writer, customer_id: number, converted_id: number) {
  refuseSame(customer_id, converted_id);
  findCustomer(records, writer.business_id, customer_id);
  const converted = findCustomer(records, writer.business_id, converted_id);
  // No discount becomes 0, so that it is stored as a value of its own and not left empty.
  const discount = converted.customer_discount ?? 0;
  // Finds his patients by his id, so it must come before handOver gives them to the other
  // customer. With a discount of 5, a patient without one gets 5, and a patient with 10 keeps 10.
  records.run(
    'UPDATE patients SET patient_discount = coalesce(patient_discount, ?) WHERE customer_id = ?',
    discount,
    converted_id,
  );
  // Inserted under the customer who stays, because handOver needs the new patient_id for the bills
  // and prescriptions.
  const patient_id = records.insert('patients', {
    customer_id,
    patient_name: converted.customer_name,
    patient_mobile_number: converted.customer_mobile_number,
    patient_gender: converted.customer_gender,
    patient_dob: converted.customer_dob,
    patient_discount: discount,
    patient_reference_no: converted.customer_reference_no,
    patient_address: converted.customer_address,
  });
  handOver(records, writer, converted_id, customer_id, patient_id);
}

/** What would leave goods or money with nobody once its customer is gone. */
function refuseWhileUnsettled(records: Records, customer_id: number) {
  // One challan is enough to refuse, so the message names a single one even where there are
  // several. Merging is offered as a way out because mergeCustomers does not make these checks:
  // the goods or money pass to the other customer.
  const challan = records.row<{ number: string }>(
    'SELECT sale_invoice_no AS number FROM sales WHERE customer_id = ? AND sale_is_challan',
    customer_id,
  );
  if (challan) throw new Refusal(`${challan.number} is not invoiced yet. Invoice or delete it first, or merge`);
  const cheque = records.row<{ cheque_no: string }>(
    `SELECT cheque_no FROM cheque_register JOIN payments USING (payment_id)
     WHERE party_book = 'customer' AND party_id = ? AND is_cheque_open`,
    customer_id,
  );
  if (cheque) throw new Refusal(`Cheque ${cheque.cheque_no} is not cleared yet. Clear it or delete its payment first, or merge`);
}

/** The bills of a deleted customer, all paid, become cash sales. */
export function deleteCustomer(records: Records, writer: Writer, customer_id: number) {
  // All three checks can refuse, and they come first because handOver strips the bills of his id.
  // Without a patient_id and with 0 as the receiver, it leaves patients and prescriptions with him
  // and sets no merged_into.
  findCustomer(records, writer.business_id, customer_id);
  refuseWhileOpen(records, writer.business_id, { book: 'customer', id: customer_id });
  refuseWhileUnsettled(records, customer_id);
  handOver(records, writer, customer_id, 0);
}
