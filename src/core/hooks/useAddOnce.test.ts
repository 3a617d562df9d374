/*
 * Sends a row of saves through `useAddOnce` to a small back end held in memory, and checks that
 * lost answers and changed fields still end in one record with the last name.
 */
import { renderHook } from '@testing-library/react-native';

import { useAddOnce } from './useAddOnce';

type Row = { id?: number; name: string };
const lost = { statusCode: 500, message: 'x: No Internet Connection', data: {} };

/** A back end that knows a repeated save again, and whose first answers are lost. */
async function saveAll(names: string[], lostAnswers: boolean[], hasArrived = true) {
  const rows: Row[] = [];
  const keys = new Map<string, number>();
  const answers = [...lostAnswers];
  // A row with an id overwrites that record. One without is known again by its text as long as its
  // answer was lost; otherwise it gets the next id.
  const save = async (row: Row) => {
    const isLost = answers.shift();
    if (isLost && !hasArrived) return lost;
    const text = JSON.stringify(row);
    const id = row.id ?? keys.get(text) ?? rows.length + 1;
    rows[id - 1] = { ...row, id };
    if (!isLost) {
      keys.delete(text);
      return { statusCode: 200, message: '', data: { id } };
    }
    keys.set(text, id);
    return lost;
  };
  const { result } = await renderHook(() => useAddOnce(save, ({ id }: { id?: number }) => ({ id })));
  const statuses: number[] = [];
  for (const name of names) statuses.push((await result.current({ name })).statusCode);
  return { rows, statuses };
}

// In the third case A is stored but its answer lost. For C, A is sent again and answered with id
// 1, then C goes out with that id and is lost. B still uses id 1, since the id is kept until a
// change is answered.
test.each([
  ['changed after a lost answer', ['A', 'B'], [true], true],
  ['the question is lost too', ['A', 'C', 'B'], [true, true], true],
  ['the answer to the change is lost', ['A', 'C', 'B'], [true, false, true], true],
  ['saved again unchanged', ['B', 'B'], [true], true],
  ['the first save never arrived', ['A', 'B'], [true], false],
])('one record, as it was last: %s', async (_, names, lostAnswers, hasArrived) => {
  const { rows, statuses } = await saveAll(names, lostAnswers, hasArrived);
  expect(rows).toEqual([{ id: 1, name: 'B' }]);
  expect(statuses.at(-1)).toBe(200);
});
