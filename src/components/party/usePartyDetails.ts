import { useEffect, useEffectEvent } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { useLoaded } from '@/core/hooks/useLoaded';
import type { Identifier } from '@/store/types';

/**
 * The party of an open profile, loaded again at each return. What is shown stays meanwhile, and beside a failure. `keep` puts
 * what was loaded into the store, if this party is still the chosen one there. `name` is that of the party in the reply.
 */
export function usePartyDetails<Details extends object>(
  load: (id: Identifier) => Promise<APIResponse<Details>>,
  id: Identifier,
  name: keyof Details,
  keep: (details: Partial<Details>) => void,
) {
  const details = useLoaded(load, id, { reloadsOnFocus: true, tellsFailedReload: true });
  const { data } = details;
  const keepLoaded = useEffectEvent(() => {
    if (data) keep(data);
  });
  useEffect(() => keepLoaded(), [data]);
  return { ...details, failure: !data ? details.failure : data[name] ? undefined : 'Something went wrong' };
}
