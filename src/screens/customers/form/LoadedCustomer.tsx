import type { ReactElement } from 'react';

import { getCustomerDetails } from '@/api/customers';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import type { CustomerModal } from '@/store/customer';
import type { Identifier } from '@/store/types';

type Props = { customer_id: Identifier; children: (customer: CustomerModal) => ReactElement };

/** The form of a saved customer. Nothing can be saved over his record before it has arrived. */
export function LoadedCustomer({ customer_id, children }: Props) {
  const { data, failure, tryAgain } = useLoaded(getCustomerDetails, customer_id);
  if (data?.customer) return children(data.customer);
  return (
    <MoleculeScreen title={ovStrings.parties.edit_customer} isLoading={!failure}>
      {failure ? <MoleculeTryAgain message={failure} onTryAgain={tryAgain} /> : null}
    </MoleculeScreen>
  );
}
