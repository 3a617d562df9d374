import { forBusiness, forUser, type Area } from '../endpoint.ts';
import { nullable, wholeNumber } from '../fields.ts';
import { permissionsOfRole } from '../data/permissions.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { businessEntry } from './signIn.ts';

const businessProfile = (records: Records, business_id: number, user_id: number) => ({
  ...records.row<object>(
    `SELECT businesses.*, pincode, district_id, district_name, state_name
     FROM businesses LEFT JOIN pincodes ON pincode_id = business_pincode_id LEFT JOIN districts USING (district_id)
     WHERE business_id = ?`,
    business_id,
  ),
  has_multi_businesses: hasMultipleBusinesses(records, user_id),
});

const hasMultipleBusinesses = (records: Records, user_id: number) =>
  records.rows('SELECT 1 FROM business_users WHERE user_id = ?', user_id).length > 1;

export const business: Area = {
  // Answered at the device limit too: the device-limit screen needs the role.
  'node app/business/get_user_and_business_details': forUser(
    { business_id: wholeNumber, business_user_id: nullable(wholeNumber) },
    ({ business_id }, { records, session: { user_id } }) => {
      const entry = businessEntry(records, user_id, business_id);
      return {
        business: entry,
        business_user_profile: { ...entry, has_multi_businesses: hasMultipleBusinesses(records, user_id) },
        business_profile: businessProfile(records, business_id, user_id),
      };
    },
  ),

  'node app/business/get_business_profile': forBusiness({}, (_, { records, login }) => ({
    profile: businessProfile(records, login.business_id, login.user_id),
  })),

  'node app/business_user/get_user_permissions': forBusiness(
    { permission_user_id: nullable(wholeNumber) },
    ({ permission_user_id }, { records, login }) => {
      const user = records.row<{ business_user_role_id: number }>(
        'SELECT * FROM business_users WHERE business_user_id = ? AND business_id = ?',
        permission_user_id ?? login.business_user_id,
        login.business_id,
      );
      if (!user) throw new Refusal('permission_user_id must be a user of this business');
      const permissions = permissionsOfRole(user.business_user_role_id);
      const user_permissions = Object.fromEntries(
        permissions.flatMap((group) =>
          group.permissions.map(({ permission_mapping, is_permitted }) => [permission_mapping, is_permitted]),
        ),
      );
      return { permissions, user_permissions };
    },
  ),
};
