import { openAs } from '@test/openAs';

import { allSaved, createTurn } from './settingsSaves';

test('nobody waits for the saves of somebody who has gone, or reads what became of them; a log-out waits for all', async () => {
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
  answers[1]('Not mine');
  expect(await own).toMatchObject({ message: 'Not mine' });
  expect(await afterSaves(async () => 'read')).toBe('read');
  expect(isOver).not.toHaveBeenCalled();

  answers[0]('No');
  expect([(await first).message, (await second).message, answers.length]).toEqual(['', '', 2]);
  await logOut;
});
