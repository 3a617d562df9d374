import { useState } from 'react';
import { useRoute } from '@react-navigation/native';

import { getDistributorDetails } from '@/api/distributors';
import type { District } from '@/api/geography';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useOpening } from '@/core/hooks/useOpening';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';

import { ADD_DISTRIBUTOR_MODES, formOf, newForm } from './distributorForm';
import { DistributorForm } from './form/DistributorForm';

type Params = {
  view?: number;
  /** Who waits for a new distributor. */
  toScreen?: RouteName;
  districtObj?: District;
};

/** Adds a distributor, or edits the one whose profile is open. */
export function ScrAddDistributor() {
  // The district search brings back nothing but a district.
  const opening = useHeldParams<Params>(({ districtObj }) => !districtObj);
  return <Opened key={useOpening(opening)} {...opening} />;
}

function Opened({ view, toScreen = PurchaseScreens.ScrAddPurchase }: Params) {
  const [editedId] = useState(() =>
    view === ADD_DISTRIBUTOR_MODES.edit ? store.getState().distributor.distributor_id : undefined,
  );
  const returned = useRoute().params as Params | undefined;
  if (editedId === undefined) return <DistributorForm given={newForm()} returned={returned} toScreen={toScreen} />;
  return (
    <LoadedForm
      title={ovStrings.parties.edit_distributor}
      id={editedId}
      load={getDistributorDetails}
      recordOf={({ distributor }) => distributor}
    >
      {(distributor) => <DistributorForm given={formOf(distributor)} returned={returned} toScreen={toScreen} />}
    </LoadedForm>
  );
}
