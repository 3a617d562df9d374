import { store, useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { tellAnywhere } from './messages';
import { isPermissionAllowed } from './values';

/** Deeds that some users may not do, and what these are told, in the words of the back end. */
const refusals = {
  stock_edit: 'You may not edit stocks. The Owner can allow it',
  /** What concerns the business itself, its money above all. */
  manager: 'Only Owner and Admin may change this',
};
type Right = keyof typeof refusals;

function refusalOf(right: Right): string | undefined {
  const isRefused =
    right === 'manager'
      ? Number(store.getState().business.business.business_user_role_id) > UserRole.admin
      : !isPermissionAllowed(right);
  return isRefused ? refusals[right] : undefined;
}

/** Why the user may not do it, for a screen that he then only reads. */
export const useRefusal = (right: Right) => useAppSelector(() => refusalOf(right));

/** What a button does for whoever may. To the others its press says why not. */
export const ifAllowed =
  <Args extends unknown[]>(right: Right, press: (...args: Args) => void) =>
  (...args: Args) => {
    const refusal = refusalOf(right);
    if (refusal) tellAnywhere(refusal);
    else press(...args);
  };
