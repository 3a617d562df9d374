import { Platform } from 'react-native';
import * as Application from 'expo-application';
import * as Device from 'expo-device';

/** A browser names no device. */
export const deviceName = (): string => Device.deviceName ?? Device.modelName ?? Platform.OS;

/** The app store's record of where this installation came from; null where there is no such store. */
export async function getInstallReferrer(): Promise<{ installReferrer: string } | null> {
  if (Platform.OS !== 'android') return null;
  return { installReferrer: await Application.getInstallReferrerAsync() };
}
