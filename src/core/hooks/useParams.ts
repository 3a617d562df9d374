import { useRoute } from '@react-navigation/native';

import type { ParamsByRoute } from '@/navigation/stackRoutes';

export const NO_PARAMS = {};

/** With what the screen was opened, as `app/routeParams.ts` says of its route. */
export const useParams = <Name extends keyof ParamsByRoute>() => (useRoute().params ?? NO_PARAMS) as ParamsByRoute[Name];
