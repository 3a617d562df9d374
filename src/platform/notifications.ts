import { AppState } from 'react-native';
import * as Push from 'expo-notifications';
import * as TaskManager from 'expo-task-manager';
import notifee, {
  EventType,
  type AndroidChannel,
  type Event,
  type Notification,
  type NotificationPressAction,
} from 'react-native-notify-kit';

export { EventType };
export type { AndroidChannel, Event, Notification };

// The service takes `launchActivity` for the name of a class to start, while the back ends write the link to
// open there. So the links travel in the notification's data, and events get them back in their place.
const LINKS = 'pressLinks';
const START_APPLICATION = 'default';

// From the build's settings. The service would take the application's icon, of which the system shows a blank square.
const SMALL_ICON = 'notification_icon';

function storeLinks(notification: Notification): Notification {
  const links: Record<string, string> = {};
  const store = (pressAction: NotificationPressAction, key: string) => {
    if (!pressAction.launchActivity) return pressAction;
    if (pressAction.launchActivity !== START_APPLICATION) links[key] = pressAction.launchActivity;
    return { ...pressAction, launchActivity: START_APPLICATION };
  };

  const android = { smallIcon: SMALL_ICON, ...notification.android };
  if (android.pressAction) android.pressAction = store(android.pressAction, '');
  android.actions &&= android.actions.map((action) => ({
    ...action,
    pressAction: store(action.pressAction, action.pressAction.id),
  }));
  return { ...notification, android, data: { ...notification.data, [LINKS]: JSON.stringify(links) } };
}

function restoreLinks({ type, detail }: Event): Event {
  const { notification, pressAction } = detail;
  const stored = notification?.data?.[LINKS];
  const links = (typeof stored === 'string' ? JSON.parse(stored) : {}) as Record<string, string>;
  const restored = { ...detail };
  if (pressAction) {
    const key = type === EventType.ACTION_PRESS ? pressAction.id : '';
    restored.pressAction = { ...pressAction, launchActivity: links[key] };
  }
  if (notification?.android?.pressAction) {
    const ownAction = { ...notification.android.pressAction, launchActivity: links[''] };
    restored.notification = { ...notification, android: { ...notification.android, pressAction: ownAction } };
  }
  return { type, detail: restored };
}

/** Only the handler installed last is called. */
export const onBackgroundEvent = (handler: (event: Event) => Promise<void>) =>
  notifee.onBackgroundEvent((event) => handler(restoreLinks(event)));

export const onForegroundEvent = (handler: (event: Event) => void) =>
  notifee.onForegroundEvent((event) => handler(restoreLinks(event)));

/** The service refuses members that are there but undefined. */
const withoutGaps = (channel: AndroidChannel) => JSON.parse(JSON.stringify(channel)) as AndroidChannel;

/**
 * Gives the id of the channel as the system has it. Its sound and importance stay as they were at first, even when it is
 * deleted and made anew. So they are part of the id: only where they change, another channel takes its place. The old one
 * goes with all its messages that nobody has read. One that the user has switched off stays: another would be on again.
 */
export async function openChannel(channel: AndroidChannel): Promise<string> {
  const ofKind = (await notifee.getChannels()).filter(({ id }) => id.slice(id.indexOf(':') + 1) === channel.id);
  const switchedOff = ofKind.find(({ blocked }) => blocked);
  const id = switchedOff?.id ?? `${[channel.sound, channel.importance].join()}:${channel.id}`;
  for (const other of ofKind) if (other.id !== id) await notifee.deleteChannel(other.id);
  return notifee.createChannel(withoutGaps({ ...channel, id }));
}

export const createChannels = (channels: AndroidChannel[]) => notifee.createChannels(channels.map(withoutGaps));

export const displayNotification = (notification: Notification) => notifee.displayNotification(storeLinks(notification));

export const cancelNotification = (id: string) => notifee.cancelNotification(id);

/** The key of the application server matters to a browser's push service only. */
export const getPushToken = async (_serverKey: string) => (await Push.getDevicePushTokenAsync()).data as string;

export type PushMessage = { data?: Record<string, unknown> };
type PushHandler = (message: PushMessage) => Promise<void>;

const PUSH_TASK = 'push-message';
let onForeground: PushHandler | undefined;

/**
 * Takes the push messages. To be called while the application's script starts: a message may have started it,
 * without any window. Messages that come while the application is in front go to `onForegroundMessage` instead.
 */
export function onBackgroundMessage(onBackground: PushHandler) {
  TaskManager.defineTask<Push.NotificationTaskPayload>(PUSH_TASK, ({ data: message }) => {
    // The same task reports presses on notifications that the system showed by itself.
    if ('actionIdentifier' in message) return Promise.resolve();
    const handler = AppState.currentState === 'active' ? onForeground : undefined;
    return (handler ?? onBackground)(message);
  });
  Push.registerTaskAsync(PUSH_TASK).catch((error: unknown) => console.log('No push messages', error));
}

export function onForegroundMessage(handler: PushHandler) {
  onForeground = handler;
}

/** Called when the user opens a push that the system showed by itself. */
export function onTrayPushOpened(handler: () => void) {
  const subscription = Push.addNotificationResponseReceivedListener(handler);
  return () => subscription.remove();
}
