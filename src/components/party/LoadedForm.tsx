import type { ReactElement } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import type { Identifier } from '@/store/types';

type Props<Details, Saved> = {
  title: string;
  id: Identifier;
  load: (id: Identifier) => Promise<APIResponse<Details>>;
  recordOf: (details: Partial<Details>) => Saved | undefined;
  children: (saved: Saved) => ReactElement;
};

/** The form of a saved record. Nothing can be saved over the record before it has arrived. */
export function LoadedForm<Details extends object, Saved>(props: Props<Details, Saved>) {
  const { data, failure, tryAgain } = useLoaded(props.load, props.id);
  const saved = data && props.recordOf(data);
  if (saved) return props.children(saved);
  return (
    <MoleculeScreen title={props.title} isLoading={!failure}>
      {failure ? <MoleculeTryAgain message={failure} onTryAgain={tryAgain} /> : null}
    </MoleculeScreen>
  );
}
