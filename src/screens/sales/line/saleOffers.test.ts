import { changeSale, currentSale } from '@/core/sales/changeSale';
import { changeSaleCustomer } from '@/core/sales/saleCustomer';
import { store } from '@/store';
import { addNewSale, type SaleLine, type SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { api, reply } from '@test/backEnd';

import { fromDetails } from '../bill/savedSale';
import { awaitsOffers, renewOffers, withOffersOfNow } from './saleOffers';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));

const batch = { batch_mrp: 100, batch_sale_rate: 90, batch_primary_pack: 10 };
const line = (batch_id: number, changes: Partial<SaleLine> = {}): SaleLine => ({
  batch_id,
  ...batch,
  qty_packs: 1,
  typed: {},
  sale_transaction_rate: 90,
  sale_transaction_item_discount: 10,
  ...changes,
});
const typed = line(2, { typed: { rate: '85' }, sale_transaction_rate: '85', sale_transaction_item_discount: 15 });
const zora = { customer_id: 15, customer_name: 'Zora Fifteen' };

/** What each buyer gets off. */
const discounts: Record<number, number | undefined> = { 15: 20, 16: 10 };
const offer = (customer_id: number) => ({ ...batch, sale_transaction_item_discount: discounts[customer_id] });
const answer = (request: Record<string, any>) =>
  reply(200, { batches: (request.batch_ids as number[]).map((batch_id) => ({ batch_id, ...offer(request.customer_id) })) });

const rates = () => currentSale().products_sold.map(({ sale_transaction_rate }) => sale_transaction_rate);
const begin = (products_sold: SaleLine[], changes: Partial<SaleState> = {}) => {
  store.dispatch(addNewSale());
  changeSale({ products_sold, ...changes });
};

beforeEach(() => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  api.mockImplementation(async (_, request) => answer(request!));
});

test('prices follow the customer, and what was typed stays', async () => {
  begin([line(1), typed, line(3)]);
  const [, second] = currentSale().products_sold;
  expect(awaitsOffers(currentSale())).toBe(false);
  changeSaleCustomer(zora);
  expect(awaitsOffers(currentSale())).toBe(true);
  expect(await renewOffers()).toEqual({ notice: '2 products have another price for Zora Fifteen' });
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[80, '85', 80], false]);
  expect(currentSale().products_sold[1]).toMatchObject({ typed: second.typed });

  changeSaleCustomer({ customer_id: 16, customer_name: 'Ravi' });
  const lines = currentSale().products_sold;
  discounts[16] = 20;
  // Who gets the same changes no line.
  expect(await renewOffers()).toEqual({});
  expect(currentSale().products_sold.every((one, index) => one === lines[index])).toBe(true);
  changeSaleCustomer();
  expect(await renewOffers()).toEqual({ notice: '2 products have another price for Cash Sale' });
  expect(rates()).toEqual([90, '85', 90]);
});

test('a late answer belongs to the customer for whom it was asked, and one that does not come is asked for again', async () => {
  begin([line(1)]);
  changeSaleCustomer(zora);
  const late = renewOffers();
  changeSaleCustomer();
  await late;
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[90], false]);

  changeSaleCustomer(zora);
  const message = 'sale/get_sale_offers: No Internet Connection';
  api.mockResolvedValueOnce(reply(500, {}, message));
  expect(await renewOffers()).toEqual({ failure: message });
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[90], true]);
  api.mockResolvedValueOnce(reply(500, {}, 'Please try later'));
  expect(await renewOffers()).toEqual({});
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[90], true]);
  // Whoever does not know the request leaves the bill as it is.
  api.mockResolvedValueOnce(reply(404));
  expect(await renewOffers()).toEqual({});
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[90], false]);
});

test('lines of a saved bill keep their price whoever gets it, and new ones beside them follow him', async () => {
  const { products_sold = [] } = fromDetails({
    products_sold: [line(1, { typed: undefined, sale_transaction_rate: 67, sale_transaction_item_discount: 33 })],
  });
  for (const is_sale_discount_locked of [false, true]) {
    store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked }));
    begin([...products_sold, line(2)], { view_mode: Mode.edit });
    changeSaleCustomer(zora);
    expect(await renewOffers()).toEqual({ notice: '1 product has another price for Zora Fifteen' });
    expect(rates()).toEqual([67, 80]);
  }
});

test('a saved line knows of what a colleague has sold of its batch, and keeps its price and free packs', async () => {
  const sold = line(1, { typed: undefined, sale_transaction_free_quantity: 1, available_for_sale: 40 });
  const { products_sold = [] } = fromDetails({ products_sold: [sold] });
  begin(products_sold, { view_mode: Mode.edit });
  api.mockResolvedValue(reply(200, { batches: [{ ...batch, batch_id: 1, batch_sale_rate: 95, available_for_sale: 5 }] }));
  expect(await renewOffers()).toEqual({});
  expect(currentSale().products_sold).toEqual([{ ...products_sold[0], available_for_sale: 5 }]);
});

test('a discount beyond what the user may give is brought to his limit with the offers for another buyer', async () => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false, sale_discount_limit_ignore: false }));
  const given = { sale_transaction_rate: 65, sale_transaction_item_discount: '35' };
  begin([line(2, { max_sale_discount: 20, typed: { discount: '35' }, ...given })], { customer_detail: zora, offered_to: '15 0' });
  changeSaleCustomer({ customer_id: 17, customer_name: 'Nila' });
  expect(await renewOffers()).toEqual({ notice: '1 product has another price for Nila' });
  expect(rates()).toEqual([80]);
});

test('a bill that is refused for its prices has those that its user may give then, and says so', async () => {
  const reduced = line(3, { bill_discount: 5, sale_transaction_rate: 85, sale_transaction_item_discount: 15 });
  begin([line(1), typed, reduced], { customer_detail: zora, offered_to: '15 0' });
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: true }));
  const refusal = reply(403, {}, 'Your discounts are locked');
  const told = async () => (await withOffersOfNow(Promise.resolve(refusal))).message;
  expect([await told(), rates()]).toEqual([
    'Your discounts are locked. 3 products have another price for Zora Fifteen',
    [80, 80, 80],
  ]);
  expect(await told()).toBe(refusal.message);
  // Whoever gave no discount is told of the new price alone.
  discounts[15] = 10;
  expect(await told()).toBe('3 products have another price for Zora Fifteen');
});

test('a bill that is refused for a corrected batch has that as it is now', async () => {
  discounts[15] = 20;
  begin([line(1)], { customer_detail: zora, offered_to: '15 0' });
  const told = async () => (await withOffersOfNow(Promise.resolve(reply(500, {}, 'Mivo was corrected meanwhile')))).message;
  expect(await told()).toBe('Mivo was corrected meanwhile. 1 product has another price for Zora Fifteen');
  expect(await told()).toBe('Mivo was corrected meanwhile');
});
