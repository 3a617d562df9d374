import type { Permission, PermissionGroup } from '@/store/userPermissions';

/** A group as the screen holds it, and as it goes back. */
export type ShownGroup = PermissionGroup & { isOpen?: boolean };

export const openFirst = (groups: PermissionGroup[]): ShownGroup[] =>
  groups.map((group, index) => (index === 0 ? { ...group, isOpen: true } : group));

const changeGroup = (groups: ShownGroup[], name: string, change: (group: ShownGroup) => Partial<ShownGroup>) =>
  groups.map((group) => (group.permission_group === name ? { ...group, ...change(group) } : group));

export const foldGroup = (groups: ShownGroup[], name: string) => changeGroup(groups, name, ({ isOpen }) => ({ isOpen: !isOpen }));

/**
 * Ticks or unticks one permission. The master permission takes its whole group with it, locked ones included, and any
 * other that is ticked brings the master.
 */
export const togglePermission = (groups: ShownGroup[], { permission_group }: ShownGroup, pressed: Permission) =>
  changeGroup(groups, permission_group, ({ permissions }) => {
    const is_permitted = !pressed.is_permitted;
    const follows = (other: Permission) =>
      other.permission_mapping === pressed.permission_mapping ||
      pressed.is_master_permission ||
      (is_permitted && other.is_master_permission);
    return { permissions: permissions.map((other) => (follows(other) ? { ...other, is_permitted } : other)) };
  });
