import { withSpreadDiscount, withTypedDiscount } from '@/core/sales/billDiscount';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { lineContext } from '@/core/sales/lineContext';
import { withDiscount } from '@/core/sales/linePrice';
import { changeSaleCustomer } from '@/core/sales/saleCustomer';
import { store } from '@/store';
import { addNewSale, type SaleLine, type SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { api, reply } from '@test/backEnd';

import { awaitsOffers, renewOffers, withOffersOfNow } from './saleOffers';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));

const batch = { batch_mrp: 100, batch_sale_rate: 90, batch_primary_pack: 10 };
const line = (batch_id: number, changes: Partial<SaleLine> = {}): SaleLine => ({
  batch_id, ...batch, qty_packs: 1, typed: {}, sale_transaction_rate: 90, sale_transaction_item_discount: 10, ...changes,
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

test('a saved bill stays as billed for its customer, also when he comes back to it, and costs others what they are offered', async () => {
  const billed = { qty_packs: 1, sale_transaction_rate: 67, sale_transaction_item_discount: 33 };
  const saved = line(1, { ...billed, sale_line_id: 8, billed });
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: true }));
  begin([saved], { view_mode: Mode.edit, customer_detail: zora, offered_to: '15 0', billed_to: '15 0' });
  changeSaleCustomer();
  await renewOffers();
  expect(rates()).toEqual([90]);
  changeSaleCustomer(zora);
  await renewOffers();
  expect(currentSale().products_sold).toMatchObject([saved]);

  // Nobody could sell more of it for that.
  changeSale(({ products_sold: [one] }) => ({ products_sold: [{ ...one, qty_packs: 4 }] }));
  expect(awaitsOffers(currentSale())).toBe(true);
  expect(await renewOffers()).toEqual({ notice: '1 product has another price for Zora Fifteen' });
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[80], false]);
  // It stands, however often it is asked for, until he sells no more than that.
  expect(await renewOffers()).toEqual({});
  changeSale(({ products_sold: [one] }) => ({ products_sold: [{ ...one, qty_packs: 1 }] }));
  expect(awaitsOffers(currentSale())).toBe(true);
  await renewOffers();
  expect([currentSale().products_sold, awaitsOffers(currentSale())]).toMatchObject([[saved], false]);
  // What somebody has typed since, before he lost the right, is given up.
  changeSale({ products_sold: [{ ...saved, typed: { rate: '50' }, sale_transaction_rate: '50', sale_transaction_item_discount: 50 }] });
  expect(awaitsOffers(currentSale())).toBe(true);
  await renewOffers();
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[67], false]);
});

test('what is typed on a saved bill while it is for somebody else stays, also when its customer comes back', async () => {
  const billed = { qty_packs: 1, sale_transaction_rate: 67, sale_transaction_item_discount: 33 };
  const lines = [1, 2, 3].map((batch_id) => line(batch_id, { ...billed, sale_line_id: batch_id, billed }));
  begin(lines, { view_mode: Mode.edit, customer_detail: zora, offered_to: '15 0', billed_to: '15 0' });
  const type = (text: string, place: number) =>
    changeSale(({ products_sold }) => ({ products_sold: products_sold.map((one, at) => (at === place ? withDiscount(one, text, lineContext()) : one)) }));
  type('25', 0);
  type('25', 1);
  changeSaleCustomer();
  await renewOffers();
  type('35', 1);
  changeSaleCustomer(zora);
  await renewOffers();
  expect(rates()).toEqual([75, 65, 67]);
  changeSaleCustomer();
  await renewOffers();
  changeSale((sale) => withSpreadDiscount({ ...sale, ...withTypedDiscount(sale, '10', true) }));
  const reduced = rates();
  changeSaleCustomer(zora);
  await renewOffers();
  expect(rates()).toEqual(reduced);
});

test('a discount beyond what the user may give is brought to his limit with the offers for another buyer', async () => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false, sale_discount_limit_ignore: false }));
  const billed = { qty_packs: 1, sale_transaction_rate: 65, sale_transaction_item_discount: 35 };
  const limit = { max_sale_discount: 20 };
  const drafted = line(2, { ...limit, typed: { discount: '35' }, sale_transaction_rate: 65, sale_transaction_item_discount: '35' });
  begin([line(1, { ...limit, ...billed, billed, sale_line_id: 8 }), drafted], { customer_detail: zora, offered_to: '15 0', billed_to: '15 0' });
  changeSaleCustomer({ customer_id: 17, customer_name: 'Nila' });
  expect(await renewOffers()).toEqual({ notice: '2 products have another price for Nila' });
  expect(rates()).toEqual([80, 80]);
});

test('what was given before discounts were locked is given up then, and does not come back with the right', async () => {
  const lock = (is_sale_discount_locked: boolean) => store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked }));
  const reduced = line(3, { bill_discount: 5, sale_transaction_rate: 85, sale_transaction_item_discount: 15 });
  begin([line(1), typed, reduced]);
  lock(true);
  expect(awaitsOffers(currentSale())).toBe(true);
  expect(await renewOffers()).toEqual({ notice: '2 products have another price for Cash Sale' });
  expect([rates(), awaitsOffers(currentSale())]).toEqual([[90, 90, 90], false]);
  lock(false);
  changeSaleCustomer(zora);
  await renewOffers();
  expect(rates()).toEqual([80, 80, 80]);
});

test('a bill that is refused for a price that has changed while it was paid has that price then, and says so', async () => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: true }));
  begin([line(1)], { customer_detail: zora, offered_to: '15 0' });
  const refusal = reply(403, {}, 'Your discounts are locked');
  const told = async () => (await withOffersOfNow(Promise.resolve(refusal))).message;
  expect([await told(), rates()]).toEqual(['1 product has another price for Zora Fifteen', [80]]);
  expect(await told()).toBe(refusal.message);
});
