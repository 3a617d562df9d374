import { useState } from 'react';
import { useRoute } from '@react-navigation/native';

import type { ParamsByRoute } from '@/navigation/stackRoutes';

/**
 * The route parameters with which the screen was opened for something. A return from elsewhere brings none, or others:
 * `isOpening` tells the ones that count.
 */
export function useHeldParams<Name extends keyof ParamsByRoute>(isOpening: (params: ParamsByRoute[Name]) => boolean) {
  type Params = ParamsByRoute[Name];
  const given = useRoute().params as Params | undefined;
  const [held, setHeld] = useState<{ seen?: Params; params: Partial<Params> }>({ params: {} });
  if (given === held.seen) return held.params;
  const params = given && isOpening(given) ? given : held.params;
  setHeld({ seen: given, params });
  return params;
}
