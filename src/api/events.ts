import type { EventDefinition } from '@/store/events';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export const getEventDefinitions = () =>
  fetchAPI<{ events: EventDefinition[] }>(apiEndpoints.marketing_get_all_events, {}, 'node');

/** What the back end says about the application's own version, with status 414. */
export type UpdateVerdict = {
  hard_refresh?: boolean;
  hard_refresh_deeplink_url?: string;
  latest_app_version?: number;
};

export const syncEvent = (request: {
  event_id: number | undefined;
  event_name: string;
  event_payload: object | undefined;
  device_token: string | undefined;
  business_user_id: number | undefined;
  access_token: string | undefined;
}) => fetchAPI<{ mobile: UpdateVerdict; access_token: string }>(apiEndpoints.marketing_sync_event, request, 'node');

export const syncDevice = (request: {
  installation_fingerprint: string;
  device_type: 'mobile';
  app_version: number;
  device_name: string;
  fcm_token: string;
}) => fetchAPI<{ device_token: string }>(apiEndpoints.events_sync_device, request, 'node');

export const syncSession = (request: {
  session_id: string | null;
  session_mode: 'create' | 'heartbeat';
  installation_fingerprint: string;
  mobile_number?: number | string;
  email_address?: string;
  fcm_token?: string;
}) => fetchAPI<{ session: { session_id: string } }>(apiEndpoints.marketing_sync_session, request, 'node');

export const captureLog = (request: { log_stream: unknown; installation_fingerprint: string }) =>
  fetchAPI(apiEndpoints.capture_log, request, 'node');

export const syncAppInstallationInfo = (request: { device_token: string; is_app_in_foreground: unknown }) =>
  fetchAPI(apiEndpoints.events_track_app_installs, request, 'node');

export const logNotificationAction = (request: { action_type: number; template_id: unknown }) =>
  fetchAPI(apiEndpoints.log_notification_action, request, 'node_crm');

type PushChannel = {
  channel_id: number | string;
  channel_name: string;
  channel_description?: string;
  channel_importance?: number;
  custom_sound_file_url?: string;
  is_vibration_enabled?: boolean;
};

export const getPushAppChannels = () =>
  fetchAPI<{ android_channels: PushChannel[] }>(apiEndpoints.marketing_get_push_app_channels, {}, 'node');
