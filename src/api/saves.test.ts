import { api, reply } from '@test/backEnd';
import { openAs } from '@test/openAs';

import { allSaved, createTurn } from './saves';
import { logoutUserDevice } from './session';
import { updateStockSettings } from './stockSettings';
import { updateUserProfile } from './userProfile';
import { updateColleague } from './users';

jest.mock('./fetchAPI');

test('nobody waits for the saves of somebody who has gone, or reads what became of them; a log-out waits for its own', async () => {
  const { saveInTurn, afterSaves } = createTurn();
  const answers: ((message: string) => void)[] = [];
  const send = () =>
    new Promise<{ statusCode: number; message: string; data: object }>((resolve) => {
      answers.push((message) => resolve({ statusCode: message ? 500 : 200, message, data: {} }));
    });
  openAs(1);
  const first = saveInTurn(send);
  const second = saveInTurn(send);
  openAs(1, 2);
  const own = saveInTurn(send);
  expect(answers).toHaveLength(2);
  const isOver = jest.fn();
  const logOut = allSaved().then(isOver);
  await new Promise((resolve) => setTimeout(resolve, 0));
  expect(isOver).not.toHaveBeenCalled();
  answers[1]('Mine');
  expect(await own).toMatchObject({ message: 'Mine' });
  await logOut;
  expect(await afterSaves(async () => 'read')).toBe('read');

  answers[0]('No');
  expect([(await first).message, (await second).message, answers.length]).toEqual(['', '', 2]);
});

test.each<[string, () => Promise<unknown>]>([
  ['a colleague is deleted', () => updateColleague(7, { is_delete: true })],
  ['his phone is logged out', () => logoutUserDevice({ logout_device_id: 8, is_delete: null })],
  ['the own profile is saved', () => updateUserProfile({ business_user_name: 'Asha' })],
  ['a product is set', () => updateStockSettings(9, ['update_barcode'], {})],
])('a log-out waits until %s', async (_, save) => {
  let answer = () => {};
  api.mockReturnValue(new Promise((resolve) => void (answer = () => resolve(reply(200)))));
  void save();
  const isOver = jest.fn();
  const logOut = allSaved().then(isOver);
  await new Promise((resolve) => setTimeout(resolve, 0));
  expect(isOver).not.toHaveBeenCalled();
  answer();
  await logOut;
});
