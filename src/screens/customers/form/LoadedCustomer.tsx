/*
 * Loads a customer by id and gives the record to the child function, which returns what is drawn
 * for it; `recordOf` tells LoadedForm where in the reply the customer lies.
 */
import type { ReactElement } from 'react';

import { getCustomerDetails } from '@/api/customers';
import { LoadedForm } from '@/components/party/LoadedForm';
import { ovStrings } from '@/core/strings';
import type { Customer } from '@/store/customer';
import type { Identifier } from '@/store/types';

type Props = { customer_id: Identifier; children: (customer: Customer) => ReactElement };

export const LoadedCustomer = ({ customer_id, children }: Props) => (
  <LoadedForm
    title={ovStrings.parties.edit_customer}
    id={customer_id}
    load={getCustomerDetails}
    recordOf={({ customer }) => customer}
  >
    {children}
  </LoadedForm>
);
