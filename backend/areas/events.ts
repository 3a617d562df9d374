/*
 * Registers app installations, checks the events they send and tells outdated apps of a newer
 * version. An installation gets a device_token when it registers. Events are compared with the
 * list of names but not stored, and several endpoints only check their fields and answer with an
 * empty object.
 */
import { randomUUID } from 'node:crypto';
import { eventNames } from '../data/eventNames.ts';
import { forAnyone, type Area } from '../endpoint.ts';
import { filledText, number, nullable, oneOf, optional, record, text, wholeNumber } from '../fields.ts';
import { Refusal, Reply } from '../reply.ts';

const LATEST_APP_VERSION = 101;

/**
 * An event's id is its position plus one, so new names belong at the end of the list; one put in
 * the middle would renumber those after it. In sync_device the values are bound in the order of
 * the fields, which must match the order of the columns. For a known fingerprint the update leaves
 * device_token alone, so the new UUID is dropped and the token given first is returned.
 */
export const events: Area = {
  'node events/get_all_events': forAnyone({}, () => ({
    events: eventNames.map((event_name, index) => ({ event_id: index + 1, event_name })),
  })),

  'node events/sync_device': forAnyone(
    {
      installation_fingerprint: filledText,
      device_type: oneOf('mobile', 'desktop'),
      app_version: wholeNumber,
      device_name: text,
      fcm_token: text,
    },
    (installation, { records }) =>
      records.row<{ device_token: string }>(
        `INSERT INTO installations
           (installation_fingerprint, device_type, app_version, device_name, fcm_token, device_token)
         VALUES (?, ?, ?, ?, ?, ?)
         ON CONFLICT (installation_fingerprint) DO UPDATE SET
           device_type = excluded.device_type, app_version = excluded.app_version,
           device_name = excluded.device_name, fcm_token = excluded.fcm_token
         RETURNING device_token`,
        ...Object.values(installation),
        randomUUID(),
      )!,
  ),

  'node events/sync_event': forAnyone(
    {
      app_version: wholeNumber,
      event_id: optional(number),
      event_name: text,
      event_payload: optional(record),
      device_token: text,
      business_user_id: optional(number),
      access_token: optional(text),
    },
    ({ app_version, event_id, event_name }) => {
      // An empty name passes here.
      if (event_name !== '' && !eventNames.includes(event_name)) {
        throw new Refusal(`event_name must be in the event list, which lacks "${event_name}"`);
      }
      // Id 3 is compared with the name at index 2. An id outside the list yields undefined, which
      // equals no name and is refused.
      if (event_id !== undefined && eventNames[event_id - 1] !== event_name) {
        throw new Refusal(`event_id must be that of "${event_name}"`);
      }
      // Version 101 or above is answered with {}, version 100 with the 414. This comes after the
      // checks above, so a wrong event is refused whatever the version.
      if (app_version >= LATEST_APP_VERSION) return {};
      return new Reply(414, 'A newer version is available', {
        mobile: { hard_refresh: false, hard_refresh_deeplink_url: '', latest_app_version: LATEST_APP_VERSION },
      });
    },
  ),

  'node events/capture_log': forAnyone({ log_stream: record, installation_fingerprint: text }, () => ({})),

  'node events/sync_app_installation_info': forAnyone({ device_token: text, is_app_in_foreground: () => undefined }, () => ({})),

  'node_crm crm/campaigns/log_notification_action': forAnyone(
    { action_type: number, template_id: nullable((value) => value) },
    () => ({}),
  ),

  'node_crm exotel/get_ov_support_numbers': forAnyone({}, () => ({
    support_numbers: [{ contact_number: '9000000900' }, { contact_number: '9000000901' }],
  })),
};
