import type { ReactElement } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';

type Props<Id, Details, Saved> = {
  title: string;
  /** Or all the ids by which the back end knows the record. */
  id: Id;
  load: (id: Id) => Promise<APIResponse<Details>>;
  /** As in the header of the form. */
  helpSection?: boolean;
  recordOf: (details: Partial<Details>) => Saved | undefined;
  /** The record is read again at each return; what the form does with it then is its own affair. */
  reloadsOnFocus?: boolean;
  children: (saved: Saved) => ReactElement;
};

/** The form of a saved record. Nothing can be saved over the record before it has arrived. */
export function LoadedForm<Id, Details extends object, Saved>(props: Props<Id, Details, Saved>) {
  const { data, failure, isSlow, tryAgain } = useLoaded(props.load, props.id, props);
  const saved = data && props.recordOf(data);
  if (saved) return props.children(saved);
  return (
    <MoleculeScreen title={props.title} helpSection={props.helpSection} isLoading={isSlow && !failure}>
      {failure ? <MoleculeTryAgain message={failure} onTryAgain={tryAgain} /> : null}
    </MoleculeScreen>
  );
}
