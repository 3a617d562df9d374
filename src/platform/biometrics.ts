import { authenticateAsync, hasHardwareAsync, isEnrolledAsync } from 'expo-local-authentication';

/** Whether the phone has a fingerprint or face scanner at all. */
export const hasHardware = (): Promise<boolean> => hasHardwareAsync();

/** Whether at least one fingerprint or face is stored on the phone. */
export const isEnrolled = (): Promise<boolean> => isEnrolledAsync();

/**
 * Shows the system's prompt; false when the user cancels or is not recognised. Rejects if no prompt can be shown. The
 * phone's own PIN does not count: everybody at the counter knows it.
 */
export const authenticate = async (): Promise<boolean> => (await authenticateAsync({ disableDeviceFallback: true })).success;
