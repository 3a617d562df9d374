import { AppRegistry } from 'react-native';
import { registerRootComponent } from 'expo';

import { onBackgroundMessageReceived } from '@/core/push';
import { navigateToDeepLink } from '@/navigation/navigation';
import { startCrashReporter } from '@/platform/crashReporter';
import { cancelNotification, EventType, onBackgroundEvent, onBackgroundMessage } from '@/platform/notifications';

import { AppWrapper } from './AppWrapper';

startCrashReporter();
onBackgroundMessage(onBackgroundMessageReceived);

// Serves until the root component installs its own: the system can start this script without any window, only
// to deliver an event of a notification.
onBackgroundEvent(async ({ type, detail: { notification, pressAction } }) => {
  if (type === EventType.ACTION_PRESS && pressAction?.id === 'dismiss') {
    if (notification?.id) await cancelNotification(notification.id);
    return;
  }
  const link = type === EventType.PRESS ? notification?.android?.pressAction?.launchActivity : pressAction?.launchActivity;
  if (link && (type === EventType.PRESS || type === EventType.ACTION_PRESS)) navigateToDeepLink(link);
});

AppRegistry.registerComponent('orvanta', () => AppWrapper);
registerRootComponent(AppWrapper);
