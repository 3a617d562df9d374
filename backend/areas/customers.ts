import { balanceOf, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, nullable, text, wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';

const cashSale = { customer_id: 0, customer_name: 'Cash Sale' };

export const customers: Area = {
  // Every new bill asks before anybody is chosen: without an id it is the cash customer.
  'python customer/get_customer_details': forBusiness(
    { customer_id: nullable(wholeNumber) },
    ({ customer_id }, { records, login: { business_id } }) => {
      const customer = customer_id
        ? records.row<object>(
            'SELECT * FROM customers WHERE customer_id = ? AND business_id = ? AND NOT is_deleted',
            customer_id,
            business_id,
          )
        : cashSale;
      if (!customer) throw new Refusal('customer_id must be a customer of this business');
      return { customer, customer_total_net: toRupees(balanceOf(records, business_id, 'customer', customer_id ?? 0)) };
    },
  ),

  'node app/customers/search_customers': forBusiness(
    { search_text: text, show_patient: boolean, merge_customer_id: nullable(wholeNumber) },
    ({ search_text, merge_customer_id }, { records, login: { business_id } }) => {
      const sought = search_text.trim().toLowerCase();
      const found = records.rows<object>(
        `SELECT * FROM customers
         WHERE business_id = ? AND NOT is_deleted AND customer_id IS NOT ?
           AND (instr(lower(customer_name), ?) > 0 OR instr(customer_mobile_number, ?) > 0)
         ORDER BY customer_name COLLATE NOCASE LIMIT 50`,
        business_id,
        merge_customer_id,
        sought,
        sought,
      );
      return { customers: sought === '' && merge_customer_id === null ? [cashSale, ...found] : found };
    },
  ),
};
