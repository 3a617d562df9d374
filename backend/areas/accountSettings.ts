/*
 * Reads and changes the settings row of the signed-in business, and empties the business of its
 * data through emptyBusiness. Each request works on the business_id of the login, never on one
 * that was sent.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { nullable, wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';
import { emptyBusiness } from '../trade/reset.ts';

const HOUR = 3600;

export const accountSettings: Area = {
  'python business/get_account_settings': forBusiness({}, (_, { records, login }) => ({
    setting: records.row('SELECT * FROM account_settings WHERE business_id = ?', login.business_id),
  })),

  'python business/update_account_settings': forBusiness(
    { auto_lock_timer_in_seconds: nullable(wholeNumber) },
    ({ auto_lock_timer_in_seconds }, { records, login }) => {
      // Both ends are allowed: 0 and 3600 pass, -1 and 3601 are refused. Null skips the check and
      // is stored as null.
      if (auto_lock_timer_in_seconds !== null && (auto_lock_timer_in_seconds < 0 || auto_lock_timer_in_seconds > HOUR)) {
        throw new Refusal('auto_lock_timer_in_seconds must be at most an hour');
      }
      records.update('account_settings', { auto_lock_timer_in_seconds }, 'business_id', login.business_id);
      return {};
    },
  ),

  'node app/business/reset_business_acc_data': forBusiness({}, (_, { records, login }) => {
    emptyBusiness(records, login.business_id);
    return {};
  }),
};
