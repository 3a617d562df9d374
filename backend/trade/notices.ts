/*
 * Writes notices into the `notices` table and reads back the inbox of one user. A notice without a
 * user belongs to the whole business, while `notice_readers` holds per user what became of it, so
 * one colleague's dismissal hides nothing from the others.
 */
import { addressOf } from '../data/content.ts';
import type { Records } from '../records.ts';

type Notice = {
  title: string;
  subtitle: string;
  body: string;
  press_action_url?: string;
  btn_1_label?: string;
  btn_1_action_url?: string;
  banner_image_url?: string;
  ticket_id?: number;
  pops_up?: boolean;
  created_on?: string;
};

/** Puts a notice into the inbox of one user, or of everybody in the business. */
export const notify = (records: Records, business_id: number, notice: Notice, business_user_id?: number) =>
  records.insert('notices', { business_id, ...(business_user_id && { business_user_id }), ...notice });

/**
 * ISO text in UTC sorts as text in order of time, which the inbox relies on. With 50 and 3 hours,
 * the notice on purchase bills stands above the one on the desktop.
 */
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();

/** What every business finds in its inbox at first. */
export function addAnnouncements(records: Records, business_id: number) {
  notify(records, business_id, {
    title: 'The same shop on a larger screen',
    subtitle: 'Desktop',
    body: 'Bill on your computer while your phone scans the packs. Both work on the same books.',
    banner_image_url: addressOf('notice-desktop'),
    press_action_url: 'orvanta://home/desktop-app',
    created_on: hoursAgo(50),
  });
  notify(records, business_id, {
    title: 'Purchase bills can be photographed',
    subtitle: 'Purchases',
    body: 'Take a picture of the bill that came with the goods, check the items, and they are in stock.',
    press_action_url: 'orvanta://purchase/add-scan',
    btn_1_label: 'Try It',
    btn_1_action_url: 'orvanta://purchase/add-scan',
    created_on: hoursAgo(3),
  });
}

export const noticesOf = (records: Records, business_id: number, business_user_id: number) =>
  records.rows<{ is_new: boolean; pops_up: boolean; press_action_url: string; user_notification_id: number }>(
    `SELECT n.*, is_dismissed IS NULL AS is_new, '#60096A' AS new_icon_color, 'Dismiss' AS dismiss_btn_label
     FROM notices n LEFT JOIN notice_readers r
       ON r.user_notification_id = n.user_notification_id AND r.business_user_id = ?
     WHERE business_id = ? AND coalesce(n.business_user_id, ?) = ? AND NOT coalesce(is_dismissed, 0)
     ORDER BY created_on DESC`,
    business_user_id,
    business_id,
    business_user_id,
    business_user_id,
  );
