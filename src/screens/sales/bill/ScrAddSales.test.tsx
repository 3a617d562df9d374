/*
 * Runs the whole sale screen against the real store, with the server call, the beep and the device
 * services replaced. A test prepares the sale with changeSale or takeSavedSale, renders, presses
 * what a user would press, and then looks at the screen, the store or the paths that were asked
 * for. The store outlives each test, so beforeEach begins a new sale, and a test must set up its
 * own sale and replies before it renders.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { withTypedDiscount } from '@/core/sales/billDiscount';
import { changeSale, changeSaleDetail, currentSale } from '@/core/sales/changeSale';
import { takeSavedSale } from '@/core/sales/openSale';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer, api, pathsAsked, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';
import { screenAround } from '@test/screenAround';

import { ScrSaleViewDrafts } from '../lists/ScrSaleViewDrafts';
import { toSaleDraft } from './saleDrafts';
import * as figures from './saleLineFigures';
import { ScrAddSales } from './ScrAddSales';

// Only fetchAPI is replaced. The other exports of the module stay real for the code that imports
// them.
jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
jest.mock('@/platform/beep', () => ({ playBeep: () => {} }));
jest.mock('@/core/deviceServices', () => ({}));
// The mock hands each call on to the real function, so the lines show true figures while the calls
// can be counted. Jest lifts this above the imports, which is why the real module is fetched
// inside the factory.
jest.mock('./saleLineFigures', () => {
  const actual = jest.requireActual<typeof figures>('./saleLineFigures');
  return { ...actual, saleLineFigures: jest.fn(actual.saleLineFigures) };
});

/**
 * The replies of an ordinary day. Tests spread these first and put their own after them, because
 * the later key wins.
 */
const replies = {
  'business/get_prefix_sequence': reply(200, { prefix_sequence: { sales_prefix: 'A', sales_seq: 1, challan_seq: 5 } }),
  'business/get_sale_settings': reply(200, { sale_settings: {}, doctor: { doctor_id: 1, doctor_name: 'Usual' } }),
  'business/get_invoice_settings': reply(200, { invoice: {} }),
  'app/cash_and_bank/get_pay_accs': reply(200, { payment_accounts: [{}] }),
  'customer/get_customer_details': reply(200, { customer: {}, customer_total_net: 0 }),
  'app/customers/search_customers': reply(200, { customers: [] }),
};
/**
 * One pack at a rate of 100, so a bill of one such line comes to ₹100. The sums further down rest
 * on this: 5% is ₹5.00, and ₹60 paid leaves ₹40.
 */
const line = (batch_id: number) => ({
  batch_id,
  medicine_name: `P${batch_id}`,
  batch_primary_pack: 10,
  qty_packs: 1,
  batch_mrp: 100,
  sale_transaction_rate: 100,
});

const openScreen = () => renderScreen(<ScrAddSales route={{}} />);

// mockClear forgets the calls but keeps the replies, so the usual ones are set again here, or
// those of the test before would still apply.
beforeEach(() => {
  api.mockClear();
  answer(replies);
  store.dispatch(addNewSale());
});

test('a changed line is drawn anew, the others are not', async () => {
  changeSale({ products_sold: [line(1), line(2), line(3)] });
  await openScreen();
  const drawn = jest.mocked(figures.saleLineFigures);
  // The first draw has called the function for all three lines. Those calls are dropped so that
  // only the ones caused by the change are counted.
  drawn.mockClear();
  // Only the first line becomes a new object. The other two keep their identity, by which they can
  // be known as unchanged.
  await act(async () =>
    changeSale(({ products_sold: [first, ...others] }) => ({ products_sold: [{ ...first, qty_packs: 4 }, ...others] })),
  );
  // Exactly one call, for batch 1. A 2 or 3 in this list would mean that the unchanged lines were
  // given something new as well, such as another onEdit function.
  expect(drawn.mock.calls.map(([{ batch_id }]) => batch_id)).toEqual([1]);
});

test('the usual doctor comes onto a new bill, but not over one that was picked meanwhile', async () => {
  await openScreen();
  expect(currentSale().doctor_detail).toMatchObject({ doctor_id: 1, doctor_name: 'Usual' });
  // The first screen has to go before the sale is begun anew, or it would still be there to react
  // to the second half of the test.
  await screen.unmount();

  store.dispatch(addNewSale());
  // Will hold the resolver of the settings request, so that the test decides when the reply comes.
  // It does nothing until the screen has asked.
  let arrive: (settings: object) => void = () => {};
  api.mockImplementation(async (path) =>
    path === 'business/get_sale_settings'
      ? new Promise<any>((resolve) => (arrive = resolve))
      : (replies[path as keyof typeof replies] ?? reply(500)),
  );
  await openScreen();
  // The order is the point: the doctor is picked while the settings are still on their way, and
  // the reply comes after. The other way round, the pick would simply replace the usual doctor and
  // prove nothing.
  await act(async () => changeSale({ doctor_detail: { doctor_id: 2 } }));
  await act(async () => arrive(replies['business/get_sale_settings']));
  expect(currentSale().doctor_detail).toEqual({ doctor_id: 2 });
});

test('a sale that is not wholly loaded can be neither changed nor deleted', async () => {
  const details = { sale_detail: { sale_id: 8, sale_return_adjustment_amount: 5 }, products_sold: [line(1)] };
  // The details arrive but the unpaid returns are refused, which leaves the sale only partly
  // loaded.
  answer({ ...replies, 'sale/get_sale_details': reply(200, details), 'sale/get_unpaid_sale_returns': reply(500, {}, 'No') });
  takeSavedSale(8);
  await openScreen();
  const timesLoaded = () => pathsAsked().filter((path) => path === 'sale/get_sale_details').length;
  expect(timesLoaded()).toBe(1);
  // On such a sale a press loads again instead of doing its deed. The count goes from 1 to 2 with
  // Edit and to 3 with Delete, while the mode stays at view.
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Sale' }));
  expect(timesLoaded()).toBe(2);
  await fireEvent.press(screen.getByRole('button', { name: 'Delete Invoice' }));
  expect(timesLoaded()).toBe(3);
  expect(currentSale().view_mode).toBe('view');

  answer({ ...replies, 'sale/get_sale_details': reply(200, details), 'sale/get_unpaid_sale_returns': reply(200, {}) });
  // Pressed twice: now that the replies succeed, the first press makes up for the failed load, and
  // the second finds the sale whole and turns to editing.
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Sale' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Sale' }));
  expect(currentSale().view_mode).toBe('edit');
});

test('a customer’s bill is not saved before one is picked', async () => {
  changeSale({ products_sold: [line(1)] });
  await openScreen();
  // This makes it a customer's bill without naming the customer, the state in which saving must be
  // refused.
  await fireEvent.press(screen.getByRole('radio', { name: 'Customer' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(screen.getByText('Please Select a Customer ')).toBeOnTheScreen();
});

test('a deleted customer is told before his bill is paid', async () => {
  const refusal = reply(500, { is_deleted: true }, 'Zoya is deleted. Please select another customer');
  answer({ ...replies, 'customer/get_customer_details': refusal });
  changeSale({ products_sold: [line(1)], customer_detail: { customer_id: 7, customer_name: 'Zoya' } });
  await openScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(screen.getByText(refusal.message)).toBeOnTheScreen();
  // The refusal has to come before the payment drawer, so none of its steps may be on the screen.
  expect(screen.queryByText(/Step 1 of 3/)).toBeNull();
});

test('a customer who was renamed or got a GSTIN since his bill was begun is billed as he is now', async () => {
  const now = { customer_id: 7, customer_name: 'Zoya Traders', sale_igst_applicable: true };
  answer({ ...replies, 'customer/get_customer_details': reply(200, { customer: now, customer_total_net: 0 }) });
  // The server's answer has no unpaid_settlements. The expected customer is therefore the fetched
  // one together with this list, which must survive the refresh.
  const unpaid_settlements = [{ sale_return_id: 3 }];
  changeSale({ products_sold: [line(1)], customer_detail: { customer_id: 7, customer_name: 'Zoya', unpaid_settlements } });
  await openScreen();
  expect(screen.getAllByText('Zoya Traders')).not.toHaveLength(0);
  expect(currentSale().customer_detail).toEqual({ ...now, unpaid_settlements });
});

// Both cases start from the same sale, billed without IGST to a customer who has it now. They
// differ in the status code alone, and so in the label once Edit Sale is pressed.
test.each([
  ['is changed with those of its customer now', 3, 'IGST'],
  ['keeps them once it is registered', 1, 'CGST + SGST'],
])('a saved sale shows the taxes that it was billed with, and %s', async (_, e_invoice_status_code, taxes) => {
  const customer_detail = { customer_id: 7, sale_igst_applicable: true };
  const sale_detail = { sale_id: 8, customer_id: 7, sale_with_gst: true, sale_igst_applicable: false };
  const details = { sale_detail, customer_detail, products_sold: [line(1)], e_invoice: { e_invoice_status_code } };
  answer({ ...replies, 'sale/get_sale_details': reply(200, details) });
  takeSavedSale(8);
  await openScreen();
  // Unfolds the steps behind the amount, among them the tax label.
  await fireEvent.press(screen.getByText('Payable Amount'));
  expect(screen.getByText('CGST + SGST')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Sale' }));
  expect(screen.getByText(taxes)).toBeOnTheScreen();
});

test('the due date of a saved sale follows its corrected date', async () => {
  // 31 May is 30 days after 1 May. With the date corrected to 23 April, the due date has to move
  // to 23 May to stay at 30 days; left where it was, it would be 38 days away.
  const sale_detail = { sale_id: 8, sale_invoice_date: '2026-05-01', sale_due_date: '2026-05-31' };
  const customer_detail = { customer_id: 7, credit_days: 30 };
  answer({ ...replies, 'sale/get_sale_details': reply(200, { sale_detail, customer_detail, products_sold: [line(1)] }) });
  takeSavedSale(8);
  await openScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Sale' }));
  await act(async () => changeSaleDetail({ sale_invoice_date: '2026-04-23' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(screen.getByDisplayValue('Due In 30 Days')).toBeOnTheScreen();
});

test('what was paid while a saved sale is changed comes off its payment, or keeps it from being lowered', async () => {
  // The argument is what has been paid on the bill since it was saved: first nothing, then 60,
  // then 120 of its 100.
  const details = (later_payment_amount: number) =>
    reply(200, {
      sale_detail: { sale_id: 8 },
      customer_detail: { customer_id: 7 },
      products_sold: [line(1)],
      later_payment_amount,
    });
  answer({ ...replies, 'sale/get_sale_details': details(0) });
  takeSavedSale(8);
  const { Screen, cover, uncover } = screenAround();
  await renderScreen(
    <Screen>
      <ScrAddSales route={{}} />
    </Screen>,
  );
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Sale' }));
  // The payment comes in while another screen lies over the sale. The sale was loaded with 0, and
  // only the new reply says 60, so it must be read again for the drawer to show ₹60.00 paid and
  // ₹40.00 left.
  await cover();
  answer({ ...replies, 'sale/get_sale_details': details(60) });
  await uncover();
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(screen.getByText('₹60.00')).toBeOnTheScreen();
  expect(screen.getByText('₹40.00')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));

  await cover();
  const reason = 'PI/9 of ₹120 has paid this bill';
  // ₹120 is more than the ₹100 of the bill, so there is nothing left to ask for. The sale goes to
  // the server without the payment drawer, and the server's reason for refusing is what the user
  // sees.
  answer({ ...replies, 'sale/get_sale_details': details(120), 'sale/edit_sale': reply(500, {}, reason) });
  await uncover();
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(await screen.findByText(reason)).toBeOnTheScreen();
  expect(screen.queryByText('Step 1 of 3: Add Payment')).toBeNull();
});

// A stored false must come back as false, while a draft without the flag is read as a percentage.
// Testing the flag for truth would mix up the two.
test.each([
  ['in rupees', false, false],
  ['of an older draft', undefined, true],
])('a bill discount %s is the same when its draft is opened', async (_, drafted, isInPercent) => {
  changeSale({ products_sold: [line(1)], is_discount_in_percent: drafted });
  const sale_draft = { ...toSaleDraft(currentSale()), sale_draft_id: 3 };
  answer({
    ...replies,
    'sale/get_sale_draft': reply(200, { sale_draft, drafts: [{ sale_draft_id: 3, customer_name: 'Asha' }] }),
  });
  await renderScreen(<ScrSaleViewDrafts />);
  await fireEvent.press(await screen.findByText('Asha'));
  await fireEvent.press(await screen.findByText('Edit Sale Draft'));
  // The draft's id shows that the draft has been taken over. Before that, the flag would still be
  // the one set at the start of this test.
  await waitFor(() => expect(currentSale().sale_draft_id).toBe(3));
  expect(currentSale().is_discount_in_percent).toBe(isInPercent);
});

test('what has changed since a draft was left stays until it is read', async () => {
  const notices = ['P1 (1 pack) now costs ₹95.00, no longer ₹90.00', 'Not enough stock of P2, batch B2'];
  await renderScreen(<ScrAddSales route={{ params: { notices } }} />);
  for (const notice of notices) expect(screen.getByText(notice)).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Let me check'));
  expect(screen.queryByText(notices[0])).toBeNull();
});

// Apply takes 5% off the rate of 100, which gives 95, and goes on to the payment. Saving without
// it goes on at 100. Close leaves the rate alone and stops the saving too.
test.each([
  ['Apply', 95, true],
  ['Save without it', 100, true],
  ['Close', 100, false],
])('a bill discount that was typed and not applied is asked about before the payment: %s', async (answer, rate, goesOn) => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  changeSale({ customer_detail: { customer_id: 0 }, products_sold: [line(1)] });
  await openScreen();
  // The discount is typed but not applied: 5, with true for percent, which on ₹100 makes the ₹5.00
  // named in the question.
  await act(async () => changeSale((sale) => withTypedDiscount(sale, '5', true)));
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(screen.getByText(/^5% \(₹5\.00\) off the bill is typed/)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: answer }));
  await waitFor(() => expect(Boolean(screen.queryByText('Step 1 of 3: Add Payment'))).toBe(goesOn));
  // The rate may be a text or a number, so it is compared as a number.
  expect(Number(currentSale().products_sold[0].sale_transaction_rate)).toBe(rate);
});
