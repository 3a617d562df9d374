/*
 * Runs the drawer's schedule against the real reducer, with the store, the permission and the
 * clock replaced. Each test sets `mockState`, lets the code dispatch into it and compares the
 * outcome.
 */
import { hasPermission } from '@/platform/permissions';
import mockReducer, { type NotificationPermissionState } from '@/store/notificationPermission';

import { checkShowNotificationPermissionDrawer, closeNotificationPermissionDrawer } from './notificationPermission';

/**
 * Jest lifts `jest.mock` above the imports and lets its factories use outer variables only if
 * their names begin with "mock".
 */
let mockState: NotificationPermissionState;
jest.mock('@/platform/permissions', () => ({ hasPermission: jest.fn(), requestPermission: jest.fn() }));
jest.mock('@/store', () => ({
  store: {
    getState: () => ({ notificationPermission: mockState }),
    dispatch: (action: Parameters<typeof mockReducer>[1]) => {
      mockState = mockReducer(mockState, action);
    },
  },
}));

const NOW = new Date('2026-03-20T12:00:00');
const daysAgo = (days: number) => new Date(NOW.getTime() - days * 86_400_000).toISOString();

beforeEach(() => {
  // The clock stands still, so the date that the code stores can be compared exactly with `NOW`.
  jest.useFakeTimers({ now: NOW });
  jest.mocked(hasPermission).mockResolvedValue(false);
});
afterEach(() => jest.useRealTimers());

// Columns: days since the last showing, stored gap, whether the drawer shows, next gap. A due gap
// g becomes 2g + 1, at most 30: 3 gives 7, and 15 gives 30 instead of 31. An unset gap counts as
// 1.
test.each([
  ['first save', null, null, true, 3],
  ['second save of the day', 0.2, 3, false, 3],
  ['two days later', 2, 3, false, 3],
  ['four days later', 4, 3, true, 7],
  ['gap never set', 1, null, true, 3],
  ['the gap stops growing at 30', 16, 15, true, 30],
  ['and stays there', 31, 30, true, 30],
])('%s', async (_, days, gap, shows, nextGap) => {
  const lastShownDate = days === null ? null : daysAgo(days);
  mockState = { showPermissionDrawer: false, lastShownDate, nextNotificationDay: gap };
  await checkShowNotificationPermissionDrawer();
  expect(mockState).toEqual({
    showPermissionDrawer: shows,
    lastShownDate: shows ? NOW.toISOString() : lastShownDate,
    nextNotificationDay: nextGap,
  });
});

test('a given permission hides the drawer, and closing it restarts the days', async () => {
  // Nine days exceed the gap of 7, so the drawer would be due; only the permission keeps it
  // hidden.
  mockState = { showPermissionDrawer: true, lastShownDate: daysAgo(9), nextNotificationDay: 7 };
  jest.mocked(hasPermission).mockResolvedValue(true);
  await checkShowNotificationPermissionDrawer();
  expect(mockState).toEqual({ showPermissionDrawer: false, lastShownDate: daysAgo(9), nextNotificationDay: 7 });

  closeNotificationPermissionDrawer();
  expect(mockState.lastShownDate).toBe(NOW.toISOString());
});
