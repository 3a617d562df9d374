import { getPushAppChannels, logNotificationAction, syncAppInstallationInfo } from '@/api/events';
import { navigateToDeepLink } from '@/navigation/navigation';
import {
  cancelNotification,
  createChannels,
  displayNotification,
  EventType,
  openChannel,
  type AndroidChannel,
  type Event,
  type Notification,
  type PushMessage,
} from '@/platform/notifications';
import { downloadSoundFile, findSoundFile } from '@/platform/soundFiles';
import { store } from '@/store';

import { SoundManager } from './sound';

/** Messages on it only test whether the installation still receives any. */
const SILENT_CHANNEL = '10';

/** A notification as the back ends write it: with the settings of its channel. */
type PushNotification = Omit<Notification, 'android'> & {
  android?: Notification['android'] &
    Pick<AndroidChannel, 'importance' | 'vibration' | 'vibrationPattern'> & {
      channelName: string;
      is_default_sound?: boolean;
      soundUri?: string;
    };
};
type PushPayload = { data?: PushNotification } | null;

async function receiveMessage({ data }: PushMessage) {
  let payload: PushPayload;
  try {
    payload = JSON.parse(data?.notifee as string) as PushPayload;
  } catch {
    return;
  }
  // Only the ids: a message holds business data.
  console.log('Push message', payload?.data?.android?.channelId, payload?.data?.data?.templateId);
  await displayNotifeeNotification(payload);
}

export const onForegroundMessageReceived = receiveMessage;
export const onBackgroundMessageReceived = receiveMessage;

async function displayNotifeeNotification(payload: PushPayload) {
  const notification = payload?.data;
  const android = notification?.android;
  if (!android?.channelId) return;
  // Beside the rest, so that a slow download does not hold up the notification.
  const download = downloadCustomSound(android.soundUri, android.sound);
  try {
    const kind = String(android.channelId);
    const channelId = await openChannel({
      id: kind,
      name: android.channelName,
      importance: android.importance,
      sound: android.is_default_sound ? 'default' : undefined,
      vibration: android.vibration,
      vibrationPattern: android.vibrationPattern,
    });
    if (kind !== SILENT_CHANNEL) await displayNotification({ ...notification, android: { ...cleaned(android), channelId } });
  } catch (error) {
    console.log('Error:', error);
  }
  await download;
}

/** The service refuses an empty picture and a style without one. */
function cleaned(android: NonNullable<PushNotification['android']>) {
  const clean = { ...android };
  if (!clean.largeIcon) delete clean.largeIcon;
  if (!(clean.style as { picture?: string } | undefined)?.picture) delete clean.style;
  if (clean.is_default_sound) {
    delete clean.soundUri;
    clean.sound = 'default';
  }
  return clean;
}

/** The name comes with the message and becomes part of a path: it must not lead out of the folder. */
const isFileName = (name: string | undefined): name is string =>
  typeof name === 'string' && name !== '' && !/[/\\]|\.\./.test(name);

/** The local address of a custom sound, fetched once. */
export async function downloadCustomSound(url: string | undefined, name: string | undefined) {
  if (!isFileName(name)) return undefined;
  try {
    const fileName = `${name}.mp3`;
    return findSoundFile(fileName) ?? (url ? await downloadSoundFile(url, fileName) : undefined);
  } catch (error) {
    console.log('Error downloading sound file', error);
    return undefined;
  }
}

/** Takes every event of a notification, in the foreground and in the background. */
export async function handleNotification(type: Event['type'], { notification, pressAction }: Event['detail']) {
  update_notification_action(type, notification?.data?.templateId);
  SoundManager.stopSound();
  switch (type) {
    case EventType.PRESS:
      openLink(notification?.android?.pressAction?.launchActivity);
      break;
    case EventType.ACTION_PRESS:
      if (pressAction?.id !== 'dismiss') openLink(pressAction?.launchActivity);
      else if (notification?.id) await cancelNotification(notification.id);
      break;
    case EventType.APP_BLOCKED:
      if (notification?.android?.channelId === SILENT_CHANNEL) trackAppInstalls('');
      break;
    default:
  }
}

function openLink(link: string | undefined) {
  if (link) navigateToDeepLink(link);
}

function update_notification_action(action_type: number, template_id: unknown) {
  void logNotificationAction({ action_type, template_id });
}

function trackAppInstalls(is_app_in_foreground: unknown) {
  const { device_token } = store.getState().device;
  void syncAppInstallationInfo({ device_token, is_app_in_foreground });
}

/** Creates the channels that the back end lists. A channel is also made with the first message on it. */
export async function SyncPushAppChannels() {
  const { data, statusCode } = await getPushAppChannels();
  if (statusCode !== 200) return;
  const channels = (data.android_channels ?? []).map((channel) => ({
    id: String(channel.channel_id),
    name: channel.channel_name,
    description: channel.channel_description,
    importance: channel.channel_importance,
    sound: channel.custom_sound_file_url,
    soundURI: channel.custom_sound_file_url,
    vibration: channel.is_vibration_enabled,
    vibrationPattern: [200, 100, 300, 100, 200, 100],
    lights: true,
    lightColor: 'red',
  }));
  createChannels(channels).catch((error: unknown) => console.log('Error:', error));
}
