import { deviceName } from '@/platform/device';
import { keyValueStore } from '@/platform/keyValueStore';

type Members = Record<string, unknown>;

const parse = (text: unknown) => JSON.parse(text as string) as Members;

/**
 * What this installation has stored, for the back end. Neither a token nor the MPIN's check value may leave, nor what another
 * user has typed.
 */
export async function readLocalCache(): Promise<Members> {
  const device_name = deviceName();
  try {
    const { passport: _, leftBills: _left, device, ...members } = parse(await keyValueStore.get('persist:root'));
    if (device === undefined) return { ...members, device_name };
    const { passcode: _passcode, ...rest } = parse(device);
    return { ...members, device: JSON.stringify(rest), device_name };
  } catch {
    return { device_name };
  }
}
