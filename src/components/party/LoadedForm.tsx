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
  recordOf: (details: Partial<Details>) => Saved | undefined;
  children: (saved: Saved) => ReactElement;
};

/** The form of a saved record. Nothing can be saved over the record before it has arrived. */
export function LoadedForm<Id, Details extends object, Saved>(props: Props<Id, Details, Saved>) {
  const { data, failure, tryAgain } = useLoaded(props.load, props.id);
  const saved = data && props.recordOf(data);
  if (saved) return props.children(saved);
  return (
    <MoleculeScreen title={props.title} isLoading={!failure}>
      {failure ? <MoleculeTryAgain message={failure} onTryAgain={tryAgain} /> : null}
    </MoleculeScreen>
  );
}
