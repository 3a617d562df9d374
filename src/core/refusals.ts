import { useEffect } from 'react';

import { routeInFront } from '@/navigation/navigation';
import { store, useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { useScreenFocus } from './hooks/useScreenFocus';
import { byHand, showFailure } from './messages';
import { waitAtMost } from './pause';
import { fetchUserRights } from './session';
import { themeColors } from './theme';
import { isPermissionAllowed } from './values';

/** Deeds that some users may not do, and what these are told, in the words of the back end. */
const refusals = {
  goods: 'You may not view stocks. The Owner can allow it',
  stock_view: 'You may not view stocks. The Owner can allow it',
  stock_edit: 'You may not edit stocks. The Owner can allow it',
  sale_view: 'You may not view sales. The Owner can allow it',
  purchase_view: 'You may not view purchases. The Owner can allow it',
  expense_view: 'You may not view expenses. The Owner can allow it',
  /** To give one, or to set one for later. */
  discounts: 'Discount Locked, Contact Owner',
  owner: 'Only the Owner may do this',
  /** What concerns the business itself, its money above all. */
  manager: 'Only Owner and Admin may change this',
};
type Right = keyof typeof refusals;

function isRefused(right: Right): boolean {
  const role = Number(store.getState().business.business.business_user_role_id);
  // Whoever bills or buys has to see what there is.
  if (right === 'goods')
    return !(['stock_view', 'sale_view', 'purchase_view'] as const).some((name) => isPermissionAllowed(name));
  if (right === 'owner') return role > UserRole.owner;
  if (right === 'manager') return role > UserRole.admin;
  return right === 'discounts' ? isPermissionAllowed('is_sale_discount_locked') : !isPermissionAllowed(right);
}
export const refusalOf = (right: Right) => (isRefused(right) ? refusals[right] : undefined);

const LONGEST_ASKING = 1000;
/** Reads the user's rights as they are now. On a poor line those that the phone knows hold. */
export const readRights = () => waitAtMost(LONGEST_ASKING, fetchUserRights());

let refused = 0;

/**
 * Before a press is refused by what the phone knows, its rights are read again: whoever was told to contact the owner comes back
 * with his word. Of several presses the last counts, and none on a screen that he has left meanwhile.
 */
export async function askAgain(mayGo: () => boolean, go: () => void, refuse: () => void) {
  const press = ++refused;
  const front = routeInFront()?.key;
  await readRights();
  if (press !== refused || front !== routeInFront()?.key) return;
  if (mayGo()) go();
  else byHand(refuse);
}

/** A refusal that stands on a screen gives way if the owner has allowed it by the next time that it comes into view. */
export function useRightsAgain(isRefused: boolean) {
  const isInFront = useScreenFocus();
  useEffect(() => {
    if (isRefused && isInFront) void fetchUserRights();
  }, [isRefused, isInFront]);
}

/** Why the user may not do it, for a screen that he then only reads. */
export function useRefusal(right?: Right) {
  const refusal = useAppSelector(() => right && refusalOf(right));
  useRightsAgain(refusal !== undefined);
  return refusal;
}

/** For a single field of a form: without the right it only reads, and its press says why. */
export function useFieldRight(right: Right) {
  const isRefused = useRefusal(right) !== undefined;
  return {
    isKeyboardOpenOnClick: isRefused,
    inputBackgroundColor: isRefused ? themeColors.gray : undefined,
    onPress: ifAllowed(right, () => {}),
  };
}

/**
 * A record as its user may send it: whoever may not set its discount leaves that out, and the back end keeps the one that it
 * has by now.
 */
export const withoutLocked = <Sent extends object>(record: Sent, discount: keyof Sent): Sent =>
  isRefused('discounts') ? { ...record, [discount]: undefined } : record;

/** What a button does for whoever may. To the others its press says why not. */
export const ifAllowed =
  <Args extends unknown[]>(right: Right, press: (...args: Args) => void, otherwise?: () => void) =>
  (...args: Args) => {
    if (!isRefused(right)) return press(...args);
    const refuse = () => {
      showFailure(refusals[right]);
      otherwise?.();
    };
    void askAgain(
      () => !isRefused(right),
      () => press(...args),
      refuse,
    );
  };
