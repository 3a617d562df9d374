import { hasHardware, isEnrolled } from '@/platform/biometrics';

/** Whether this phone can ask for the user's finger. One that gives no answer cannot. */
export const canScanFinger = async () => {
  try {
    return (await hasHardware()) && (await isEnrolled());
  } catch {
    return false;
  }
};
