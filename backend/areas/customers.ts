import { balanceOf, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { nullable, wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';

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
        : { customer_id: 0, customer_name: 'Cash Sale' };
      if (!customer) throw new Refusal('customer_id must be a customer of this business');
      return { customer, customer_total_net: toRupees(balanceOf(records, business_id, 'customer', customer_id ?? 0)) };
    },
  ),
};
