/*
 * Runs the purchase screen against a mocked fetchAPI and the real store, and checks what is drawn,
 * what is sent and what the record holds afterwards. A test usually puts a purchase into the store
 * first, draws the screen, then types or presses and reads currentPurchase, the calls of api or
 * the text on the screen. Replies are set by path, and hold keeps one back where the order of
 * arrival matters. Tests that depend on pauses use fake timers and give the real ones back at
 * their end.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import * as billLine from '@/components/bill/BillLineCard';
import { billDeed, firstBegun } from '@/core/bills/billDeed';
import { currentBusiness, forgetDeed, keepDeed } from '@/core/deeds/openDeeds';
import { changePurchase, changePurchaseDetail, currentPurchase } from '@/core/purchases/changePurchase';
import { viewPurchase } from '@/core/purchases/openPurchase';
import { changePurchaseDistributor } from '@/core/purchases/purchaseDistributor';
import { localDay } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { answer, api, pathsAsked, reply } from '@test/backEnd';
import { openAs } from '@test/openAs';
import { renderScreen } from '@test/renderScreen';

import { ScrPurchaseViewDrafts } from '../lists/ScrPurchaseViewDrafts';
import { toPurchaseDraft } from './purchaseDrafts';
import { ScrAddPurchase } from './ScrAddPurchase';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
jest.mock('@/platform/beep', () => ({ playBeep: () => {} }));
jest.mock('@/core/deviceServices', () => ({}));
jest.mock('@/navigation/navigation', () => ({
  ...jest.requireActual<object>('@/navigation/navigation'),
  openRoute: jest.fn(),
  navigateToStackThenPage: jest.fn(),
}));
// The mock still draws the real card, so the screen looks as usual while each draw of a line is
// recorded as a call.
jest.mock('@/components/bill/BillLineCard', () => {
  const actual = jest.requireActual<typeof billLine>('@/components/bill/BillLineCard');
  return { ...actual, BillLineCard: jest.fn(actual.BillLineCard) };
});

/**
 * The ordinary answers by path, which a test spreads and overrides where it needs another. The
 * credit period of 21 is what later shows as "Due In 21 Days".
 */
const replies = {
  'purchase/get_purchase_column_settings': reply(200, { is_settings_found: true, column_settings: { credit_period: 21 } }),
  'purchase/get_unpaid_purchase_returns_summary': reply(200, { purchase_return_count: 0 }),
  'distributor/get_distributor_details': reply(200, { distributor_total_net: -1250 }),
  'purchase/check_duplicate_bill': reply(200, { is_duplicate: false }),
  'purchase/sync_purchase_draft': reply(200, { purchase_draft_id: 5 }),
  'purchase/delete_purchase_draft': reply(200),
};
/**
 * A line with nothing lacking. Its number goes into both name and batch, so that a test can tell
 * from either which line it sees.
 */
const line = (number: number) => ({
  medicine_name: `P${number}`,
  batch_no: String(number),
  batch_expiry_date: '2039-05-01',
  batch_mrp: 150,
  batch_sale_rate: 150,
  batch_primary_pack: 10,
  hsn_code_id: 4,
  purchase_transaction_rate: 100,
  purchase_transaction_quantity: 1,
});
const distributor_detail = { distributor_id: 2, distributor_name: 'Asha Agencies' };

const openScreen = (params?: object) => renderScreen(<ScrAddPurchase route={{ params }} />);

/** The first request of a path is answered only when the test says so. */
function hold(path: string) {
  // Every request for the held path adds its resolver here, but just the first is ever resolved; a
  // second one to the same path stays pending. The request must have gone out before the returned
  // function is called, or there is no resolver to call. Other paths get their usual reply, or a
  // 500 if they have none.
  const waiting: ((answered: object) => void)[] = [];
  api.mockImplementation(async (asked) =>
    asked === path
      ? new Promise<any>((resolve) => waiting.push(resolve))
      : (replies[asked as keyof typeof replies] ?? reply(500)),
  );
  return (answered: object) => act(async () => waiting[0](answered));
}

// clearAllMocks forgets calls but keeps implementations, so the line card goes on drawing, and a
// reply held by the test before has to be replaced by the usual answers. The new purchase keeps
// lines and distributor from passing between tests through the shared store.
beforeEach(() => {
  jest.clearAllMocks();
  answer(replies);
  openAs(1);
  store.dispatch(addNewPurchase());
});

test('a key stroke in the invoice number draws no line, a changed line only itself', async () => {
  changePurchase({ distributor_detail, products_purchased: [line(1), line(2)] });
  await openScreen();
  const drawn = jest.mocked(billLine.BillLineCard);
  // The first drawing of both lines must not count, as the test is about what follows it.
  drawn.mockClear();
  await fireEvent.changeText(screen.getByLabelText(/^Invoice Number/), 'A7');
  expect(currentPurchase().purchase_detail.purchase_invoice_no).toBe('A7');
  expect(drawn).not.toHaveBeenCalled();
  // The first line becomes a new object with quantity 4, while the second stays the same object.
  // That sameness is what lets its card be skipped, so the batches drawn are expected to be just
  // "1".
  await act(async () =>
    changePurchase(({ products_purchased: [first, ...others] }) => ({
      products_purchased: [{ ...first, purchase_transaction_quantity: 4 }, ...others],
    })),
  );
  expect(
    drawn.mock.calls.map(
      ([
        {
          line: { batch_no },
        },
      ]) => batch_no,
    ),
  ).toEqual(['1']);
});

test('a new bill asks for its distributor at once; what is said of a former one comes too late', async () => {
  const arrive = hold('distributor/get_distributor_details');
  await openScreen();
  expect(openRoute).toHaveBeenCalledWith('ScrSearchDistributor', { toScreen: 'ScrAddPurchase' });
  expect(screen.queryByText('Search to Add')).toBeNull();

  // New params on the same screen stand for the return from the distributor search.
  await screen.rerender(<ScrAddPurchase route={{ params: { selectedDistributor: distributor_detail } }} />);
  expect(screen.getByText('Search to Add')).toBeOnTheScreen();
  // The bill moves from distributor 2 to 3 while the details of 2 are still awaited. toEqual then
  // proves that the late reply added nothing, not even a total, to distributor 3.
  await act(async () => changePurchase({ distributor_detail: { distributor_id: 3 } }));
  await arrive(replies['distributor/get_distributor_details']);
  expect(currentPurchase().distributor_detail).toEqual({ distributor_id: 3 });
});

// The store starts with the old name and the details reply carries the new one, so the new name
// can come from nowhere but that reply.
test('a distributor who was renamed since his bill was begun stands in it as he is now', async () => {
  const distributor = { ...distributor_detail, distributor_name: 'Asha & Sons', purchase_igst_applicable: true };
  answer({ ...replies, 'distributor/get_distributor_details': reply(200, { distributor, distributor_total_net: -1250 }) });
  changePurchase({ distributor_detail });
  await openScreen();
  expect(screen.getAllByText('Asha & Sons')).not.toHaveLength(0);
});

test('the same bill of a distributor is told while its number is typed', async () => {
  jest.useFakeTimers();
  changePurchase({ distributor_detail, products_purchased: [] });
  await openScreen();
  // Set after the screen is open, so that the number typed next is the one found to be a
  // duplicate.
  answer({ ...replies, 'purchase/check_duplicate_bill': reply(200, { is_duplicate: true }) });
  await fireEvent.changeText(screen.getByLabelText(/^Invoice Number/), 'A7');
  // The check waits for a pause in typing; 400 ms of fake time are enough for it to go out and be
  // answered.
  await act(async () => jest.advanceTimersByTime(400));
  expect(api).toHaveBeenCalledWith('purchase/check_duplicate_bill', {
    purchase_id: null,
    purchase_invoice_no: 'A7',
    purchase_invoice_date: localDay(),
    distributor_id: 2,
  });
  expect(screen.getByText('Invoice Number Already Exists')).toBeOnTheScreen();
  expect(screen.getByText('Duplicate Invoice No.')).toBeOnTheScreen();

  // Sent to be saved and never answered: the number may be there already, as this bill's own.
  const id = billDeed('purchase', firstBegun(currentPurchase()));
  const request = { purchase_invoice_no: 'A8', distributor: distributor_detail };
  const deed = { id, kind: 'purchase', business: currentBusiness(), line: '', key: '', request, tried_at: Date.now() };
  // The deed has the id of this very bill and the number A8 in its request. The back end still
  // answers that the number is a duplicate, yet no warning may show, since the number may have
  // been taken by this bill's own save.
  await act(async () => void keepDeed(deed));
  await fireEvent.changeText(screen.getByLabelText(/^Invoice Number/), 'A8');
  await act(async () => jest.advanceTimersByTime(400));
  expect(screen.queryByText('Duplicate Invoice No.')).toBeNull();
  // Deeds are kept outside the purchase record, so this one is removed by hand before the test
  // ends.
  await act(async () => void forgetDeed(id));
  jest.useRealTimers();
});

// Details arrive but the unpaid returns fail, so the purchase counts as not wholly loaded. Opening
// asks for the details once, and the presses on edit and delete each ask again, which makes three,
// while the mode stays "view".
test('a purchase that is not wholly loaded can be neither changed nor deleted', async () => {
  const details = {
    purchase_detail: { purchase_id: 8, purchase_return_adjustment_amount: 5 },
    distributor_detail,
    products_purchased: [line(1)],
  };
  answer({
    ...replies,
    'purchase/get_purchase_details': reply(200, details),
    'purchase/get_unpaid_purchase_returns': reply(500, {}, 'No'),
  });
  viewPurchase({ purchase_id: 8 });
  await openScreen();
  // A function, since the count must be taken anew at each expectation.
  const timesLoaded = () => pathsAsked().filter((path) => path === 'purchase/get_purchase_details').length;
  expect(timesLoaded()).toBe(1);
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Purchase' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Delete Invoice' }));
  expect(timesLoaded()).toBe(3);
  expect(currentPurchase().view_mode).toBe('view');

  answer({
    ...replies,
    'purchase/get_purchase_details': reply(200, details),
    'purchase/get_unpaid_purchase_returns': reply(200, {}),
  });
  // Now both requests succeed, and the mode is looked at after two presses.
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Purchase' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Purchase' }));
  expect(currentPurchase().view_mode).toBe('edit');
});

/**
 * The least that can be saved as a challan: a distributor, one whole line and a number. The rest
 * of purchase_detail is carried over, so the defaults of a new purchase survive.
 */
const typeChallan = () =>
  changePurchase(({ purchase_detail }) => ({
    distributor_detail,
    products_purchased: [line(1)],
    purchase_detail: { ...purchase_detail, purchase_is_challan: true, purchase_invoice_no: 'C1' },
  }));

test('why a save failed is not covered by its draft, which fails right after it', async () => {
  jest.useFakeTimers();
  typeChallan();
  await openScreen();
  // Lets the draft that is written on opening go out while its path still succeeds; from here on
  // both save and draft fail.
  await act(async () => jest.advanceTimersByTime(1));
  answer({
    ...replies,
    'purchase/add_purchase': reply(500, {}, 'Not saved'),
    'purchase/sync_purchase_draft': reply(500, {}, 'Not drafted'),
  });
  // Forgets the earlier draft request, so that the one expected below must have followed the press
  // on Save.
  api.mockClear();
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await act(async () => jest.advanceTimersByTime(1));
  expect(pathsAsked()).toContain('purchase/sync_purchase_draft');
  expect(screen.getByText('Not saved')).toBeOnTheScreen();
  jest.useRealTimers();
});

// A draft that says false must come back as false. One without the flag must come back as true, so
// a falsy value may not be taken for an absent one.
test.each([
  ['in rupees', false, false],
  ['of an older draft', undefined, true],
])('a bill discount %s is the same when its draft is opened', async (_, is_discount_percent, isInPercent) => {
  changePurchase({ distributor_detail, products_purchased: [line(1)], is_discount_percent });
  const purchase_draft = { ...toPurchaseDraft(currentPurchase()), purchase_draft_id: 3 };
  const drafts = [{ ...purchase_draft, basic_draft_detail: distributor_detail }];
  // The list of drafts and the single draft are both read from this path, so one reply carries
  // both shapes.
  answer({ ...replies, 'purchase/get_purchase_draft': reply(200, { purchase_draft, drafts }) });
  await renderScreen(<ScrPurchaseViewDrafts />);
  await fireEvent.press(await screen.findByText('Asha Agencies'));
  await fireEvent.press(await screen.findByText('Edit Purchase Draft'));
  await waitFor(() => expect(currentPurchase().purchase_draft_id).toBe(3));
  expect(currentPurchase().is_discount_percent).toBe(isInPercent);
});

test('what has changed since a draft is told when it opens', async () => {
  typeChallan();
  const notice = 'Return D/1 is settled already';
  await openScreen({ notices: [notice] });
  expect(screen.getByText(notice)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Let me check' }));
  expect(screen.queryByText(notice)).toBeNull();
});

test('a challan is saved once, without a payment; its draft goes and the record starts afresh', async () => {
  jest.useFakeTimers();
  typeChallan();
  // Remembered before the save, to show at the end that another record has taken the place of this
  // one.
  const { begun_at } = currentPurchase();
  const arrive = hold('purchase/add_purchase');
  await openScreen();
  await act(async () => jest.advanceTimersByTime(1));
  const save = screen.getByRole('button', { name: 'Save' });
  // Two presses while the first request is unanswered, and a third below after it succeeded but
  // before the screen moves on. All three together may send one request.
  await fireEvent.press(save);
  await fireEvent.press(save);
  await arrive(reply(200, { purchase_id: 31 }));
  await act(async () => jest.advanceTimersByTime(100));
  await fireEvent.press(save);
  expect(screen.getByText('Purchase Synced Successfully')).toBeOnTheScreen();
  // The success message stands for a while before the list opens and the record is replaced; 1200
  // ms more take the test past that.
  await act(async () => jest.advanceTimersByTime(1200));

  const sent = api.mock.calls.filter(([path]) => path === 'purchase/add_purchase');
  expect(sent).toHaveLength(1);
  // A challan goes out without payments and without a due date, although the screen hands a
  // payment to its saving.
  expect(sent[0][1]).toMatchObject({
    purchase_is_challan: true,
    payments: undefined,
    purchase_due_date: null,
    overwrite_warning: false,
  });
  expect(pathsAsked()).toContain('purchase/delete_purchase_draft');
  expect(openRoute).toHaveBeenCalledWith('ScrViewPurchases', { from_screen: 'ScrAddPurchase' });
  expect(currentPurchase()).toMatchObject({ products_purchased: [], view_mode: 'add' });
  expect(currentPurchase().begun_at).not.toBe(begun_at);
  jest.useRealTimers();
});

test('what imported lines lack is told of all at once, and before the payment', async () => {
  const lines = [line(1), { ...line(2), batch_expiry_date: '' }, { ...line(3), hsn_code_id: undefined }];
  changePurchase({ distributor_detail, products_purchased: lines });
  changePurchaseDetail({ purchase_invoice_no: 'A7' });
  await openScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(screen.getAllByText(/: Please add/)).toHaveLength(2);
  for (const gap of ['P2: Please add Expiry', 'P3: Please add a Valid Batch HSN Code'])
    expect(screen.getByText(gap)).toBeOnTheScreen();
  expect(screen.queryByText('Due Today')).toBeNull();
});

test('the due date follows the distributor, whose terms can come while the payment is entered', async () => {
  jest.useFakeTimers();
  changePurchase({ distributor_detail, products_purchased: [line(1)] });
  changePurchaseDetail({ purchase_invoice_no: 'A7' });
  // The credit period is held back so that the payment can be opened before it is known.
  const arrive = hold('purchase/get_purchase_column_settings');
  await openScreen();
  await act(async () => jest.advanceTimersByTime(500));
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await act(async () => jest.advanceTimersByTime(500));
  // Without known terms the due date is today. The reply turns it into 21 days, and the change to
  // distributor 3 takes it back to today, since the terms of distributor 2 do not hold for the new
  // one.
  expect(screen.getByDisplayValue('Due Today')).toBeOnTheScreen();
  await arrive(replies['purchase/get_purchase_column_settings']);
  expect(screen.getByDisplayValue('Due In 21 Days')).toBeOnTheScreen();
  await act(async () => changePurchaseDistributor({ distributor_id: 3 }));
  expect(screen.getByDisplayValue('Due Today')).toBeOnTheScreen();
  jest.useRealTimers();
});

// The saved due date lies 21 days after the invoice date. Moving the invoice date back by eight
// days must move the due date with it, so that the payment still says 21 days.
test('that of a saved purchase follows its corrected date', async () => {
  jest.useFakeTimers();
  const purchase_detail = { purchase_id: 8, purchase_invoice_no: 'A7', purchase_invoice_date: '2026-05-01' };
  const details = { distributor_detail, products_purchased: [line(1)] };
  const due = { purchase_detail: { ...purchase_detail, purchase_due_date: '2026-05-22' } };
  answer({ ...replies, 'purchase/get_purchase_details': reply(200, { ...details, ...due }) });
  viewPurchase({ purchase_id: 8 });
  await openScreen();
  await act(async () => jest.advanceTimersByTime(500));
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Purchase' }));
  await act(async () => changePurchaseDetail({ purchase_invoice_date: '2026-04-23' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await act(async () => jest.advanceTimersByTime(500));
  expect(screen.getByDisplayValue('Due In 21 Days')).toBeOnTheScreen();
  jest.useRealTimers();
});
