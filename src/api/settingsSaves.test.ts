import { openAs } from '@test/openAs';

import { allSaved, createTurn } from './settingsSaves';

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
