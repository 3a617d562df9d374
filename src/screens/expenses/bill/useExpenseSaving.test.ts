/*
 * Checks that saving survives leaving the screen: a reply that comes after the expense was
 * reopened and changed must not overwrite the change, and the next save must update the same
 * expense. Two renderings of the hook work on one store, and replies are released by hand to fix
 * the order of events.
 */
import { act, renderHook } from '@testing-library/react-native';

import { changeExpense, currentExpense } from '@/core/expenses/changeExpense';
import { addNewExpense, enterExpense } from '@/core/expenses/openExpense';
import { api, reply } from '@test/backEnd';
import { StoreAround } from '@test/renderScreen';

import { useExpenseSaving } from './useExpenseSaving';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
jest.mock('@/navigation/navigation');

test('a late answer leaves alone what was corrected since its expense was left, and that follows as a change', async () => {
  jest.useFakeTimers();
  const open = () => renderHook(() => useExpenseSaving(), { wrapper: StoreAround });
  const save = (hook: Awaited<ReturnType<typeof open>>) =>
    act(async () => hook.result.current.save({ payment: { business_payment_account_id: 1 }, transaction_records: [] }));
  const item = (rate: number) => ({ expense_item_name: 'Tea', expense_transaction_quantity: 1, expense_transaction_rate: rate });
  // Each save adds a function here that lets its reply through, answers[0] for the first and
  // answers[1] for the second; other paths reply at once.
  const answers: (() => void)[] = [];
  api.mockImplementation((path) =>
    path === 'app/expense/sync_expense'
      ? new Promise((resolve) => answers.push(() => resolve(reply(200, { expense_id: 9 }))))
      : Promise.resolve(reply(200)),
  );

  addNewExpense();
  changeExpense({ products: [item(20)] });
  const first = await open();
  await save(first);
  await first.unmount();
  jest.advanceTimersByTime(10_000);
  enterExpense();
  changeExpense({ products: [item(25)] });
  const second = await open();
  await act(async () => answers[0]());
  expect(currentExpense()).toMatchObject({ products: [item(25)], is_done: false });

  await save(second);
  await act(async () => answers[1]());
  const sent = api.mock.calls.flatMap(([path, request]) => (path === 'app/expense/sync_expense' ? [request] : []));
  // 1 × 20 goes out without an id; 1 × 25 carries id 9 from the late reply, so it changes that
  // expense instead of adding a second.
  expect(sent.map((request) => [request!.expense_id, request!.expense_amount])).toEqual([
    [undefined, 20],
    [9, 25],
  ]);
});
