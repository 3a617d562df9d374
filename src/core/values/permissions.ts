import { store } from '@/store';
import type { UserRight } from '@/store/userPermissions';

/**
 * Refuses only what is explicitly refused: an empty map, or a key it lacks, allows. A component that stays open
 * asks through `useAppSelector(() => isPermissionAllowed(key))`: the compiler keeps the answer of a plain call.
 */
export const isPermissionAllowed = (permission: UserRight): boolean =>
  store.getState().userPermissions.user_permissions_object?.[permission] !== false;

/** Where a press would lead to what the user may not view. */
export const NO_PERMISSION = 'You Do Not Have Permission to Access this Section';

const groupsNamed = (name: string) =>
  (store.getState().userPermissions.user_permissions ?? []).filter((group) => group.permission_group === name);

/** A group shows when its first permission is given; an unknown group shows. */
export function isPermissionGroupVisible(groupName = ''): boolean {
  const [group] = groupsNamed(groupName);
  return group ? group.permissions?.[0]?.is_permitted === true : true;
}

export function isPermissionSubGroupVisible(groupName = '', permission = ''): boolean {
  const found = groupsNamed(groupName)
    .flatMap((group) => group.permissions ?? [])
    .find(({ permission_mapping }) => permission_mapping === permission);
  return found?.is_permitted === true;
}
