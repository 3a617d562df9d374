/*
 * Drives event tracking, device registration and the list of events against a faked back end and
 * the real store. `answer` sets the reply for each path and `api` records the calls; the tests
 * then read the store and the mocks. The store lives on from one test to the next, so a test first
 * sets the state that its outcome depends on.
 */
import type { APIResponse } from '@/api/fetchAPI';
import { rootNavigate } from '@/navigation/navigation';
import { countEvent } from '@/platform/crashReporter';
import { getPushToken } from '@/platform/notifications';
import { store } from '@/store';
import { set_latest_version, setFcmToken, setIgnoreSoftUpdateVersion } from '@/store/device';
import { setEventsMetaData } from '@/store/events';
import { updatePassport } from '@/store/passport';
import { set_hard_refresh_banner_flag, set_soft_refresh_banner_flag } from '@/store/updateModal';
import { answer, api, pathsAsked, reply } from '@test/backEnd';

import { get_fcm_token, getAllEvents, sync_device_node, trackMarketingEvent } from './marketing';

jest.mock('@/navigation/navigation', () => ({ rootNavigate: jest.fn() }));
jest.mock('@/api/fetchAPI');
jest.mock('@/platform/analytics', () => jest.requireActual('@/platform/analytics'));
jest.mock('@/platform/crashReporter', () => ({ countEvent: jest.fn() }));
jest.mock('@/platform/notifications', () => ({ getPushToken: jest.fn() }));

const EVENT = 'events/sync_event';
const DEVICE = 'events/sync_device';
/**
 * A timer of zero fires after the promise callbacks that are already waiting, which gives work
 * that nobody awaits a chance to run.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

let deviceLog: jest.SpyInstance;
beforeEach(() => {
  // This also drops the implementations of the mocks, so the replies and the silenced log have to
  // be set up again after it.
  jest.resetAllMocks();
  deviceLog = jest.spyOn(console, 'log').mockImplementation();
  answer({});
  store.dispatch(updatePassport({ access_token: 'shop' }));
});

/**
 * Status 414 carries the verdict on the installed build, under `mobile`.
 */
const verdict = (mobile: object) => reply(414, { mobile });
// oxfmt-ignore
test.each<[string, APIResponse<object>, number | undefined, object]>([
  ['any other reply', reply(200), undefined, { forced: false, optional: false }],
  ['no connection', reply(500), undefined, { forced: false, optional: false }],
  ['no verdict', verdict({}), undefined, { forced: true, optional: true }],
  ['a forced update', verdict({ hard_refresh: true, hard_refresh_deeplink_url: 'market://x', latest_app_version: 105 }), undefined, { forced: true, optional: false, screen: 'ScrHome' }],
  ['a forced update without an address', verdict({ hard_refresh: true, hard_refresh_deeplink_url: '', latest_app_version: 105 }), undefined, { forced: false, optional: true, latest: 105 }],
  ['this very build', verdict({ hard_refresh: false, latest_app_version: 101 }), undefined, { forced: true, optional: true, latest: 101 }],
  ['a dismissed build', verdict({ hard_refresh: false, latest_app_version: '105' }), 105, { forced: false, optional: false, latest: 105 }],
  ['a build after the dismissed one', verdict({ hard_refresh: false, latest_app_version: 106 }), 105, { forced: false, optional: true, latest: 106 }],
])('update verdict: %s', async (_, reply, dismissed, { latest, screen, ...flags }: { latest?: number; screen?: string }) => {
  // Both flags start as true, so a row that expects true twice shows that the reply left them
  // alone. An empty verdict does so, while a plain 200 clears both.
  store.dispatch(set_hard_refresh_banner_flag(true));
  store.dispatch(set_soft_refresh_banner_flag(true));
  store.dispatch(set_latest_version(undefined));
  // With 105 dismissed, a latest version of 105 offers nothing and 106 offers the optional update.
  // The text '105' must also end up in the store as a number.
  store.dispatch(setIgnoreSoftUpdateVersion(dismissed as number));
  answer({ [EVENT]: reply });

  await trackMarketingEvent('');

  const { updateModal, device } = store.getState();
  expect({ forced: updateModal.show_hard_refresh_modal, optional: updateModal.show_soft_refresh_modal }).toEqual(flags);
  expect(device.latest_version).toBe(latest);
  // Without any navigation `lastCall` is undefined, which fits the rows that name no `screen`.
  expect(jest.mocked(rootNavigate).mock.lastCall?.[0]).toBe(screen);
});

test('an event goes to the back end, then its first 30 characters to one logger and all of it to the other', async () => {
  const name = 'Stock_SelectProductForCategory_Triggered_Successful';
  store.dispatch(setEventsMetaData([{ event_id: 5, event_name: name }]));
  const order: string[] = [];
  api.mockImplementation(async () => {
    // The back end is slow on purpose: if the logger did not wait for the reply, its entry would
    // come first.
    await settle();
    order.push('back end');
    return reply(200) as never;
  });
  jest.mocked(countEvent).mockImplementation(() => {
    order.push('logger');
    // A logger that fails must not make the tracking of the event fail.
    throw new Error('full');
  });

  await trackMarketingEvent(name, { count: 2 });
  await trackMarketingEvent('');

  // The second event has an empty name: it reaches the back end, but not `countEvent`.
  expect(order).toEqual(['back end', 'logger', 'back end']);
  expect(api.mock.calls[0][1]).toMatchObject({
    event_id: 5,
    event_name: name,
    event_payload: { count: 2 },
    access_token: 'shop',
  });
  expect(api.mock.calls[1][1]).toMatchObject({ event_id: undefined, event_name: '' });
  // Exactly 30 characters are left; `_Triggered_Successful` is cut off.
  expect(deviceLog.mock.calls[0]).toEqual(['Event', 'Stock_SelectProductForCategory']);
  expect(jest.mocked(countEvent).mock.calls).toEqual([[name, 1, { count: 2 }]]);
});

test('a 403 renews the token and registers the device once, not for ever', async () => {
  // The event path answers 403 every time, so the repeated event is refused as well. The sequence
  // must still end there, after one registration and one repeat.
  answer({ [EVENT]: reply(403, { access_token: 'renewed' }), [DEVICE]: reply(200, { device_token: 'd' }) });
  await trackMarketingEvent('Dashboard_Landed');
  // Gives a further round the time to show up before the paths are compared.
  await settle();
  expect(pathsAsked()).toEqual([EVENT, DEVICE, EVENT]);
  expect(store.getState().passport.access_token).toBe('renewed');
  expect(store.getState().device.device_token).toBe('d');
});

test('a renewed token that comes after the log-out is dropped', async () => {
  // The log-out happens while the request is under way, so the token in the reply belongs to a
  // session that has ended.
  api.mockImplementationOnce(async () => {
    store.dispatch(updatePassport({ access_token: undefined }));
    return reply(403, { access_token: 'renewed' }) as never;
  });
  await trackMarketingEvent('Dashboard_Landed');
  expect(store.getState().passport.access_token).toBeUndefined();
});

test('the push token is asked for until there is one, and its failure does not stop the registration', async () => {
  store.dispatch(setFcmToken(''));
  const service = jest.mocked(getPushToken);
  service.mockRejectedValueOnce(new Error('no service'));
  await sync_device_node();
  expect(api).toHaveBeenLastCalledWith(DEVICE, expect.objectContaining({ fcm_token: '', app_version: 101 }), 'node');

  service.mockResolvedValue('push');
  await expect(get_fcm_token()).resolves.toBe('push');
  await expect(get_fcm_token()).resolves.toBe('push');
  // The first call failed during the registration and the second brought the token; the last
  // `get_fcm_token` found it in the store.
  expect(service).toHaveBeenCalledTimes(2);
});

test('a stored list of events is never replaced', async () => {
  const first = [{ event_id: 1, event_name: 'a' }];
  const second = [{ event_id: 2, event_name: 'b' }];
  store.dispatch(setEventsMetaData([]));
  await expect(getAllEvents()).resolves.toEqual([]);
  // The stored list is empty at first, so the first reply fills it. The second is handed to the
  // caller, but the store keeps the first.
  for (const events of [first, second]) {
    answer({ 'events/get_all_events': reply(200, { events }) });
    await expect(getAllEvents()).resolves.toEqual(events);
  }
  expect(store.getState().events).toEqual(first);
});
