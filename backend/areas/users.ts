/*
 * Manages who works in a business and what they may do there. Adding a user takes two requests:
 * the first only checks the details, the second compares the one-time password, checks again and
 * adds. Everything later goes through one handler that removes, changes the role or decides
 * permissions, one of these per request. Users are looked up within the business of the login, and
 * those who have left count as unknown.
 */
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import {
  boolean,
  emailAddress,
  filledText,
  list,
  mobileNumber,
  nullable,
  oneOf,
  optional,
  orSay,
  readFields,
  record,
  text,
  wholeNumber,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { ONE_TIME_PASSWORD } from '../samples.ts';
import { permissionMap, permissionsOf, UserRole } from '../trade/permissions.ts';
import { addUser, changeRole, decidePermissions, refuseNewUser, refuseRole, removeUser } from '../trade/users.ts';

/**
 * Owner is not among the choices, so neither adding a user nor changing a role can make one.
 */
const role = oneOf(UserRole.admin, UserRole.employee, UserRole.salesman);

const newUser = {
  business_user_name: orSay(filledText, 'Please enter user name'),
  business_user_mobile_number: orSay(mobileNumber, 'Please enter valid mobile number'),
  business_user_email: orSay(emailAddress, 'Please enter valid email address'),
  business_user_role_id: role,
};

function findUser(records: Records, { business_id }: Login, business_user_id: number) {
  const user = records.row<{ business_user_id: number; business_user_role_id: number }>(
    'SELECT * FROM business_users WHERE business_user_id = ? AND business_id = ? AND NOT has_left',
    business_user_id,
    business_id,
  );
  if (!user) throw new Refusal('permission_user_id must be a user of this business');
  return user;
}

/**
 * Permissions arrive in groups and leave as one flat list: groups with a and b, and with c, give
 * a, b, c.
 */
const readPermissions = (groups: Record<string, unknown>[]) =>
  groups
    .flatMap((group) => readFields({ permissions: list(record) }, group).permissions)
    .map((permission) => readFields({ permission_mapping: text, is_permitted: boolean }, permission));

export const users: Area = {
  'node app/business_user/get_user_permissions': forBusiness(
    { permission_user_id: nullable(wholeNumber) },
    ({ permission_user_id }, { records, login }) => {
      // Null asks for the permissions of the signed-in user.
      const user = findUser(records, login, permission_user_id ?? login.business_user_id);
      const user_permissions = permissionMap(records, user);
      return { permissions: permissionsOf(records, user), user_permissions, as_read: user_permissions };
    },
  ),

  'python business/send_add_user_otp': forBusiness(newUser, (user, { records, login }) => {
    refuseNewUser(records, login, user);
    return {};
  }),

  'node app/business_user/verify_add_user_otp': forBusiness(
    { mobile_number: mobileNumber, mobile_number_otp: text, new_user_details: record },
    ({ mobile_number, mobile_number_otp, new_user_details }, { records, login }) => {
      if (mobile_number_otp !== ONE_TIME_PASSWORD) throw new Refusal('Incorrect OTP. Please try again');
      // The number whose owner has proved that he agrees, not the one beside his name.
      const user = { ...readFields(newUser, new_user_details), business_user_mobile_number: mobile_number };
      // Checked once more, because the mobile number may differ from the one checked first and
      // other users may have been added since.
      refuseNewUser(records, login, user);
      return { business_user_id: addUser(records, login, user) };
    },
  ),

  'node app/business_user/update_user_permissions': forBusiness(
    {
      permission_user_id: wholeNumber,
      permissions: optional(list(record)),
      update_business_user_role_id: optional(role),
      is_delete: optional(boolean),
      as_read: optional(record),
    },
    ({ permission_user_id, permissions, update_business_user_role_id: newRole, is_delete, as_read }, { records, login }) => {
      const user = findUser(records, login, permission_user_id);
      // Stands before the branches, so it holds for removal and roles as well as permissions.
      if (user.business_user_role_id === UserRole.owner) throw new Refusal('Nobody can change an Owner');
      // Removal goes before a new role, and a role before permissions; whatever else the request
      // brings is ignored.
      if (is_delete) removeUser(records, permission_user_id);
      else if (newRole !== undefined) {
        // Asked even if the role stays the same, so a caller is refused by the role named and not
        // by its effect.
        refuseRole(login, newRole);
        if (newRole !== user.business_user_role_id) changeRole(records, permission_user_id, newRole);
      } else {
        const decided = readPermissions(permissions ?? []);
        if (decided.length === 0) throw new Refusal('permissions must be a list that is not empty');
        // All come back, and what was not decided here can be decided otherwise by now.
        const typed = decided.filter(({ permission_mapping, is_permitted }) => as_read?.[permission_mapping] !== is_permitted);
        // If as_read has a true and b false, and both are sent as true, only b is passed on.
        // Without as_read every permission sent counts as decided now.
        decidePermissions(records, permission_user_id, typed);
        // Gives back all that was sent, including what was not passed on, so that the next request
        // can be compared with it.
        return {
          as_read: Object.fromEntries(decided.map((permission) => [permission.permission_mapping, permission.is_permitted])),
        };
      }
      return {};
    },
  ),
};
