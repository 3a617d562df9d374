import { useEffect, useEffectEvent } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { useLoaded } from '@/core/hooks/useLoaded';
import type { Identifier } from '@/store/types';

/**
 * The party of an open profile, loaded again at each return. What is shown stays meanwhile, and beside a failure. `keep` puts
 * what was loaded into the store, if this party is still the chosen one there.
 */
export function usePartyDetails<Details extends object>(
  load: (id: Identifier) => Promise<APIResponse<Details>>,
  id: Identifier,
  keep: (details: Partial<Details>) => void,
) {
  const details = useLoaded(load, id, { reloadsOnFocus: true, tellsFailedReload: true });
  const { data } = details;
  const keepLoaded = useEffectEvent(() => {
    if (data) keep(data);
  });
  useEffect(() => keepLoaded(), [data]);
  return details;
}
