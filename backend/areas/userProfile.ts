import { forBusiness, type Area } from '../endpoint.ts';

export const userProfile: Area = {
  'python business/get_user_profile': forBusiness({}, (_, { records, login }) => ({
    user_profile: records.row(
      `SELECT business_user_id, business_user_name, business_user_email, business_user_image_url,
         mobile_number AS business_user_mobile_number, language_id AS business_user_language_id
       FROM business_users JOIN users USING (user_id) WHERE business_user_id = ?`,
      login.business_user_id,
    ),
  })),
};
