import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { takeSavedSale } from '@/core/sales/openSale';
import { logOut } from '@/core/session';
import { purchaseDrafts } from '@/screens/purchases/bill/purchaseDrafts';
import { saleDrafts } from '@/screens/sales/bill/saleDrafts';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { addNewSale } from '@/store/addSale';
import { forgetBillsOfBusiness, KEPT_DAYS, unsavedBills } from '@/store/unsavedBills';
import { resetBusinessData } from '@/store/resetBusinessData';
import { answer, api, pathsAsked, reply } from '@test/backEnd';
import { openAs } from '@test/openAs';

import { keepLeftBills } from './leftBills';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
jest.mock('@/core/marketing');

const WRITES = ['sale/sync_sale_draft', 'purchase/sync_purchase_draft'];
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
const type = () => {
  changeSale({ products_sold: [{ batch_id: 1 }] });
  changePurchase({ products_purchased: [{ batch_no: 'B' }] });
};
let clock: jest.SpyInstance;
// It never goes back: a bill is named by the moment at which it is begun.
let now = Date.now();
beforeEach(() => {
  clock = jest.spyOn(Date, 'now').mockImplementation(() => ++now);
  api.mockReset();
  answer({
    'sale/sync_sale_draft': reply(200, { sale_draft_id: 6 }),
    'purchase/sync_purchase_draft': reply(200, { purchase_draft_id: 7 }),
    'sale/delete_sale_draft': reply(200),
    'purchase/delete_purchase_draft': reply(200),
  });
});
afterEach(() => clock.mockRestore());

test('a bill whose draft the user has deleted is not offered again', async () => {
  openAs(1);
  changeSale({ products_sold: [{ batch_id: 1 }], sale_draft_id: 4 });
  changePurchase({ products_purchased: [{ batch_no: 'B' }], purchase_draft_id: 5 });
  await saleDrafts.erase(3);
  await purchaseDrafts.erase(3);
  expect([currentSale().sale_draft_id, currentPurchase().purchase_draft_id]).toEqual([4, 5]);

  await saleDrafts.erase(4);
  await purchaseDrafts.erase(5);
  expect(currentSale()).toMatchObject({ products_sold: [] });
  expect(currentPurchase()).toMatchObject({ products_purchased: [] });
  api.mockClear();
  keepLeftBills()();
  expect(api).not.toHaveBeenCalled();
});

test('a bill being typed goes to the drafts once when another takes its place, but not once the data of its business are deleted', async () => {
  openAs(1);
  const stop = keepLeftBills();
  type();
  takeSavedSale(12);
  store.dispatch(addNewPurchase());
  await settle();
  expect(pathsAsked()).toEqual(WRITES);

  // A saved sale that was only looked at is none.
  changeSale({ products_sold: [{ batch_id: 1 }] });
  store.dispatch(addNewSale());
  type();
  store.dispatch(resetBusinessData());
  store.dispatch(forgetBillsOfBusiness(1));
  await settle();
  expect(pathsAsked()).toEqual(WRITES);
  stop();
});

test.each([
  ['a colleague', 1, 2],
  ['the same one in another business', 2, 1],
])('what was typed last waits for its user while %s works on the phone', async (_, business_id, business_user_id) => {
  openAs(1);
  type();
  logOut();
  openAs(business_user_id, business_id);
  const stop = keepLeftBills();
  await settle();
  expect([currentSale().products_sold, currentPurchase().products_purchased]).toEqual([[], []]);
  expect(pathsAsked()).not.toEqual(expect.arrayContaining([expect.stringContaining('draft')]));

  // The tabs stay where only the business changes.
  openAs(1);
  await settle();
  expect(pathsAsked().filter((path) => path.includes('draft'))).toEqual(WRITES);
  stop();
  api.mockClear();
  keepLeftBills()();
  await settle();
  expect(api).not.toHaveBeenCalled();
});

test('a bill that gave way waits on the phone as long as its draft would', () => {
  openAs(1);
  type();
  store.dispatch(addNewSale());
  const waiting = () => unsavedBills(store.getState(), 'addSale').length;
  const day = 24 * 60 * 60 * 1000;
  now += (KEPT_DAYS - 1) * day;
  expect(waiting()).toBe(1);
  now += 2 * day;
  expect(waiting()).toBe(0);
});
