/*
 * Checks what readLocalCache passes on for a full store, an empty one and two that cannot be
 * parsed. The stored text is JSON whose members are JSON strings themselves, hence the doubled
 * escapes.
 */
import { keyValueStore } from '@/platform/keyValueStore';

import { readLocalCache } from './localCache';

// In the first case passport and leftBills disappear, device loses its passcode and is written as
// a string again, and stocks passes through unparsed. The other three end in the catch, so the
// device's name is all that is left. In the last one the outer text is valid and only the inner
// device is broken, yet the remaining members are dropped as well.
test.each([
  [
    '{"passport":"{\\"access_token\\":\\"a\\"}","device":"{\\"passcode\\":\\"p\\",\\"logged_in\\":true}","stocks":"[]","leftBills":"[]"}',
    { device: '{"logged_in":true}', stocks: '[]', device_name: expect.any(String) },
  ],
  [null, { device_name: expect.any(String) }],
  ['{"passport":', { device_name: expect.any(String) }],
  ['{"passport":"{}","device":"{"}', { device_name: expect.any(String) }],
])('of the stored %s neither token nor MPIN is sent, nor a bill that waits for its user', async (stored, sent) => {
  // Replaces the stored value whatever key is asked for, so the key itself is not checked here.
  jest.spyOn(keyValueStore, 'get').mockResolvedValue(stored);
  // The whole object is compared, so a member that slips through fails the case. The name depends
  // on the device, so any string is accepted for it.
  expect(await readLocalCache()).toEqual(sent);
});
