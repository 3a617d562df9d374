import { permissionGroups } from '../data/permissions.ts';
import type { Records } from '../records.ts';

export const UserRole = { owner: 1, admin: 2, employee: 3, salesman: 4 } as const;

/** Without a role he has what was decided for himself, as who enters the sample trade. */
type User = { business_user_id: number; business_user_role_id?: number };
type Decided = { permission_mapping: string; is_permitted: boolean; is_permission_locked: boolean };

/** What a user may do: what his role may, but for what was decided for himself. */
export function permissionsOf(records: Records, { business_user_id, business_user_role_id: role }: User) {
  const decided = new Map(
    records
      .rows<Decided>('SELECT * FROM user_permissions WHERE business_user_id = ?', business_user_id)
      .map((permission) => [permission.permission_mapping, permission]),
  );
  return Object.entries(permissionGroups).map(([permission_group, permissions]) => ({
    permission_group,
    permission_group_alias: permission_group.replaceAll('_', ' '),
    permissions: permissions.map(([permission_mapping, permission_mapping_alias, roles], index) => ({
      permission_mapping,
      permission_mapping_alias,
      is_permitted: decided.get(permission_mapping)?.is_permitted ?? roles.includes(role!),
      is_permission_locked: role === UserRole.owner || (decided.get(permission_mapping)?.is_permission_locked ?? false),
      is_master_permission: index === 0,
    })),
  }));
}

/** From a permission's name to whether the user has it. */
export const permissionMap = (records: Records, user: User): Record<string, boolean> =>
  Object.fromEntries(
    permissionsOf(records, user).flatMap(({ permissions }) =>
      permissions.map(({ permission_mapping, is_permitted }) => [permission_mapping, is_permitted]),
    ),
  );

/** What each permission is called. */
export const permissionNames: Record<string, string> = Object.fromEntries(
  Object.values(permissionGroups).flatMap((group) => group.map(([permission, name]) => [permission, name])),
);
