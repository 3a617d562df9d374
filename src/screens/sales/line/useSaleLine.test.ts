import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { StockBatch } from '@/api/stock';
import { apiEndpoints } from '@/api/apiEndpoints';
import { SalesScreens, UniversalSearchScreens } from '@/navigation/routes';
import { store } from '@/store';
import { updateAddSaleState } from '@/store/addSale';
import { updateBusinessProfile } from '@/store/businessProfile';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer, api, reply } from '@test/backEnd';
import { StoreAround } from '@test/renderScreen';

import { DiscountType } from './saleLine';
import { useSaleLine } from './useSaleLine';

jest.mock('@/api/fetchAPI');

const batches: StockBatch[] = [
  { batch_id: 1, batch_no: 'B1', batch_mrp: 100, batch_sale_rate: 90 },
  { batch_id: 2, batch_no: 'B2', batch_mrp: 200, batch_sale_rate: 200 },
];
const owner = { onFailure: jest.fn(), onNote: jest.fn() };
const fromScreen = UniversalSearchScreens.ScrSearchProduct;
const product = { medicine_id: 7, stock_id: 3, is_in_stock: true, is_stock_in_out: true };

beforeEach(() => void store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false })));

/** Each list of batches comes when the test sends it. */
function holdBatches() {
  const late: ((batches: StockBatch[]) => void)[] = [];
  api.mockImplementation((path) =>
    path === apiEndpoints.stock_get_stock_batches
      ? new Promise((resolve) => late.push((offered) => resolve(reply(200, { batches: offered }))))
      : Promise.resolve(reply(200)),
  );
  return late;
}

test('a first list that comes late leaves the batch that was picked from another, and the discount typed for it', async () => {
  const late = holdBatches();
  const { result } = await renderHook(() => useSaleLine({ product, fromScreen }, owner), { wrapper: StoreAround });
  await act(async () => result.current.typeQuantity('qty_packs')('2'));
  await act(async () => result.current.changeBatch(batches[1]!, batches));
  await act(async () => result.current.typeDiscount('7'));
  await act(async () => late[0]!(batches));
  expect(result.current.line).toMatchObject({
    batch_id: 2,
    qty_packs: '2',
    sale_transaction_item_discount: '7',
    sale_transaction_rate: 186,
  });
});

test.each([
  ['a rate typed', { sale_transaction_rate: '25', sale_transaction_item_discount: 75, typed: { rate: '25' } }],
  ['a bill discount', { sale_transaction_rate: 85, sale_transaction_item_discount: 15, typed: {}, bill_discount: 5 }],
])('%s beside a fixed discount stays when only the quantity is changed', async (_, price) => {
  const fixed = { min_sale_discount: 10, max_sale_discount: 10 };
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product: fixed }),
  });
  const typed = { ...product, ...batches[0], ...fixed, ...price };
  const opening = { product: typed, fromScreen: SalesScreens.ScrAddSales };
  const { result } = await renderHook(() => useSaleLine(opening, owner), { wrapper: StoreAround });
  await act(async () => result.current.typeQuantity('qty_packs')('3'));
  expect(result.current.line).toMatchObject({ qty_packs: '3', ...price });
});

test('a typed rate stays when the batch that the line has is picked again', async () => {
  const dear = [{ ...batches[0], batch_mrp: 9876.54 }];
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches: dear }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product }),
  });
  const { result } = await renderHook(() => useSaleLine({ product, fromScreen }, owner), { wrapper: StoreAround });
  await act(async () => result.current.typeRate('700.00'));
  await act(async () => result.current.changeBatch(dear[0]!, dear));
  expect(result.current.line.sale_transaction_rate).toBe('700.00');
});

test.each([
  ['takes a typed discount to another batch', false, false, '10', 180],
  ['has the price of the other batch where nobody has typed one', false, false, undefined, 200],
  ['takes its discount to another batch where it is on the bill already', true, false, undefined, 180],
  ['sells each batch at its own price while discounts are locked', false, true, '10', 200],
  ['does so on the bill, too', true, true, undefined, 200],
])('a line %s', async (_, isOnBill, is_sale_discount_locked, discount, rate) => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked }));
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product }),
  });
  const opening = isOnBill
    ? { product: { ...product, ...batches[0], typed: {} }, fromScreen: SalesScreens.ScrAddSales }
    : { product: { ...product, number_of_packs: 3 }, fromScreen };
  const { result } = await renderHook(() => useSaleLine(opening, owner), { wrapper: StoreAround });
  await waitFor(() => expect(result.current.line.sale_transaction_rate).toBe(90));
  if (discount) await act(async () => result.current.typeDiscount(discount));
  await act(async () => result.current.changeBatch(batches[1]!, batches));
  expect(result.current.line.sale_transaction_rate).toBe(rate);
});

test('a saved line keeps its price while its batch is as billed, takes its discount to another or corrected one, and comes back', async () => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product }),
  });
  const price = { sale_transaction_rate: 85, sale_transaction_item_discount: 15 };
  const line = { ...product, ...batches[0], batch_id: 1, qty_packs: 2, ...price, saved_discount: 15, sale_line_id: 8 };
  const { result } = await renderHook(() => useSaleLine({ product: line, fromScreen: SalesScreens.ScrAddSales }, owner), {
    wrapper: StoreAround,
  });
  const rates = [];
  for (const batch of [batches[0]!, { ...batches[0]!, batch_mrp: 110 }, batches[1]!, batches[0]!]) {
    await act(async () => result.current.changeBatch(batch, batches));
    rates.push(result.current.line.sale_transaction_rate);
  }
  expect(rates).toEqual([85, 93.5, 170, 85]);
  // A discount stays on both ways, wherever it was typed.
  for (const [discount, batch] of [
    ['12', batches[1]!],
    [undefined, batches[0]!],
    [undefined, batches[1]!],
    ['20', batches[0]!],
  ] as const) {
    if (discount) await act(async () => result.current.typeDiscount(discount));
    await act(async () => result.current.changeBatch(batch, batches));
    rates.push(result.current.line.sale_transaction_rate);
  }
  expect(rates.slice(4)).toEqual([176, 88, 176, 80]);
  // None is a typed discount, too.
  await act(async () => result.current.typeDiscount('0'));
  await act(async () => result.current.changeBatch({ ...batches[1]!, batch_sale_rate: 150 }, batches));
  expect(result.current.line.sale_transaction_rate).toBe(200);
  // A rate stays with the batch for which it was typed.
  await act(async () => result.current.typeRate('150'));
  await act(async () => result.current.changeBatch(batches[0]!, batches));
  expect(result.current.line).toMatchObject({ sale_transaction_rate: 100, sale_transaction_item_discount: '0' });
});

test('a new line that comes back from a batch with a discount of its own costs what it did', async () => {
  const offered = [
    { ...batches[0]!, batch_sale_rate: 100 },
    { ...batches[1]!, sale_transaction_item_discount: 8 },
  ];
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches: offered }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product }),
  });
  const line = {
    ...product,
    ...offered[0],
    qty_packs: 2,
    sale_transaction_rate: 100,
    sale_transaction_item_discount: 0,
    typed: {},
  };
  const { result } = await renderHook(() => useSaleLine({ product: line, fromScreen: SalesScreens.ScrAddSales }, owner), {
    wrapper: StoreAround,
  });
  for (const batch of [offered[1], offered[0]]) await act(async () => result.current.changeBatch(batch, offered));
  expect(result.current.line).toMatchObject({ qty_packs: 2, sale_transaction_rate: 100, sale_transaction_item_discount: 0 });
});

test('a product whose last batch was deleted meanwhile has no expiry any more', async () => {
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches: [] }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product: { number_of_packs: 0 } }),
  });
  const found = { ...product, number_of_packs: 3, batch_expiry_date: '2027-02-01' };
  const { result } = await renderHook(() => useSaleLine({ product: found, fromScreen }, owner), { wrapper: StoreAround });
  await act(async () => result.current.reload());
  expect(result.current.product).toMatchObject({ number_of_packs: 0, batch_expiry_date: undefined });
});

test('a corrected batch corrects the stock of the product above it', async () => {
  const stock = { product: { number_of_packs: 54 } };
  api.mockImplementation((path) =>
    Promise.resolve(path === apiEndpoints.stock_get_stock_batches ? reply(200, { batches }) : reply(200, stock)),
  );
  const found = { ...product, number_of_packs: 3 };
  const { result } = await renderHook(() => useSaleLine({ product: found, fromScreen }, owner), { wrapper: StoreAround });
  await act(async () => result.current.correctBatches(batches));
  expect(result.current.product.number_of_packs).toBe(54);
});

test('a line whose batch is gone says from which one it is billed now', async () => {
  let offered = batches;
  api.mockImplementation((path) =>
    Promise.resolve(path === apiEndpoints.stock_get_stock_batches ? reply(200, { batches: offered }) : reply(200)),
  );
  const { result } = await renderHook(() => useSaleLine({ product, fromScreen }, owner), { wrapper: StoreAround });
  await waitFor(() => expect(result.current.line.batch_id).toBe(1));
  expect(owner.onNote).not.toHaveBeenCalled();
  offered = batches.slice(1);
  await act(async () => result.current.reload());
  expect(result.current.line).toMatchObject({ batch_id: 2, sale_transaction_rate: 200 });
  expect(owner.onNote).toHaveBeenCalledWith('Billed from another batch: B2');
});

test('whoever opens a line only for its quantity is told that its batch has another price since', async () => {
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product }),
  });
  const line = {
    ...product,
    ...batches[0],
    batch_id: 1,
    batch_sale_rate: 80,
    sale_transaction_rate: 80,
    qty_packs: 2,
    typed: {},
  };
  store.dispatch(updateAddSaleState({ products_sold: [line] }));
  const { result } = await renderHook(() => useSaleLine({ product: line, fromScreen: SalesScreens.ScrAddSales }, owner), {
    wrapper: StoreAround,
  });
  await waitFor(() => expect(result.current.line.sale_transaction_rate).toBe(90));
  expect(owner.onNote).toHaveBeenCalledWith('1 product has another price for Cash Sale');
});

test('a product out of the last sales, which comes without its stock, gets it', async () => {
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product: { number_of_packs: 54, non_expired_batch_count: 4 } }),
  });
  const { result } = await renderHook(() => useSaleLine({ product, fromScreen }, owner), { wrapper: StoreAround });
  await waitFor(() =>
    expect(result.current.product).toMatchObject({ medicine_id: 7, number_of_packs: 54, non_expired_batch_count: 4 }),
  );
});

test('free packs that follow from the billed ones come with the scheme, also where the field was left before', async () => {
  const late = holdBatches();
  store.dispatch(
    updateBusinessProfile({
      business_profile: { business_type_id: 2 },
      sale_setting: { add_scheme_wrt_sale_qty: true, sale_scheme_type: 'f' },
    }),
  );
  const { result } = await renderHook(() => useSaleLine({ product, fromScreen }, owner), { wrapper: StoreAround });
  await act(async () => result.current.typeQuantity('sale_transaction_quantity')('20'));
  await act(async () => void result.current.applyScheme());
  await act(async () => late[0]!([{ ...batches[0], available_for_sale: 30, sale_scheme_qty: 10, sale_scheme_free_qty: 1 }]));
  expect(result.current.line).toMatchObject({ sale_transaction_quantity: '20', sale_transaction_free_quantity: 2 });

  // A line of a saved bill knows the scheme of its batch.
  const saved = { ...product, ...batches[0], sale_line_id: 8, sale_scheme_qty: 10, sale_scheme_free_qty: 1 };
  const edited = await renderHook(() => useSaleLine({ product: saved, fromScreen: SalesScreens.ScrAddSales }, owner), {
    wrapper: StoreAround,
  });
  await act(async () => edited.result.current.typeQuantity('sale_transaction_quantity')('30'));
  await act(async () => void edited.result.current.applyScheme());
  expect(edited.result.current.line).toMatchObject({ sale_transaction_free_quantity: 3 });
});

test.each([
  ['rupees of a distributor', 2, DiscountType.amount, { batch_mrp: 180 }],
  ['percent of a pharmacy', 1, DiscountType.percent, { batch_mrp: 180, batch_sale_rate: 180 }],
])('%s stay as typed when another batch is picked and corrected, whatever may be given', async (_, type, unit, corrected) => {
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product: { ...product, max_sale_discount: 10 } }),
  });
  store.dispatch(updateBusinessProfile({ business_profile: { business_type_id: type } }));
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false, sale_discount_limit_ignore: false }));
  const line = { ...product, ...batches[0], batch_id: 1, max_sale_discount: 10, typed: {} };
  const { result } = await renderHook(() => useSaleLine({ product: line, fromScreen: SalesScreens.ScrAddSales }, owner), {
    wrapper: StoreAround,
  });
  await act(async () => result.current.chooseDiscountType(unit));
  await act(async () => result.current.typeDiscount('25'));
  await act(async () => result.current.changeBatch(batches[1]!, batches));
  expect(result.current.line).toMatchObject({ batch_id: 2, sale_transaction_item_discount: '25' });
  await act(async () => result.current.correctBatches([{ ...batches[1]!, ...corrected }]));
  expect(result.current.line).toMatchObject({ batch_mrp: 180, sale_transaction_item_discount: '25' });
});

test('a discount that goes along to another batch is one that may be given there', async () => {
  // The first batch is sold for less than anybody may take off.
  const offered = [{ ...batches[0]!, batch_sale_rate: 70 }, batches[1]!];
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches: offered }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product: { ...product, max_sale_discount: 10 } }),
  });
  store.dispatch(updateBusinessProfile({ business_profile: { business_type_id: 1 } }));
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false, sale_discount_limit_ignore: false }));
  const line = { ...product, ...offered[0], batch_id: 1, max_sale_discount: 10, typed: {} };
  const { result } = await renderHook(() => useSaleLine({ product: line, fromScreen: SalesScreens.ScrAddSales }, owner), {
    wrapper: StoreAround,
  });
  await waitFor(() => expect(result.current.line.sale_transaction_rate).toBe(70));
  await act(async () => result.current.changeBatch(offered[1]!, offered));
  expect(result.current.line).toMatchObject({ sale_transaction_rate: 180, sale_transaction_item_discount: 10 });
});
