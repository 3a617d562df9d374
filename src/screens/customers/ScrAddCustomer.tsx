import { useState } from 'react';

import { useParams } from '@/core/hooks/useParams';
import { SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import type { Identifier } from '@/store/types';

import { ADD_CUSTOMER_TYPES, newCustomer, type CustomerFormParams } from './customerForm';
import { CustomerForm } from './form/CustomerForm';
import { LoadedCustomer } from './form/LoadedCustomer';

type Opening = { count: number; params: CustomerFormParams; toScreen: RouteName; editedId?: Identifier };

const open = (count: number, params: CustomerFormParams): Opening => ({
  count,
  params,
  toScreen: params.toScreen ?? SalesScreens.ScrAddSales,
  editedId: params.view === ADD_CUSTOMER_TYPES.edit ? store.getState().customer.customer_id : undefined,
});

/**
 * Adds or edits a customer. What the route brings counts once, on arrival: the form stays as it is whenever the user
 * comes back to it, and takes over only what a picker hands it.
 */
export function ScrAddCustomer() {
  const params = useParams<'ScrAddCustomer'>();
  const [opening, setOpening] = useState(() => open(0, params ?? {}));
  // A picker comes back without a view; with one the form is opened anew.
  if (params.view && params !== opening.params) setOpening(open(opening.count + 1, params));

  const { count, toScreen, editedId } = opening;
  const frame = { taken: params === opening.params ? undefined : params, toScreen };
  return editedId === undefined ? (
    <CustomerForm key={count} given={newCustomer(opening.params)} {...frame} />
  ) : (
    <LoadedCustomer key={count} customer_id={editedId}>
      {(customer) => <CustomerForm given={customer} {...frame} />}
    </LoadedCustomer>
  );
}
