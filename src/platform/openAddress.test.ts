/*
 * Plays the system's link events by hand against the module's single waiting slot.
 */
import { Linking } from 'react-native';

import { onOwnAddress } from './openAddress';

test('a link that comes before its listener waits for it, and is followed once', () => {
  const { addEventListener } = Linking as unknown as { addEventListener: jest.Mock };
  // Importing the module has already subscribed, so its handler sits in the first call.
  const arrive = addEventListener.mock.calls[0][1] as (event: { url: string }) => void;
  const follow = jest.fn();
  arrive({ url: 'orvanta://sale/add' });
  onOwnAddress(follow)();
  onOwnAddress(follow);
  arrive({ url: 'orvanta://stock/add' });
  expect(follow.mock.calls).toEqual([['orvanta://sale/add'], ['orvanta://stock/add']]);
});
