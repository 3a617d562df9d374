/*
 * Links the phone to an open desktop and shows a user's notices. Scanned codes are stored in
 * desktop_codes once the key fits the desktop that is open. The notice endpoints all start from
 * noticesOf for the business and user of the login, which decides what can be seen, popped up or
 * marked.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, filledText, text, wholeNumber } from '../fields.ts';
import { keyOfOpenDesktop } from '../pages/desktop.ts';
import { Reply, Refusal } from '../reply.ts';
import { noticesOf } from '../trade/notices.ts';

export const notices: Area = {
  'node app/socket/check_socket_connection': forBusiness({}, () => {
    // Without an open desktop the answer is an empty object, not a refusal.
    const unique_key = keyOfOpenDesktop();
    return unique_key ? { unique_key } : {};
  }),

  'node app/socket/send_scanned_barcode': forBusiness(
    { unique_key: text, barcode: filledText },
    ({ unique_key, barcode }, { records }) => {
      // Compared again on each scan, because the desktop may have closed or changed since the
      // phone got its key.
      if (unique_key !== keyOfOpenDesktop()) throw new Refusal('No desktop waits for codes');
      records.insert('desktop_codes', { barcode });
      return {};
    },
  ),

  'node app/notification/get_current_notifications': forBusiness(
    {},
    (_, { records, login }) => new Reply(200, 'Success', noticesOf(records, login.business_id, login.business_user_id)),
  ),

  'node app/notification/get_popup_notification': forBusiness({}, (_, { records, login }) => {
    const waiting = noticesOf(records, login.business_id, login.business_user_id);
    // Takes the first that pops up and is still new, in the order noticesOf gives.
    const popup_notification = waiting.find(({ pops_up, is_new }) => pops_up && is_new);
    return popup_notification ? { popup_notification } : {};
  }),

  'node app/notification/update_notification_status': forBusiness(
    { user_notification_id: wholeNumber, is_dismissed: boolean },
    ({ user_notification_id, is_dismissed }, { records, login: { business_id, business_user_id } }) => {
      const mine = noticesOf(records, business_id, business_user_id);
      // Only a notice this user can see may be marked.
      if (!mine.some((notice) => notice.user_notification_id === user_notification_id)) {
        throw new Refusal('user_notification_id must be a notice of this user');
      }
      // The reader is taken from the login, not the request, and a row is written whether
      // is_dismissed is true or false.
      records.run(
        'INSERT OR REPLACE INTO notice_readers (user_notification_id, business_user_id, is_dismissed) VALUES (?, ?, ?)',
        user_notification_id,
        business_user_id,
        is_dismissed,
      );
      return {};
    },
  ),
};
