import { permissionGroups } from '../data/permissions.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { UserRole } from './permissions.ts';

type NewUser = {
  business_user_name: string;
  business_user_mobile_number: string;
  business_user_email: string;
  business_user_role_id: number;
};
type Business = { business_id: number; business_type_id: number };

const DISTRIBUTOR = 2;

export function refuseRole({ business_type_id }: Business, role: number) {
  if (role === UserRole.salesman && business_type_id !== DISTRIBUTOR) {
    throw new Refusal('Only distributors have salesmen');
  }
}

export function refuseNewUser(records: Records, business: Business, user: NewUser) {
  refuseRole(business, user.business_user_role_id);
  const known = records.row<{ business_user_name: string }>(
    'SELECT business_user_name FROM business_entries WHERE business_id = ? AND business_user_mobile_number = ?',
    business.business_id,
    user.business_user_mobile_number,
  );
  if (known) throw new Refusal(`This mobile number belongs to ${known.business_user_name} already`);
}

/** Gives the new user's id. Whoever worked here before begins anew: his former name stays on the documents of that time. */
export function addUser(records: Records, business: Business, { business_user_mobile_number, ...user }: NewUser) {
  const { user_id } = records.row<{ user_id: number }>(
    `INSERT INTO users (mobile_number) VALUES (?)
     ON CONFLICT (mobile_number) DO UPDATE SET mobile_number = mobile_number RETURNING user_id`,
    business_user_mobile_number,
  )!;
  return records.insert('business_users', { ...user, business_id: business.business_id, user_id });
}

/** His phones hold tokens that nobody knows any more, and are logged out with their next request. */
export function removeUser(records: Records, business_user_id: number) {
  records.run('DELETE FROM user_devices WHERE business_user_id = ?', business_user_id);
  records.update('business_users', { has_left: true }, 'business_user_id', business_user_id);
}

/** The new role's permissions take the place of all that was decided before, but for what is locked. */
export function changeRole(records: Records, business_user_id: number, business_user_role_id: number) {
  records.run('DELETE FROM user_permissions WHERE business_user_id = ? AND NOT is_permission_locked', business_user_id);
  records.update('business_users', { business_user_role_id }, 'business_user_id', business_user_id);
}

type Permission = { permission_mapping: string; is_permitted: boolean };

/** Permissions that are not named, or that are locked, stay as they are. */
export function decidePermissions(records: Records, business_user_id: number, permissions: Permission[]) {
  const known = Object.values(permissionGroups).flatMap((group) => group.map(([name]) => name));
  for (const { permission_mapping, is_permitted } of permissions) {
    if (!known.includes(permission_mapping)) throw new Refusal('permission_mapping must be a known permission');
    records.run(
      `INSERT INTO user_permissions (business_user_id, permission_mapping, is_permitted) VALUES (?, ?, ?)
       ON CONFLICT DO UPDATE SET is_permitted = excluded.is_permitted WHERE NOT is_permission_locked`,
      business_user_id,
      permission_mapping,
      is_permitted,
    );
  }
}
