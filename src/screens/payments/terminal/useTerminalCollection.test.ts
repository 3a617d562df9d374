/*
 * Plays out what can happen to a card payment at the counter and checks what the terminal
 * collected and what the user was told. A case is a string of steps; follow looks them up in its
 * table of events and runs them in order against a simulated back end, whose replies can be lost
 * or late. A restart loads the modules afresh but does not clear the disk, so a case can check
 * that an open collection is found again.
 */
import { act, renderHook } from '@testing-library/react-native';
import { disk } from '@test/disk';

// One React for all the starts of the application.
jest.mock('react', () => ((globalThis as { one?: object }).one ??= jest.requireActual('react')));
jest.mock('@/platform/keyValueStore', () => require('@test/disk'));
/**
 * Jest moves jest.mock calls to the top of the file and lets their factories use outer variables
 * whose names begin with mock.
 */
let mockKeys = 0;
jest.mock('@/platform/random', () => ({ randomUUID: () => `key ${(mockKeys += 1)}` }));
// The window is not drawn; the cases call the props of the element that the hook returns.
jest.mock('./DrawerNewPosPaymentFlow', () => ({ DrawerNewPosPaymentFlow: () => null }));
const mockApi = { addPayment: jest.fn(), terminateCollection: jest.fn(), getCollectionStatus: jest.fn() };
jest.mock('@/api/payments', () => ({ ...mockApi, EOvPosTrxnStatus: { success: 'success', failed: 'failed' } }));

/** What becomes of the next request; of all that follow if nobody answers. */
type Fate = 'answer lost' | 'answer late' | 'request lost' | 'nobody answers' | undefined;

/** A bill at the counter: what the terminal was asked for and how that ended, and what the user was told. */
async function follow(steps: string) {
  disk.clear();
  // push returns the new length, so the first collection has id 1 and stands at index 0; hence the
  // id - 1 below.
  const terminal: { amount: number; status: string }[] = [];
  // Ids by request key: a repeated request with the same key finds its collection instead of
  // starting a second one.
  const known = new Map<string, number>();
  const told: string[] = [];
  let fate: Fate;
  let isUnknown = false;
  let counted: number[] = [];
  let arrive = () => {};

  // Applies the pending fate to one call. A lost request leaves the terminal as it was; with a
  // lost answer the change is made but the caller gets a 500; a late answer waits until arrive is
  // called. A string from carryOut is a refusal, an object is the data.
  const answer = async (carryOut: () => object | string) => {
    const lost = fate;
    if (lost !== 'nobody answers') fate = undefined;
    const outcome = lost === 'request lost' || lost === 'nobody answers' ? '' : carryOut();
    if (lost === 'answer late') await new Promise<void>((resolve) => (arrive = resolve));
    else if (lost) return { statusCode: 500, message: 'x: No Internet Connection', data: {} };
    return typeof outcome === 'string'
      ? { statusCode: 500, message: outcome, data: {} }
      : { statusCode: 200, message: '', data: outcome };
  };
  mockApi.addPayment.mockImplementation(({ payment }, { key }) =>
    answer(() => {
      const id = known.get(key) ?? terminal.push({ amount: payment.payment_amount, status: 'unattempted' });
      known.set(key, id);
      return { credit_transaction_id: id, payment_in_sales_summary_id: id };
    }),
  );
  mockApi.terminateCollection.mockImplementation((id) =>
    answer(() => {
      if (isUnknown || terminal[id - 1].status !== 'unattempted') return 'It cannot be ended';
      terminal[id - 1].status = 'failed';
      return {};
    }),
  );
  mockApi.getCollectionStatus.mockImplementation(({ credit_transaction_id: id }) =>
    answer(() => (isUnknown ? 'It does not exist' : { pos_modal: { transaction_status: terminal[id - 1].status } })),
  );

  const start = () => {
    const { useTerminalCollection } = require('./useTerminalCollection') as typeof import('./useTerminalCollection');
    return renderHook(() =>
      useTerminalCollection({
        onCollected: () => told.push('invoice'),
        isCounted: ({ payment_in_sales_summary_id: id }) => counted.includes(Number(id)),
        showFailure: () => told.push('failure'),
      }),
    );
  };
  // The spy is set after the reset, because the hook then loads a new copy of the question module.
  // The reply right means that nothing was paid.
  const startAnew = () => {
    jest.resetModules();
    const questions = require('@/core/userQuestion') as typeof import('@/core/userQuestion');
    jest.spyOn(questions, 'askUser').mockImplementation(async () => {
      told.push('question');
      return 'right';
    });
    return start();
  };
  let screen = await startAnew();
  const window = () => screen.result.current.window as { props: Record<string, (end?: object) => void> } | undefined;
  const collect = async (payment_amount: number) => {
    const payment_transactions = [{ sale_id: 5, amount_settled: payment_amount }];
    const collected = screen.result.current.collect({ sale_id: 5 }, { payment: { payment_amount }, payment_transactions });
    // Waiting for a late answer would block the step, since a later one calls arrive. fate is
    // still set here, because send awaits keepDeed before it calls addPayment.
    if (fate !== 'answer late') await collected;
  };
  const happen = (next: Fate) => () => {
    fate = next;
  };
  const events: Record<string, () => unknown> = {
    'answer lost': happen('answer lost'),
    'answer late': happen('answer late'),
    'request lost': happen('request lost'),
    'nobody answers': happen('nobody answers'),
    card: () => collect(400),
    'card for less': () => collect(300),
    cash: async () => told.push((await screen.result.current.end({ sale_id: 5 })) ? 'no cash' : 'cash'),
    'window closed': () => window()!.props.onCloseModal({ isOver: false }),
    'window left': () => window()!.props.navigateToInvoice(),
    'screen left': async () => {
      // The modules stay loaded, unlike after a restart, so their map of requests underway is kept
      // for the new screen.
      await screen.unmount();
      arrive();
      screen = await start();
    },
    restart: async () => {
      screen = await startAnew();
    },
    paid: () => {
      terminal.at(-1)!.status = 'success';
    },
    declined: () => {
      terminal.at(-1)!.status = 'failed';
    },
    'bill read': () => {
      counted = terminal.flatMap(({ status }, index) => (status === 'success' ? index + 1 : []));
    },
    'terminal out of order': () => {
      isUnknown = true;
    },
  };
  for (const step of steps.split(', ')) {
    await act(async () => {
      await events[step]();
    });
  }
  if (window()) told.push('window');
  return [terminal.map(({ amount, status }) => `${amount} ${status}`).join(', '), told.join(', ')];
}

// The columns are the steps, the collections at the terminal, and what the user was told. In the
// row with the lost request, the first cash cannot reach the back end and is refused; the second
// repeats the card request under its old key, gets id 1 and ends it, so cash is allowed.
test.each([
  ['card, window closed, cash', '400 failed', 'cash'],
  ['card, restart, cash', '400 failed', 'cash'],
  ['card, window closed, declined, cash', '400 failed', 'cash'],
  ['answer lost, card, cash', '400 failed', 'failure, cash'],
  ['answer lost, card, restart, cash', '400 failed', 'failure, cash'],
  ['answer lost, card, request lost, cash, cash', '400 failed', 'failure, no cash, cash'],
  ['answer lost, card, nobody answers, cash', '400 unattempted', 'failure, no cash'],
  ['answer lost, card, card', '400 unattempted', 'failure, window'],
  ['answer lost, card, restart, card', '400 unattempted', 'failure, window'],
  ['answer lost, card, card for less', '400 failed, 300 unattempted', 'failure, window'],
  ['answer lost, card, paid, cash, window left', '400 success', 'failure, no cash, invoice'],
  ['answer lost, card, paid, restart, bill read, cash', '400 success', 'failure, cash'],
  ['card, screen left', '400 failed', ''],
  ['answer lost, card, screen left', '400 failed', 'failure'],
  ['answer late, card, screen left', '400 failed', ''],
  ['card, window closed, terminal out of order, cash, cash', '400 unattempted', 'question, cash, cash'],
])('a bill is paid once, and can be paid: %s', async (steps, terminal, told) => {
  expect(await follow(steps)).toEqual([terminal, told]);
});
