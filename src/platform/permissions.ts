import { PermissionsAndroid, Platform, type Rationale } from 'react-native';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

const permissions = {
  notifications: PERMISSIONS.POST_NOTIFICATIONS,
  camera: PERMISSIONS.CAMERA,
  readContacts: PERMISSIONS.READ_CONTACTS,
  writeContacts: PERMISSIONS.WRITE_CONTACTS,
  bluetoothConnect: PERMISSIONS.BLUETOOTH_CONNECT,
  bluetoothScan: PERMISSIONS.BLUETOOTH_SCAN,
} as const;
export type PermissionName = keyof typeof permissions;

/** Older versions of Android do not know these permissions: they allow without asking, but answer "denied". */
const firstVersionThatAsks: Partial<Record<PermissionName, number>> = {
  notifications: 33,
  bluetoothConnect: 31,
  bluetoothScan: 31,
};

const isNeverAsked = (name: PermissionName) => Platform.OS !== 'android' || Platform.Version < (firstVersionThatAsks[name] ?? 0);

export const hasPermission = async (name: PermissionName): Promise<boolean> =>
  isNeverAsked(name) || PermissionsAndroid.check(permissions[name]);

/** Shows the system's dialog, unless the answer is known already. */
export const requestPermission = async (name: PermissionName, rationale?: Rationale): Promise<boolean> =>
  isNeverAsked(name) || (await PermissionsAndroid.request(permissions[name], rationale)) === RESULTS.GRANTED;
