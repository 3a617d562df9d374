import { useEffect, useEffectEvent } from 'react';

import { NO_PARAMS } from './useParams';

// Beyond the screen's own life: a screen that starts afresh still has the parameters of its route.
const taken = new WeakSet<object>([NO_PARAMS]);

/** Hands over what another screen returned with, once: the parameters stay with the route at every later visit. */
export function useReturnedParams<Params extends object>(params: Params | undefined, take: (params: Params) => void) {
  const takeOnce = useEffectEvent(take);
  useEffect(() => {
    if (!params || taken.has(params)) return;
    taken.add(params);
    takeOnce(params);
  }, [params]);
}
