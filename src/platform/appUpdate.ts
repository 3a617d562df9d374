import { Platform } from 'react-native';
import type InAppUpdates from 'sp-react-native-in-app-updates';

import { App_Version_Code } from '@/api/config';

let service: InAppUpdates | undefined;

function updates() {
  const { default: Updates } = require('sp-react-native-in-app-updates') as typeof import('sp-react-native-in-app-updates');
  return (service ??= new Updates(false));
}

/** Whether the store holds a newer version than this one. */
export const isUpdateWaiting = async () =>
  (await updates().checkNeedsUpdate({ curVersion: String(App_Version_Code) })).shouldUpdate;

/** The store shows its own full screen meanwhile. */
export async function installUpdate() {
  const { IAUUpdateKind } = require('sp-react-native-in-app-updates') as typeof import('sp-react-native-in-app-updates');
  await updates().startUpdate(Platform.OS === 'android' ? { updateType: IAUUpdateKind.IMMEDIATE } : {});
  updates().installUpdate();
}

/** The service keeps every listener for good: call it once. */
export const onDownloaded = (take: (bytes: number) => void) =>
  updates().addStatusUpdateListener(({ bytesDownloaded }) => take(Number(bytesDownloaded) || 0));
