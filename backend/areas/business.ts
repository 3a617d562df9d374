/*
 * Tells a signed-in user about himself and one of his businesses, and creates new businesses.
 * Creating one stores the business, then its first user, and only then reads the finished entry
 * back for the reply. The profile is built by businessProfile for both requests that return it, so
 * they give it in the same form.
 */
import { withAsRead } from '../asRead.ts';
import { forBusiness, forUser, type Area } from '../endpoint.ts';
import { boolean, digits, emailAddress, filledText, mobileNumber, nullable, oneOf, text, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { permissionMap } from '../trade/permissions.ts';
import { enterPincode } from '../trade/places.ts';
import { addReferral } from '../trade/referral.ts';
import { profileForm, profileOf } from './businessProfile.ts';
import { businessEntry, startSession } from './signIn.ts';

const businessProfile = (records: Records, business_id: number, user_id: number) => ({
  ...withAsRead(profileForm, profileOf(records, business_id)),
  has_multi_businesses: hasMultipleBusinesses(records, user_id),
});

/**
 * One entry is not enough: the answer is true from the second business on.
 */
const hasMultipleBusinesses = (records: Records, user_id: number) =>
  records.rows('SELECT 1 FROM business_entries WHERE user_id = ?', user_id).length > 1;

export const business: Area = {
  // Answered at the device limit too: the device-limit screen needs the role.
  'node app/business/get_user_and_business_details': forUser(
    { business_id: wholeNumber, business_user_id: nullable(wholeNumber) },
    ({ business_id }, { records, session: { user_id } }) => {
      // The same entry serves as business and as user profile, and its permissions are worked out
      // from it.
      const entry = businessEntry(records, user_id, business_id);
      return {
        business: { ...entry, business_reports_view: permissionMap(records, entry).business_reports_view },
        business_user_profile: { ...entry, has_multi_businesses: hasMultipleBusinesses(records, user_id) },
        business_profile: businessProfile(records, business_id, user_id),
      };
    },
  ),

  'node app/business/add_business': forUser(
    {
      mobile_number: mobileNumber,
      business_name: filledText,
      is_gst_registered: boolean,
      business_type: oneOf('Retailer', 'Distributor'),
      business_owners_name: filledText,
      business_user_email: emailAddress,
      business_pin_code: digits(6),
      source: filledText,
      business_referral_code: nullable(text),
      business_user_language_id: wholeNumber,
    },
    (request, { records, session }) => {
      const { user_id } = session;
      const user = records.row<{ mobile_number: string }>('SELECT * FROM users WHERE user_id = ?', user_id)!;
      // The number sent must equal the stored one, which then also becomes the contact number on
      // invoices.
      if (user.mobile_number !== request.mobile_number) {
        throw new Refusal('mobile_number must be that of the signed-in user');
      }
      // This comes before the SELECT, so that a pincode it enters is found at once. If there is
      // still no row, the request is refused before a business is inserted.
      enterPincode(records, request.business_pin_code);
      const place = records.row<{ pincode_id: number }>(
        'SELECT pincode_id FROM pincodes WHERE pincode = ?',
        request.business_pin_code,
      );
      if (!place) throw new Refusal('Pincode Not Found');
      // First of the inserts, as its id is needed by the business user and the referral. Retailer
      // is stored as 1, Distributor as 2.
      const business_id = records.insert('businesses', {
        business_type_id: request.business_type === 'Retailer' ? 1 : 2,
        business_name: request.business_name,
        business_gst_registered: request.is_gst_registered,
        business_pincode_id: place.pincode_id,
        invoice_contact_number: user.mobile_number,
      });
      // The signed-in user joins the new business with role 1, under the name given for the owner.
      records.insert('business_users', {
        business_id,
        user_id,
        business_user_role_id: 1,
        business_user_name: request.business_owners_name,
        business_user_email: request.business_user_email,
      });
      addReferral(records, business_id, request.business_referral_code);
      // The language belongs to the user and not to the business, so adding a second business can
      // change it for the first as well.
      records.run('UPDATE users SET language_id = ? WHERE user_id = ?', request.business_user_language_id, user_id);
      // businessEntry can find the new business only after both inserts above.
      return {
        auth_token: startSession(records, session),
        business_id,
        business_users: businessEntry(records, user_id, business_id),
      };
    },
  ),

  'node app/business/get_business_profile': forBusiness({}, (_, { records, login }) => ({
    profile: businessProfile(records, login.business_id, login.user_id),
  })),
};
