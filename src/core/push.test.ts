/*
 * Runs pushed messages and notification events through the push code, with the notification
 * service, the sound files and the back end mocked. A message goes in as JSON text and is judged
 * by the channels created or deleted and by the notification displayed last. The platform layer in
 * between is the real one, so channel ids, deletions and the way of a link through a notification
 * are tested along with it.
 */
import notifee, { EventType, type Event, type Notification } from 'react-native-notify-kit';

import { fetchAPI } from '@/api/fetchAPI';
import { navigateToDeepLink } from '@/navigation/navigation';
import { onForegroundEvent } from '@/platform/notifications';
import { downloadSoundFile, findSoundFile } from '@/platform/soundFiles';

import { downloadCustomSound, handleNotification, onBackgroundMessageReceived } from './push';
import { SoundManager } from './sound';

jest.mock('@/navigation/navigation', () => ({ navigateToDeepLink: jest.fn() }));
jest.mock('@/api/fetchAPI', () => ({ fetchAPI: jest.fn(async () => ({ statusCode: 200, data: {} })) }));
jest.mock('@/platform/soundFiles', () => ({ findSoundFile: jest.fn(), downloadSoundFile: jest.fn() }));
jest.mock('@/platform/notifications', () => jest.requireActual('@/platform/notifications'));
// The constants, such as EventType, come from the real package, the service itself does not.
// createChannel answers with the id it was given, and that id must end up on the notification.
jest.mock('react-native-notify-kit', () => ({
  __esModule: true,
  ...jest.requireActual('react-native-notify-kit/dist/types/Notification'),
  default: {
    deleteChannel: jest.fn(),
    createChannel: jest.fn(async ({ id }: { id: string }) => id),
    getChannels: jest.fn(async () => []),
    displayNotification: jest.fn(),
    cancelNotification: jest.fn(),
    onForegroundEvent: jest.fn(),
  },
}));
jest.mock('expo-notifications', () => ({}));
jest.mock('expo-task-manager', () => ({}));

const service = notifee as unknown as {
  [operation in 'deleteChannel' | 'createChannel' | 'getChannels' | 'cancelNotification']: jest.Mock;
} & {
  displayNotification: jest.Mock<void, [Notification]>;
  onForegroundEvent: jest.Mock<void, [(event: Event) => void]>;
};
const message = (android: object, rest: object = {}) => ({
  data: { notifee: JSON.stringify({ data: { id: 'n', title: 'Bill ₹999', data: { templateId: 't' }, ...rest, android } }) },
});
const channel = { channelId: '7', channelName: 'Dues', importance: 4 };
const shown = () => service.displayNotification.mock.lastCall?.[0];

let deviceLog: jest.SpyInstance;
beforeEach(() => {
  jest.clearAllMocks();
  deviceLog = jest.spyOn(console, 'log').mockImplementation();
});

test.each([
  [
    'the default sound, an empty icon, a style without a picture',
    { is_default_sound: true, soundUri: 'https://s/x', sound: 'x', largeIcon: '', style: { type: 0 }, vibration: true },
    { id: 'default,4:7', name: 'Dues', importance: 4, sound: 'default', vibration: true },
    { is_default_sound: true, sound: 'default', vibration: true },
  ],
  [
    'a custom sound, an icon, a picture',
    { soundUri: 'https://s/x', sound: 'x', largeIcon: 'https://i', style: { type: 0, picture: 'https://p' } },
    { id: ',4:7', name: 'Dues', importance: 4 },
    { soundUri: 'https://s/x', sound: 'x', largeIcon: 'https://i', style: { type: 0, picture: 'https://p' } },
  ],
])('a message with %s', async (_, settings, expectedChannel, expectedSettings) => {
  await onBackgroundMessageReceived(message({ ...channel, ...settings }));
  // An id is made of the channel's sound, importance and kind, as in `default,4:7`; a custom sound
  // leaves the first part empty. The strict comparison counts undefined keys too, so settings that
  // the message lacks must be left out.
  expect(service.createChannel.mock.calls).toStrictEqual([[expectedChannel]]);
  expect(shown()).toMatchObject({ id: 'n', title: 'Bill ₹999' });
  expect(shown()?.android).toStrictEqual({
    smallIcon: 'notification_icon',
    ...channel,
    channelId: expectedChannel.id,
    ...expectedSettings,
  });
  expect(JSON.stringify(deviceLog.mock.calls)).not.toContain('999');
});

test('a message leaves the unread ones of its kind, unless it sounds otherwise or matters more', async () => {
  // As the system does it: the messages go with their channel.
  let unread: { title: string; id: string }[] = [];
  service.getChannels.mockImplementation(async () => unread);
  service.deleteChannel.mockImplementation(async (id: string) => {
    unread = unread.filter((one) => one.id !== id);
  });
  const after = async (title: string, settings: object) => {
    await onBackgroundMessageReceived(message({ ...channel, ...settings }));
    unread = [...unread, { title, id: shown()!.android!.channelId! }];
    return unread.map((one) => one.title).join();
  };
  // b keeps a's channel `,4:7`, as name and vibration are not part of the id. c makes it `,3:7`
  // and d `default,3:7`, and each time the channel before goes with its messages. The offer's
  // `,4:17` ends in 7 as well, so a kind has to be matched as a whole.
  expect(await after('offer', { channelId: '17' })).toBe('offer');
  expect(await after('a', {})).toBe('offer,a');
  expect(await after('b', { channelName: 'Due today', vibration: false })).toBe('offer,a,b');
  expect(await after('c', { importance: 3 })).toBe('offer,c');
  expect(await after('d', { importance: 3, is_default_sound: true })).toBe('offer,d');
  // Clearing the mocks before each test leaves implementations in place, so later tests would
  // still find these channels.
  service.getChannels.mockResolvedValue([]);
});

test('a kind that the user has switched off stays so, however its next message sounds, until it is switched on', async () => {
  for (const [blocked, id] of [
    [true, ',4:7'],
    [false, 'default,3:7'],
  ]) {
    // While the old channel is blocked, the message goes onto it, as a new `default,3:7` would
    // come switched on. Once it is unblocked, the new one is used and the old one deleted. Calls
    // add up over both rounds, hence 0 and then 1.
    service.getChannels.mockResolvedValueOnce([{ id: ',4:7', blocked }]);
    await onBackgroundMessageReceived(message({ ...channel, importance: 3, is_default_sound: true }));
    expect(shown()?.android?.channelId).toBe(id);
    expect(service.deleteChannel).toHaveBeenCalledTimes(blocked ? 0 : 1);
  }
});

// The silent channel is still created, and its number 10 is matched as text. A missing text and
// broken JSON both throw in JSON.parse and are caught; `null` does parse, but has no channel.
test.each([
  ['on the silent channel', message({ ...channel, channelId: 10 }), 1],
  ['without a channel', message({}), 0],
  ['without a notification', { data: {} }, 0],
  ['that is no JSON', { data: { notifee: '{' } }, 0],
  ['that is null', { data: { notifee: 'null' } }, 0],
])('a message %s shows nothing', async (_, pushed, channels) => {
  await onBackgroundMessageReceived(pushed);
  expect(service.createChannel).toHaveBeenCalledTimes(channels);
  expect(service.displayNotification).not.toHaveBeenCalled();
});

test('a sound is fetched once, and never under a name that leads out of its folder', async () => {
  for (const sound of ['', '../x', 'a/b', 'a\\b', '..']) {
    await onBackgroundMessageReceived(message({ ...channel, soundUri: 'https://s/x', sound }));
  }
  // A refused name costs the message its sound download, not its display.
  expect(service.displayNotification).toHaveBeenCalledTimes(5);
  expect(findSoundFile).not.toHaveBeenCalled();
  expect(downloadSoundFile).not.toHaveBeenCalled();

  jest.mocked(downloadSoundFile).mockRejectedValueOnce(new Error('gone')).mockResolvedValueOnce('file://x.mp3');
  // A failed download is swallowed and not remembered, so the second call tries again. The third
  // finds the file and downloads nothing, which leaves two downloads in total.
  await expect(downloadCustomSound('https://s/x', 'x')).resolves.toBeUndefined();
  await expect(downloadCustomSound('https://s/x', 'x')).resolves.toBe('file://x.mp3');
  jest.mocked(findSoundFile).mockReturnValueOnce('file://x.mp3');
  await expect(downloadCustomSound('https://s/x', 'x')).resolves.toBe('file://x.mp3');
  expect(jest.mocked(downloadSoundFile).mock.calls).toEqual(Array(2).fill(['https://s/x', 'x.mp3']));
});

const actions = [
  { title: 'Open', pressAction: { id: 'open', launchActivity: 'orvanta://sale/add' } },
  { title: 'Close', pressAction: { id: 'dismiss' } },
];
test.each([
  ['a press', EventType.PRESS, 'default', 'orvanta://purchase/add', 0],
  ['an action', EventType.ACTION_PRESS, 'open', 'orvanta://sale/add', 0],
  ['the action that closes', EventType.ACTION_PRESS, 'dismiss', undefined, 1],
  ['a dismissal', EventType.DISMISSED, undefined, undefined, 0],
])('%s: reported, any sound stopped, its link opened', async (_, type, pressed, link, cancelled) => {
  const stopSound = jest.spyOn(SoundManager, 'stopSound');
  await onBackgroundMessageReceived(
    message({ ...channel, pressAction: { id: 'default', launchActivity: 'orvanta://purchase/add' }, actions }),
  );
  // The service would look for a class of the link's name.
  const { android } = shown()!;
  const pressActions = [android!.pressAction!, ...android!.actions!.map((action) => action.pressAction)];
  expect(pressActions.map((action) => action.launchActivity)).toEqual(['default', 'default', undefined]);

  // The event brings back the notification as it was shown, so the platform layer must restore the
  // link before handleNotification reads it from launchActivity. The listener returns nothing, so
  // the promise is kept here; otherwise the checks could run before the handling has ended.
  let handled: Promise<void> | undefined;
  onForegroundEvent(({ type: kind, detail }) => {
    handled = handleNotification(kind, detail);
  });
  const pressAction = pressActions.find((action) => action.id === pressed);
  service.onForegroundEvent.mock.lastCall![0]({ type, detail: { notification: shown(), pressAction } } as Event);
  await handled;

  expect(fetchAPI).toHaveBeenCalledWith(
    'crm/campaigns/log_notification_action',
    { action_type: type, template_id: 't' },
    'node_crm',
  );
  expect(stopSound).toHaveBeenCalled();
  // Without a call there is no lastCall, so an undefined link means that nothing was opened.
  expect(jest.mocked(navigateToDeepLink).mock.lastCall?.[0]).toBe(link);
  expect(service.cancelNotification).toHaveBeenCalledTimes(cancelled);
});
