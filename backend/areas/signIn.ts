import { randomUUID } from 'node:crypto';
import { findLogin, findSession, forAnyone, forUser, type Area, type Session } from '../endpoint.ts';
import { boolean, filledText, mobileNumber, nullable, oneOf, optional, orSay, record, text, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal, Reply } from '../reply.ts';
import { ONE_TIME_PASSWORD } from '../samples.ts';

/** The phone sends it as it was typed. */
const typedNumber = orSay(mobileNumber, 'Please enter valid mobile number');

type Device = { business_user_id: number; installation_fingerprint?: string; is_logged_out: boolean };
type Entry = { business_id: number; business_user_id: number; business_user_role_id: number; is_banned: boolean };

const businessesOf = (records: Records, user_id: number) =>
  records.rows<Entry>(
    'SELECT * FROM business_entries WHERE user_id = ? ORDER BY business_last_logged_in DESC, business_id',
    user_id,
  );

export function startSession(records: Records, session: Session) {
  const auth_token = randomUUID();
  records.insert('user_sessions', { ...session, auth_token });
  return auth_token;
}

/** Only a one-time password starts the next session. */
const endSessions = (
  records: Records,
  { user_id, installation_fingerprint }: Pick<Session, 'user_id' | 'installation_fingerprint'>,
) =>
  records.run('DELETE FROM user_sessions WHERE installation_fingerprint = ? AND user_id = ?', installation_fingerprint, user_id);

const whyNoUnlock = (records: Records, mobile_number: string, installation_fingerprint: string) =>
  records.row(
    `SELECT 1 FROM user_devices JOIN business_users USING (business_user_id) JOIN users USING (user_id)
     WHERE mobile_number = ? AND installation_fingerprint = ? AND is_deleted`,
    mobile_number,
    installation_fingerprint,
  )
    ? 'Your login on this phone was deleted. Please login again with a one-time password'
    : 'Please login with a one-time password';

/** The record of one of the user's businesses, as lists of businesses carry it. */
export function businessEntry(records: Records, user_id: number, business_id: number) {
  const entry = businessesOf(records, user_id).find((business) => business.business_id === business_id);
  if (!entry) throw new Refusal('You do not work in this business');
  return entry;
}

export const signIn: Area = {
  'node authenticate/otp/send_login_otp': forAnyone(
    {
      mobile_number: typedNumber,
      is_whatsapp_opted: optional(boolean),
      device_type: optional(oneOf('mobile', 'desktop')),
      mobile_user_auth: optional(record),
    },
    () => ({ back_to_login_screen: false }),
  ),

  'node authenticate/authenticate_device_user': forAnyone(
    {
      mobile_number: typedNumber,
      mobile_number_otp: optional(text),
      business_user_language_id: wholeNumber,
      installation_fingerprint: filledText,
      device_type: oneOf('mobile', 'desktop'),
      device_token: text,
      device_name: text,
    },
    (request, { records, body }) => {
      const { mobile_number, mobile_number_otp, business_user_language_id: language_id } = request;
      const { installation_fingerprint, device_type, device_name } = request;
      // An unlock: number and fingerprint are no secrets, the token of an earlier sign-in is one.
      if (mobile_number_otp === undefined) {
        const former = findSession(body, records);
        const isOwn =
          former?.installation_fingerprint === installation_fingerprint &&
          records.row('SELECT 1 FROM users WHERE user_id = ? AND mobile_number = ?', former.user_id, mobile_number);
        if (!isOwn) throw new Refusal(whyNoUnlock(records, mobile_number, installation_fingerprint));
      }
      if (mobile_number_otp !== undefined && mobile_number_otp !== ONE_TIME_PASSWORD) {
        throw new Refusal('Incorrect OTP. Please try again');
      }
      const { user_id } = records.row<{ user_id: number }>(
        `INSERT INTO users (mobile_number, language_id) VALUES (?, ?)
         ON CONFLICT (mobile_number) DO UPDATE SET language_id = excluded.language_id RETURNING user_id`,
        mobile_number,
        language_id,
      )!;
      const session = { user_id, installation_fingerprint, device_type, device_name };
      const isKnown = businessesOf(records, user_id).length > 0;
      return new Reply(isKnown ? 200 : 202, 'Success', { auth_token: startSession(records, session) });
    },
  ),

  'node authenticate/get_user_businesses': forUser({}, (_, { records, session }) => ({
    businesses: businessesOf(records, session.user_id),
  })),

  'node authenticate/get_business_user_access': forUser({ business_id: wholeNumber }, ({ business_id }, { records, session }) => {
    const { user_id, installation_fingerprint, device_type, device_name } = session;
    const { business_user_id, is_banned } = businessEntry(records, user_id, business_id);
    if (is_banned) throw new Refusal('This business is closed. Please contact support');

    // A login keeps its token for life: requests still on their way must not be refused.
    const login = records.row<{ access_token: string; is_logged_out: boolean }>(
      'SELECT * FROM user_devices WHERE business_user_id = ? AND installation_fingerprint = ?',
      business_user_id,
      installation_fingerprint,
    );
    if (!login || login.is_logged_out) {
      const { used, device_limit } = records.row<{ used: number; device_limit: number }>(
        `SELECT device_limit, (SELECT count(*) FROM user_devices JOIN business_users USING (business_user_id)
             WHERE business_id = businesses.business_id AND NOT is_logged_out) AS used
           FROM businesses WHERE business_id = ?`,
        business_id,
      )!;
      if (used >= device_limit) {
        records.run('UPDATE users SET refused_business_id = ? WHERE user_id = ?', business_id, user_id);
        return new Reply(401, `Only ${device_limit} devices can be logged in to this business`);
      }
    }
    const access_token = login?.access_token ?? randomUUID();
    records.run(
      `INSERT INTO user_devices (access_token, business_user_id, installation_fingerprint, device_type,
           device_name, last_logged_in) VALUES (?, ?, ?, ?, ?, ?)
         ON CONFLICT (business_user_id, installation_fingerprint) DO UPDATE SET
           device_type = excluded.device_type, device_name = excluded.device_name,
           last_logged_in = excluded.last_logged_in, is_logged_out = 0, is_deleted = 0`,
      access_token,
      business_user_id,
      installation_fingerprint,
      device_type,
      device_name,
      new Date().toISOString(),
    );
    records.run('UPDATE users SET refused_business_id = NULL WHERE user_id = ?', user_id);
    return { access_token, is_orvanta_user: true };
  }),

  'node authenticate/get_users_devices': forUser(
    { is_max_logins_reached: optional(boolean), business_id: nullable(wholeNumber) },
    ({ is_max_logins_reached, business_id }, { records, session, body }) => {
      // At the device limit the request may still carry the token of the business opened before.
      const { refused_business_id } = records.row<{ refused_business_id: number | null }>(
        'SELECT refused_business_id FROM users WHERE user_id = ?',
        session.user_id,
      )!;
      const business = (is_max_logins_reached && refused_business_id) || findLogin(body, records)?.business_id || business_id;
      if (!business) throw new Refusal('business_id must name a business while no access_token is held');
      const { business_user_role_id: role } = businessEntry(records, session.user_id, business);
      const users = records.rows<{ business_user_id: number }>(
        `SELECT business_user_id, business_user_name, business_user_mobile_number, business_user_role_id
         FROM business_entries WHERE business_id = ? ORDER BY business_user_role_id, business_user_id`,
        business,
      );
      const devices = records.rows<Device>(
        `SELECT user_device_id, device_type, device_name, last_logged_in, is_logged_out,
           installation_fingerprint, business_user_id, business_user_role_id
         FROM user_devices JOIN business_users USING (business_user_id)
         WHERE business_id = ? AND NOT is_deleted ORDER BY last_logged_in DESC`,
        business,
      );
      return {
        show_contact_owner: role > 2,
        devices: users.map((user) => ({
          ...user,
          devices: devices
            .filter(({ business_user_id }) => business_user_id === user.business_user_id)
            .map(({ installation_fingerprint, ...device }) => ({
              ...device,
              is_logged_in: !device.is_logged_out,
              is_current_device: installation_fingerprint === session.installation_fingerprint,
            })),
        })),
      };
    },
  ),

  'node authenticate/logout': forUser(
    { logout_device_id: wholeNumber, is_delete: nullable(boolean) },
    ({ logout_device_id, is_delete }, { records, session }) => {
      const device = records.row<Entry & Pick<Session, 'user_id' | 'installation_fingerprint'> & { is_logged_out: boolean }>(
        `SELECT business_id, business_user_role_id, user_id, installation_fingerprint, is_logged_out
         FROM user_devices JOIN business_users USING (business_user_id)
         WHERE user_device_id = ? AND NOT is_deleted`,
        logout_device_id,
      );
      if (!device) throw new Refusal('logout_device_id must be a listed device');
      const { business_user_role_id: role } = businessEntry(records, session.user_id, device.business_id);
      if (role !== 1 && role >= device.business_user_role_id && device.user_id !== session.user_id) {
        throw new Refusal('You cannot log out this device');
      }
      if (is_delete && !device.is_logged_out) throw new Refusal('Log out the device before deleting it');
      const change = is_delete ? 'is_deleted' : 'is_logged_out';
      records.run(`UPDATE user_devices SET ${change} = 1 WHERE user_device_id = ?`, logout_device_id);
      // Whoever is only logged out unlocks, and learns of it. A phone that is listed nowhere any more may be a lost one.
      if (is_delete) endSessions(records, device);
      return {};
    },
  ),

  'node authenticate/logout_device': forUser({}, (_, { records, session }) => {
    const { user_id, installation_fingerprint } = session;
    records.run(
      `DELETE FROM user_devices WHERE installation_fingerprint = ? AND business_user_id IN
         (SELECT business_user_id FROM business_users WHERE user_id = ?)`,
      installation_fingerprint,
      user_id,
    );
    endSessions(records, session);
    return {};
  }),
};
