import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { takeSavedSale } from '@/core/sales/openSale';
import { purchaseDrafts } from '@/screens/purchases/bill/purchaseDrafts';
import { saleDrafts } from '@/screens/sales/bill/saleDrafts';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { addNewSale } from '@/store/addSale';
import { updateBusiness } from '@/store/business';
import { resetBusinessData } from '@/store/resetBusinessData';
import { answer, api, pathsAsked, reply } from '@test/backEnd';

import { keepLeftBills } from './leftBills';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
jest.mock('@/core/marketing');

test('a bill whose draft the user has deleted is not offered again', async () => {
  answer({ 'sale/delete_sale_draft': reply(200), 'purchase/delete_purchase_draft': reply(200) });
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

test('a bill being typed goes to the drafts once when another takes its place, but not with the data of its business', async () => {
  answer({
    'sale/sync_sale_draft': reply(200, { sale_draft_id: 6 }),
    'purchase/sync_purchase_draft': reply(200, { purchase_draft_id: 7 }),
  });
  let now = Date.now();
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => ++now);
  const type = () => {
    changeSale({ products_sold: [{ batch_id: 1 }] });
    changePurchase({ products_purchased: [{ batch_no: 'B' }] });
  };
  const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
  const stop = keepLeftBills();
  type();
  takeSavedSale(12);
  store.dispatch(addNewPurchase());
  await settle();
  expect(pathsAsked()).toEqual(['sale/sync_sale_draft', 'purchase/sync_purchase_draft']);

  // A saved sale that was only looked at is none.
  changeSale({ products_sold: [{ batch_id: 1 }] });
  store.dispatch(addNewSale());
  type();
  store.dispatch(resetBusinessData());
  await settle();
  expect(pathsAsked()).toHaveLength(2);
  stop();
  clock.mockRestore();
});

test('the next user of the phone finds the open bills of the last one among the drafts, and not as his own', async () => {
  answer({
    'sale/sync_sale_draft': reply(200, { sale_draft_id: 8 }),
    'purchase/sync_purchase_draft': reply(200, { purchase_draft_id: 9 }),
  });
  const openAs = (business_user_id: number) => {
    const { business } = store.getState();
    store.dispatch(updateBusiness({ ...business, business: { ...business.business, business_user_id } }));
    keepLeftBills()();
  };
  openAs(1);
  api.mockClear();
  changeSale({ begun_at: 21, products_sold: [{ batch_id: 1 }] });
  changePurchase({ begun_at: 22, products_purchased: [{ batch_no: 'B' }] });
  openAs(1);
  expect([currentSale().products_sold, currentPurchase().products_purchased]).toMatchObject([[{}], [{}]]);
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(pathsAsked()).toEqual(['sale/sync_sale_draft', 'purchase/sync_purchase_draft']);
  openAs(2);
  expect([currentSale().products_sold, currentPurchase().products_purchased]).toEqual([[], []]);
});
