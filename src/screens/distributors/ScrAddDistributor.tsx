/*
 * Opens the distributor form, empty for a new one or filled from the loaded details for an edit.
 * The outer component holds the params of the opening, and the inner one settles from them which
 * distributor is meant.
 */
import { useState } from 'react';

import { getDistributorDetails } from '@/api/distributors';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { store } from '@/store';

import { ADD_DISTRIBUTOR_MODES, formOf, newForm } from './distributorForm';
import { DistributorForm } from './form/DistributorForm';

type Params = ParamsByRoute['ScrAddDistributor'];

/** Adds a distributor, or edits the one whose profile is open. */
export function ScrAddDistributor() {
  // The district search brings back nothing but a district.
  const opening = useHeldParams<'ScrAddDistributor'>(({ districtObj }) => !districtObj);
  // A new key mounts everything afresh, so neither the edited id nor typed values pass from one
  // opening to the next.
  return <Opened key={useOpening(opening)} {...opening} />;
}

function Opened({ view, toScreen = PurchaseScreens.ScrAddPurchase }: Params) {
  // Read once, on mounting: a distributor selected elsewhere later cannot change which record this
  // form edits.
  const [editedId] = useState(() =>
    view === ADD_DISTRIBUTOR_MODES.edit ? store.getState().distributor.distributor_id : undefined,
  );
  // The current params, unlike the held ones, include a district brought back by the search.
  const returned = useParams<'ScrAddDistributor'>();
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
