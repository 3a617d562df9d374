import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { purchaseDrafts } from '@/screens/purchases/bill/purchaseDrafts';
import { saleDrafts } from '@/screens/sales/bill/saleDrafts';
import { answer, api, reply } from '@test/backEnd';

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
  keepLeftBills();
  expect(api).not.toHaveBeenCalled();
});
