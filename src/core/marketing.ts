/*
 * Reports events, the installation and the marketing session to the back end and writes what the
 * replies say into the store, from which the next request takes its tokens and ids. The reply to
 * an event sets or clears the update banners; a 403 can also renew the access token and start a
 * new registration, which in turn sends an event. Event ids are looked up by name in the stored
 * list, so an event tracked before that list is loaded goes out without an id.
 */
import { App_Version_Code, WEB_PUSH_KEY } from '@/api/config';
import { isUnanswered } from '@/api/fetchAPI';
import { getEventDefinitions, syncDevice, syncEvent, syncSession, type UpdateVerdict } from '@/api/events';
import { watchSignIn } from '@/core/signIn';
import { rootNavigate } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { logAppEvent, logUsageEvent } from '@/platform/analytics';
import { deviceName } from '@/platform/device';
import { getPushToken } from '@/platform/notifications';
import { store } from '@/store';
import { set_latest_version, setDeviceToken, setFcmToken } from '@/store/device';
import { setEventsMetaData } from '@/store/events';
import { setMarketingSessionId } from '@/store/marketingEvents';
import { updatePassport } from '@/store/passport';
import { set_hard_refresh_banner_flag, set_soft_refresh_banner_flag } from '@/store/updateModal';

/** Loads the list of events; a stored list is never replaced. */
export async function getAllEvents() {
  const { data, statusCode } = await getEventDefinitions();
  if (statusCode !== 200) return [];
  const events = data.events ?? [];
  // The caller gets the freshly loaded list even where the store keeps its earlier one.
  if (store.getState().events.length === 0) store.dispatch(setEventsMetaData(events));
  return events;
}

/** Records what the user did. Screens start it and go on; it never rejects. */
export const trackMarketingEvent = (name: string, payload?: object) =>
  sendEvent(name, payload, false).catch((error: unknown) => console.log('Event not sent', error));

/** Registers this installation with the back end, which gives it its device token. */
export const sync_device_node = () => registerDevice(false);

async function sendEvent(event_name: string, event_payload: object | undefined, isRenewal: boolean) {
  const { events, device, business, passport } = store.getState();
  // Taken before the request: after the wait it could no longer tell that the user or business has
  // changed meanwhile, and a late token would land in the wrong passport.
  const isOpen = watchSignIn();
  const reply = await syncEvent({
    event_id: events.find((event) => event.event_name === event_name)?.event_id,
    event_name,
    event_payload,
    device_token: device.device_token,
    business_user_id: business.business_user.business_user_id,
    access_token: passport.access_token,
  });

  // Comes before the reply is judged, so analytics also count an event that the back end refused
  // or never answered.
  if (event_name !== '') {
    logUsageEvent(event_name);
    logAppEvent(event_name, 1, event_payload);
  }

  // A lost connection says nothing about versions.
  if (isUnanswered(reply)) return;
  const { data, statusCode } = reply;
  if (statusCode === 414) {
    applyUpdateVerdict(data.mobile ?? {});
    return;
  }
  // Any answer except 414 takes both banners away, a 403 or a server error included.
  setUpdateFlags(false, false);
  if (statusCode === 403) {
    // It renews one. While a business is only being opened there is none to renew.
    if (data.access_token && passport.access_token && isOpen())
      store.dispatch(updatePassport({ access_token: data.access_token }));
    // The registration sends an event itself: without the mark the two would start each other for ever.
    if (!isRenewal) void registerDevice(true);
  }
}

function setUpdateFlags(isForced: boolean, isOptional: boolean) {
  store.dispatch(set_hard_refresh_banner_flag(isForced));
  store.dispatch(set_soft_refresh_banner_flag(isOptional));
}

function applyUpdateVerdict({ hard_refresh, hard_refresh_deeplink_url, latest_app_version }: UpdateVerdict) {
  // Without a clear yes or no, as in the empty object that replaces a missing verdict, the banners
  // stay as they are.
  if (typeof hard_refresh !== 'boolean') return;
  // A forced update without an address to lead to goes on below and is treated like an optional
  // one.
  if (hard_refresh && hard_refresh_deeplink_url) {
    setUpdateFlags(true, false);
    rootNavigate(HomeScreens.ScrHome);
    return;
  }
  const latest = latest_app_version == null ? undefined : Number(latest_app_version);
  store.dispatch(set_latest_version(latest));
  // Written as a negation so that NaN, from a version that is no number, stops here too; `latest
  // <= App_Version_Code` would let it pass.
  if (latest === undefined || !(latest > App_Version_Code)) return;
  const { ignore_soft_update_version } = store.getState().device;
  // Dismissing holds up to the version that was dismissed: with 42 ignored, a latest version of 42
  // stays quiet and 43 shows the banner again.
  const isDismissed = ignore_soft_update_version !== undefined && ignore_soft_update_version >= latest;
  setUpdateFlags(false, !isDismissed);
}

async function registerDevice(isRenewal: boolean) {
  const fcm_token = (await get_fcm_token()) || '';
  const { data, statusCode } = await syncDevice({
    installation_fingerprint: store.getState().device.installation_fingerprint,
    device_type: 'mobile',
    app_version: App_Version_Code,
    device_name: deviceName(),
    fcm_token,
  });
  if (statusCode !== 200) return;
  // Must come before the event below, which reads the device token from the store as soon as it
  // starts.
  store.dispatch(setDeviceToken(data.device_token ?? ''));
  void sendEvent('', undefined, isRenewal); // its reply brings the update verdict
}

/** The push token: asked for once, then kept. Nothing when the push service fails. */
export async function get_fcm_token() {
  const { fcm_token } = store.getState().device;
  if (fcm_token) return fcm_token;
  try {
    const token = await getPushToken(WEB_PUSH_KEY);
    // An empty token is not stored, so the next call asks the push service again.
    if (token) store.dispatch(setFcmToken(token));
    return token || '';
  } catch {
    return undefined;
  }
}

const sync_session_modes = { create: 'create', heartbeat: 'heartbeat' } as const;

export async function syncMarketingSession(mode?: keyof typeof sync_session_modes) {
  const { marketingEvents, device, business } = store.getState();
  const { installation_fingerprint, fcm_token } = device;
  if (!installation_fingerprint) return;
  const { session_id } = marketingEvents;
  // Without a given mode, a stored session id means that the session goes on, and none means that
  // one has to be created.
  const session_mode = mode ?? (session_id ? sync_session_modes.heartbeat : sync_session_modes.create);
  const { business_user_mobile_number, business_user_email } = business.business_user;
  const { data, statusCode } = await syncSession({
    session_id,
    session_mode,
    installation_fingerprint,
    mobile_number: business_user_mobile_number || undefined,
    email_address: business_user_email || undefined,
    fcm_token: fcm_token || undefined,
  });
  // A heartbeat's reply never changes the stored id, even if it carries a session.
  if (statusCode === 200 && session_mode === sync_session_modes.create && data.session) {
    store.dispatch(setMarketingSessionId(data.session.session_id));
  }
}
