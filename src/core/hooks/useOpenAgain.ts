import { useRoute } from '@react-navigation/native';

import { openRoute } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';

/** Begins the form of a saved record afresh, and so with the record as it is by then. `also` replaces parameters. */
export function useOpenAgain() {
  const { name, params } = useRoute();
  return (also?: object) => openRoute(name as RouteName, { ...params, ...also });
}
