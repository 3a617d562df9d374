/*
 * Shows and saves the profile of the signed-in user. One query feeds both the answer and the
 * form's comparison with what was read. Saving splits the fields: the language goes to users, the
 * name, email and image to business_users.
 */
import { savesFields, withAsRead, type Form } from '../asRead.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import { emailAddress, emptyOr, filledText, orSay, text, wholeNumber, type Reader } from '../fields.ts';
import { keepFile } from '../files.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';

const members: Record<string, Reader<Value>> = {
  business_user_language_id: wholeNumber,
  business_user_mobile_number: emptyOr(text),
  business_user_name: orSay(filledText, 'Please enter your name'),
  business_user_email: orSay(emptyOr(emailAddress), 'Please enter valid email address'),
  business_user_image_url: emptyOr(text),
};

/**
 * The aliases give the columns the names used in members, so stored and sent values can be matched
 * by name. The ! relies on the login belonging to an existing row.
 */
const profileOf = (records: Records, { business_user_id }: Login) =>
  records.row<Record<string, unknown>>(
    `SELECT business_user_id, business_user_name, business_user_email, business_user_image_url,
       mobile_number AS business_user_mobile_number, language_id AS business_user_language_id
     FROM business_users JOIN users USING (user_id) WHERE business_user_id = ?`,
    business_user_id,
  )!;

const profileForm: Form<typeof members> = {
  fields: members,
  find: ({ records, login }) => profileOf(records, login),
  isPartial: true,
};

export const userProfile: Area = {
  'python business/get_user_profile': forBusiness({}, (_, { records, login }) => ({
    user_profile: withAsRead(profileForm, profileOf(records, login)),
  })),

  // Also asked with the language alone.
  'python business/update_user_profile': savesFields(
    profileForm,
    ({ business_user_language_id: language_id, business_user_mobile_number: number, ...given }, { records, login }) => {
      const { business_user_id, business_id, user_id } = login;
      // The number may come back unchanged or empty, but not altered. It is taken out of given, so
      // it is not written.
      if (number && number !== profileOf(records, login).business_user_mobile_number) {
        throw new Refusal('business_user_mobile_number must be the number with which you sign in');
      }
      if (language_id !== undefined) records.update('users', { language_id }, 'user_id', user_id);

      // An emptied field arrives as null and is stored as an empty text.
      const changes = Object.fromEntries(Object.entries(given).map(([name, value]) => [name, value ?? '']));
      if (changes.business_user_image_url) {
        changes.business_user_image_url = keepFile(records, business_id, changes.business_user_image_url as string);
      }
      // With the language alone no changes are left, and the update would have no column to set.
      if (Object.keys(changes).length > 0) records.update('business_users', changes, 'business_user_id', business_user_id);
      return {};
    },
  ),
};
