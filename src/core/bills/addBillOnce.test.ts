/*
 * Runs `addBillOnce` on the real store with scripted answers in place of the back end, and checks
 * which of add, read and change it calls, and in what order. Each test leaves a first save without
 * a final success, then saves again under the same `begun_at`.
 */
import { store } from '@/store';
import { forgetSentRequests, openedBusiness } from '@/store/resetBusinessData';
import { reply } from '@test/backEnd';

import { addBillOnce } from './addBillOnce';

jest.mock('@/api/fetchAPI', () => ({
  ...jest.requireActual<object>('@/api/fetchAPI'),
  fetchAPI: jest.fn(),
}));

/**
 * Differs from `refused` in its text alone, which must be enough for `isUnanswered` to tell them
 * apart.
 */
const lost = reply(500, {}, 'sale/add_sale: No Internet Connection');
const saved = reply(200, { sale_id: 4 });
const refused = reply(500, {}, 'Too little stock');
const doubted = reply(501, { warnings: [{ warning: 'Above the MRP' }] });

/**
 * Grows with each save, so no two requests are equal as JSON, though `billText` leaves this amount
 * out.
 */
let due = 0;

/** Saves a bill of so many lines, and says what was asked. */
async function save(lines: number, answers: (typeof saved)[], begun_at = 1, overwrite_warning = false) {
  const asked: string[] = [];
  // `push` returns the new length, so the first question gets `answers[0]`.
  const answer = async (question: string) => answers[asked.push(question) - 1];
  const result = await addBillOnce<{ sale_id: number }>({
    kind: 'sale',
    begun_at,
    request: { lines, overwrite_warning, distributor: { distributor_due_amount: ++due } },
    add: (bill) => answer(`add ${String(bill.lines)}`),
    read: ({ sale_id }) => answer(`read ${sale_id}`),
    change: ({ sale_id }) => answer(`change ${sale_id} to ${lines}`),
  });
  // Fails on a call too few as well as on one too many.
  expect(asked).toHaveLength(answers.length);
  expect(result.statusCode).toBe(answers.at(-1)?.statusCode);
  return asked;
}

beforeEach(() => store.dispatch(forgetSentRequests()));

test.each([
  ['repeated as it was', 1, [saved], ['add 1']],
  ['had arrived, changed since', 2, [saved, saved, saved], ['add 1', 'read 4', 'change 4 to 2']],
  ['had arrived and was deleted, changed since', 2, [saved, refused, saved], ['add 1', 'read 4', 'add 2']],
  ['had been refused, changed since', 2, [refused, saved], ['add 1', 'add 2']],
  ['while the connection is still gone', 2, [lost], ['add 1']],
])('a bill whose first save was lost is added once: %s', async (_, lines, answers, asked) => {
  await save(1, [lost]);
  // Neither the next customer nor another business in between makes a second bill of it.
  await save(7, [saved], 2);
  // The kept save must outlive this, or the changed bill would start with "add 2".
  store.dispatch(openedBusiness(8));
  expect(await save(lines, answers)).toEqual(asked);
});

test('a bill that is known to be saved is only changed, until that succeeds', async () => {
  await save(1, [lost]);
  // The first save turns out to be sale 4, but its change is refused, so the bill stays kept with
  // that id and the next save starts at the read.
  await save(2, [saved, saved, refused]);
  expect(await save(3, [saved, lost])).toEqual(['read 4', 'change 4 to 3']);
  expect(await save(3, [saved, saved])).toEqual(['read 4', 'change 4 to 3']);
  expect(store.getState().sentBills).toEqual({});
});

test('a bill whose warnings were accepted is added once, though the answer to that was lost', async () => {
  const accept = (lines: number, answers: (typeof saved)[]) => save(lines, answers, 1, true);
  await save(1, [doubted]);
  await accept(1, [lost]);
  // Saved again as it is: the user has answered already.
  expect(await save(1, [saved])).toEqual(['add 1']);
  expect(store.getState().sentBills).toEqual({});

  await accept(1, [lost]);
  // A doubted change is no success either: sale 4 stays kept, and accepting the warnings repeats
  // read and change without another add.
  expect(await save(2, [saved, saved, doubted])).toEqual(['add 1', 'read 4', 'change 4 to 2']);
  expect(await accept(2, [saved, saved])).toEqual(['read 4', 'change 4 to 2']);
});
