/*
 * Tests the batch search with replies that are held back until a test releases them, so that it
 * can choose their order and their outcome. Every test starts with the drawer open and the search
 * for "b" already sent but unanswered. Fake timers stand in for the pause after typing.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { renderScreen } from '@test/renderScreen';

import { SearchBatchesDrawer } from './SearchBatchesDrawer';

jest.mock('@/api/fetchAPI', () => ({ fetchAPI: jest.fn() }));
jest.useFakeTimers();

const onBatchSelected = jest.fn();
const close = jest.fn();

/** The replies to searches, given when a test says so. */
const replies = new Map<string, (reply: object) => void>();
/**
 * The text must be the one that was sent, in capitals where it was typed: after typing "b12" the
 * key is "B12". For a text that was never searched there is no reply to give, and the call throws.
 */
const answer = (text: string, batches: object[] | undefined, statusCode = 200, message = '') =>
  act(async () => replies.get(text)!({ statusCode, data: { batches }, message }));
/**
 * Typing alone sends nothing; moving the clock by 500 ms is what starts the search.
 */
const type = async (text: string) => {
  await fireEvent.changeText(screen.getByPlaceholderText('Search Stock Batches'), text);
  await act(async () => jest.advanceTimersByTime(500));
};

beforeEach(async () => {
  // The first test compares the full list of requests, so calls from an earlier test must not
  // remain.
  jest.clearAllMocks();
  replies.clear();
  jest
    .mocked(fetchAPI)
    .mockImplementation(
      (_path, request) =>
        new Promise((resolve) => replies.set((request as { search_text: string }).search_text, resolve as never)),
    );
  await renderScreen(
    <SearchBatchesDrawer
      visible
      medicine_id={3}
      medicine_name="Mivo"
      search_text="b"
      onBatchSelected={onBatchSelected}
      onClose={close}
    />,
  );
});

test('typed numbers are searched in capitals, a late reply shows nothing, and a batch comes back whole', async () => {
  const batch = { batch_id: 9, batch_no: 'B12', similarity: 85, batch_gst_rate: 0, batch_mrp: '33.6', hsn_code: '0304' };
  await type('b12');
  // The given first text is searched as it is; only typed text is turned into capitals.
  expect(jest.mocked(fetchAPI).mock.calls.map(([, request]) => request)).toEqual([
    { search_text: 'b', medicine_id: 3 },
    { search_text: 'B12', medicine_id: 3 },
  ]);
  await answer('B12', [batch]);
  // The older search is answered last, and must not replace the rows of the newer one.
  await answer('b', [{ batch_no: 'B77' }]);
  expect(screen.queryByText('B77')).toBeNull();
  expect(screen.getByText('85% Match')).toBeOnTheScreen();
  expect(screen.getByText('₹33.60')).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('85% Match'));
  expect(onBatchSelected).toHaveBeenCalledWith({ ...batch, is_new_batch: false });
  expect(close).toHaveBeenCalled();
});

test('a new number can be taken once its search has ended, since one that exists would be there twice', async () => {
  const createRow = (number: string) => screen.queryByRole('button', { name: `Create Batch '${number}'` });
  await answer('b', [{ batch_no: 'B77', in_stock: true, similarity: 50 }]);
  expect(screen.getByText('In Stock')).toBeOnTheScreen();
  expect(createRow('b')).toBeOnTheScreen();
  // The clock is not moved here, so no search for this text has started yet. The offer to create
  // "b" has to go as soon as the text changes.
  await fireEvent.changeText(screen.getByPlaceholderText('Search Stock Batches'), 'x');
  expect(createRow('b')).toBeNull();

  await type('x1');
  await answer('X1', undefined, 500, 'Try later');
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  // The row found for "b" must not stay beside the failure as if it belonged to "X1".
  expect(screen.queryByText('In Stock')).toBeNull();
  expect(screen.queryByText('No Batch Found')).toBeNull();
  // A failed search does not tell whether the number exists, so it cannot be offered as new.
  expect(createRow('X1')).toBeNull();

  // Trying again sends the same text, and its new reply takes the old one's place in the map. The
  // next answer therefore settles the second request.
  await fireEvent.press(screen.getByRole('button', { name: 'Try Again' }));
  await answer('X1', []);
  expect(screen.getByText('No Batch Found')).toBeOnTheScreen();
  await fireEvent.press(createRow('X1')!);
  // A new batch carries nothing but its number and the flag.
  expect(onBatchSelected).toHaveBeenCalledWith({ batch_no: 'X1', is_new_batch: true });
});
