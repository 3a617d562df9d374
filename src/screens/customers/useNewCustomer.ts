import { getCustomerDetails, syncCustomer } from '@/api/customers';
import { personLine } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';

/** Adds the customer of a form, once. */
export const useNewCustomer = () =>
  useDeed({
    kind: 'customer',
    lineOf: ({ customer_name, customer_mobile_number }) =>
      personLine('Customer', customer_name, customer_mobile_number),
    add: syncCustomer,
    read: ({ customer_id }) => getCustomerDetails(customer_id),
    change: ({ customer_id }, customer) => syncCustomer({ ...customer, customer_id }),
  });
