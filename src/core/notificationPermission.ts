import { hasPermission, requestPermission } from '@/platform/permissions';
import { store } from '@/store';
import {
  setNotificationPermissionLastShownDate,
  setNotificationPermissionNextNotificationDay,
  setShowNotificationPermissionDrawer,
} from '@/store/notificationPermission';

const DAY_MS = 86_400_000;
const MAX_GAP_DAYS = 30;

/** Asks for the permission to show notifications with the system's dialog, unless it is given already. */
export async function checkNotificationPermission(): Promise<void> {
  try {
    if (await hasPermission('notifications')) return;
    const isGranted = await requestPermission('notifications', {
      title: 'Notification Permission',
      message: 'Need to send you notifications',
      buttonNeutral: 'Ask Me Later',
      buttonNegative: 'Cancel',
      buttonPositive: 'OK',
    });
    console.log(isGranted ? 'You can use the Notification' : 'Notification permission denied');
  } catch (error) {
    console.warn(error);
  }
}

const showOn = (now: Date, nextGap: number) => {
  store.dispatch(setShowNotificationPermissionDrawer(true));
  store.dispatch(setNotificationPermissionLastShownDate(now.toISOString()));
  store.dispatch(setNotificationPermissionNextNotificationDay(nextGap));
};

/** After a saved bill: shows our own request again after at least 3, 7, 15 and then every 30 days. */
export async function checkShowNotificationPermissionDrawer(): Promise<void> {
  try {
    if (await hasPermission('notifications')) {
      store.dispatch(setShowNotificationPermissionDrawer(false));
      return;
    }
    const { lastShownDate, nextNotificationDay } = store.getState().notificationPermission;
    const now = new Date();
    const lastShown = new Date(lastShownDate ?? '');
    if (Number.isNaN(lastShown.getTime())) {
      showOn(now, 3);
      return;
    }
    const gap = nextNotificationDay || 1;
    const daysSince = Math.floor((now.getTime() - lastShown.getTime()) / DAY_MS);
    // A whole day can pass only on another calendar date, so no test for "today" is needed.
    if (daysSince >= gap && gap <= MAX_GAP_DAYS) showOn(now, Math.min(gap * 2 + 1, MAX_GAP_DAYS));
    else store.dispatch(setShowNotificationPermissionDrawer(false));
  } catch (error) {
    console.log('Error in checkShowPermissionDrawer:', error);
  }
}

/** The days to the next request count from here. */
export function closeNotificationPermissionDrawer(): void {
  store.dispatch(setNotificationPermissionLastShownDate(new Date().toISOString()));
  store.dispatch(setShowNotificationPermissionDrawer(false));
}
