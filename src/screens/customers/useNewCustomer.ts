import { getCustomerDetails, syncCustomer } from '@/api/customers';
import { personDeed, readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';

/** Adds the customer of a form, once. */
export const useNewCustomer = () =>
  useDeed({
    kind: 'customer',
    ...personDeed('Customer', (typed: Parameters<typeof syncCustomer>[0]) => ({
      name: typed.customer_name,
      mobile: typed.customer_mobile_number,
    })),
    add: syncCustomer,
    // After a merge the details are those of who remains, whom no correction may overwrite.
    read: ({ customer_id }) => readAmong(getCustomerDetails(customer_id), { customer_id }),
    change: ({ customer_id }, customer) => syncCustomer({ ...customer, customer_id }),
  });
