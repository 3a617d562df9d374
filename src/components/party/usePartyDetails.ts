import { useEffect, useEffectEvent } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { useLoaded } from '@/core/hooks/useLoaded';
import { quietly } from '@/core/messages';
import type { Identifier } from '@/store/types';

type Options<Details> = {
  /** Puts what was loaded into the store, if this party is still the chosen one there. */
  keep: (details: Partial<Details>) => void;
  showFailure: (text: string) => void;
};

/** The party of an open profile, loaded again at each return. What is shown stays meanwhile, and beside a failure. */
export function usePartyDetails<Details extends object>(
  load: (id: Identifier) => Promise<APIResponse<Details>>,
  id: Identifier,
  { keep, showFailure }: Options<Details>,
) {
  const details = useLoaded(load, id, { reloadsOnFocus: true });
  const { data, failure } = details;
  const keepLoaded = useEffectEvent(() => {
    if (data) keep(data);
  });
  useEffect(() => keepLoaded(), [data]);
  const tellFailure = useEffectEvent(() => {
    if (failure && data) quietly(() => showFailure(failure));
  });
  useEffect(() => tellFailure(), [failure]);
  return details;
}
