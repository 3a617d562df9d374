import { webPrefix } from '@/api/config';
import { captureLog } from '@/api/events';
import { checkNotificationPermission } from '@/core/notificationPermission';
import { handleNotification, onForegroundMessageReceived } from '@/core/push';
import { navigateToDeepLink } from '@/navigation/navigation';
import { logAppEvent } from '@/platform/analytics';
import { getInstallReferrer } from '@/platform/device';
import { onBackgroundEvent, onForegroundEvent, onForegroundMessage, onTrayPushOpened } from '@/platform/notifications';
import { randomUUID } from '@/platform/random';
import { store } from '@/store';
import { setPermissionDrawerState } from '@/store/application';
import { setInstallationFingerprint, setIsAuthenticated, setReferredId } from '@/store/device';
import { setShowInitiatePaymentPermissionDrawer, setTransactionIdInitiatePayment } from '@/store/initiatePaymentPermission';

/** Tells the back end where this installation came from, at every start, and keeps the referral code in it. */
const reportReferrer = async () => {
  try {
    const referrer = await getInstallReferrer();
    if (!referrer) return;
    console.log('Install referrer =', referrer.installReferrer);
    void captureLog({
      log_stream: referrer,
      installation_fingerprint: store.getState().device.installation_fingerprint,
    });
    store.dispatch(setReferredId(referrer.installReferrer.split('=')[1]));
  } catch (error) {
    const { code, message } = error as { code?: string; message?: string };
    console.log('Failed to get install referrer info!');
    console.log('Response code:', code);
    console.log('Message:', message);
  }
};

const installListeners = () => {
  onBackgroundEvent(({ type, detail }) => handleNotification(type, detail));
  const stopForegroundEvents = onForegroundEvent(({ type, detail }) => void handleNotification(type, detail));
  onForegroundMessage(onForegroundMessageReceived);
  const stopTrayPushes = onTrayPushOpened(() => navigateToDeepLink(`${webPrefix}purchase/add`));
  // A phone can take the window away and draw it again, with the same script still running.
  return () => {
    stopForegroundEvents();
    stopTrayPushes();
  };
};

export function forgetPaymentRequest() {
  store.dispatch(setTransactionIdInitiatePayment(null));
  store.dispatch(setShowInitiatePaymentPermissionDrawer(false));
}

/** What happens once at each start, after the first drawing. Returns what takes the application down again. */
export function startApplication(onReady: () => void) {
  forgetPaymentRequest();
  void reportReferrer();
  logAppEvent('App Launched', 1);
  const stopListening = installListeners();

  store.dispatch(setPermissionDrawerState(false));
  store.dispatch(setIsAuthenticated(false));
  onReady();
  if (!store.getState().device.installation_fingerprint) store.dispatch(setInstallationFingerprint(randomUUID()));
  void checkNotificationPermission();
  return stopListening;
}
