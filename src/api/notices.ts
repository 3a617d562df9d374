/*
 * Reads the current notices and the pop-up one, and reports what the user did with a notice by its
 * `user_notification_id`. No list is kept here, so callers look after their own copy.
 */
import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type Notice = {
  /**
   * The one member that is not optional; `reportNotice` needs it to name the notice.
   */
  user_notification_id: number;
  title?: string;
  subtitle?: string;
  body?: string;
  created_on?: string;
  is_new?: boolean;
  new_icon_color?: string;
  banner_image_url?: string;
  btn_1_label?: string;
  btn_1_action_url?: string;
  btn_2_label?: string;
  btn_2_action_url?: string;
  dismiss_btn_label?: string;
  press_action_url?: string;
  ticket_id?: number | null;
};

/** `data` itself is the list. */
export const getNotices = () => fetchAPI<Notice[]>(apiEndpoints.marketing_get_current_notifications, {}, 'node');

/**
 * `popup_notification` may be missing from the reply, so test for it before showing anything.
 */
export const getPopUpNotice = () =>
  fetchAPI<{ popup_notification?: Notice }>(apiEndpoints.marketing_get_popup_notification, {}, 'node');

/** Opened, or dismissed: then it leaves the list. */
export const reportNotice = (user_notification_id: number, is_dismissed: boolean) =>
  fetchAPI(apiEndpoints.marketing_update_notification_status, { user_notification_id, is_dismissed }, 'node');
