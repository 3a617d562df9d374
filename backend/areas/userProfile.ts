import { forBusiness, type Area } from '../endpoint.ts';
import { emailAddress, emptyOr, filledText, optional, orSay, readGiven, text, wholeNumber } from '../fields.ts';
import { keepFile } from '../files.ts';
import { Refusal } from '../reply.ts';

export const userProfile: Area = {
  'python business/get_user_profile': forBusiness({}, (_, { records, login }) => ({
    user_profile: records.row(
      `SELECT business_user_id, business_user_name, business_user_email, business_user_image_url,
         mobile_number AS business_user_mobile_number, language_id AS business_user_language_id
       FROM business_users JOIN users USING (user_id) WHERE business_user_id = ?`,
      login.business_user_id,
    ),
  })),

  // Also asked with the language alone.
  'python business/update_user_profile': forBusiness(
    { business_user_language_id: optional(wholeNumber), business_user_mobile_number: emptyOr(text) },
    ({ business_user_language_id: language_id, business_user_mobile_number }, { records, login, body }) => {
      const { business_user_id, business_id, user_id } = login;
      const { mobile_number } = records.row<{ mobile_number: string }>('SELECT * FROM users WHERE user_id = ?', user_id)!;
      if (business_user_mobile_number !== null && business_user_mobile_number !== mobile_number) {
        throw new Refusal('business_user_mobile_number must be the number with which you sign in');
      }
      if (language_id !== undefined) records.update('users', { language_id }, 'user_id', user_id);

      const given = readGiven<string | null>(
        {
          business_user_name: orSay(filledText, 'Please enter your name'),
          business_user_email: orSay(emptyOr(emailAddress), 'Please enter valid email address'),
          business_user_image_url: emptyOr(text),
        },
        body,
      );
      const changes = Object.fromEntries(Object.entries(given).map(([name, value]) => [name, value ?? '']));
      if (changes.business_user_image_url) {
        changes.business_user_image_url = keepFile(records, business_id, changes.business_user_image_url);
      }
      if (Object.keys(changes).length > 0) records.update('business_users', changes, 'business_user_id', business_user_id);
      return {};
    },
  ),
};
