import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { loginDevice, logoutDevice } from '@/store/device';

import { inTurn } from './inTurn';

const open = (business_id: number) => {
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, business_id } }));
  store.dispatch(loginDevice());
};

test.each<[string, () => void]>([
  ['another business', () => open(2)],
  ['a log-out', () => store.dispatch(logoutDevice())],
])('three requests run at a time, in order; %s drops those that wait', async (_, end) => {
  open(1);
  const sent: number[] = [];
  const answers: (() => void)[] = [];
  const replies = [1, 2, 3, 4, 5].map((number) =>
    inTurn(() => {
      sent.push(number);
      return new Promise<number>((resolve) => answers.push(() => resolve(number)));
    }),
  );
  await Promise.resolve();
  expect(sent).toEqual([1, 2, 3]);
  answers[1]();
  expect(await replies[1]).toBe(2);
  await Promise.resolve();
  expect(sent).toEqual([1, 2, 3, 4]);

  end();
  answers.forEach((answer) => answer());
  expect(await Promise.all(replies)).toEqual([1, 2, 3, 4, undefined]);
  expect(sent).toEqual([1, 2, 3, 4]);
});
