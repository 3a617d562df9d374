/*
 * Follows the card keys of useLineKeys through a deletion, a change and an addition, each as a new
 * render with a new array.
 */
import { renderHook } from '@testing-library/react-native';

import type { PurchaseLine } from '@/store/addPurchase';

import { useLineKeys } from './useLineKeys';

test('cards keep their names while lines before them are deleted, changed or added', async () => {
  const [one, two, three]: PurchaseLine[] = [{ batch_no: 'A' }, { batch_no: 'B' }, { batch_no: 'C' }];
  const { result, rerender } = await renderHook(useLineKeys, { initialProps: [one, two, three] });
  const namesOf = (...lines: PurchaseLine[]) => lines.map(result.current);
  const [, second, third] = namesOf(one, two, three);

  await rerender([two, three]);
  expect(namesOf(two, three)).toEqual([second, third]);
  // A new object at the same place, in a list of the same length, inherits the key.
  const changed = { ...two, batch_no: 'B2' };
  await rerender([changed, three]);
  expect(namesOf(changed, three)).toEqual([second, third]);
  const added = { batch_no: 'D' };
  await rerender([changed, three, added]);
  // The added line gets a key of its own, 3 after 0 to 2.
  expect(new Set(namesOf(changed, three, added)).size).toBe(3);
});
