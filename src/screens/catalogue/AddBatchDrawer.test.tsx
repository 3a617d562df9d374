import type { ComponentProps } from 'react';
import { fireEvent, screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { rootNavigate } from '@/navigation/navigation';
import { store } from '@/store';
import { addNewPurchase, purchaseModel, updatePurchase } from '@/store/addPurchase';
import { updateBusiness } from '@/store/business';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { passTime } from '@test/passTime';
import { renderScreen } from '@test/renderScreen';

import { AddBatchDrawer } from './AddBatchDrawer';

jest.mock('@/api/fetchAPI');
jest.mock('@/navigation/navigation');
jest.mock('@/core/marketing');

type Reply = Awaited<ReturnType<typeof fetchAPI>>;
const reply = (statusCode: number, data: object = {}, message = ''): Reply => ({ statusCode, data, message });

const replies: Record<string, Reply[]> = {};
const sent = (path: string) => jest.mocked(fetchAPI).mock.calls.flatMap(([asked, request]) => (asked === path ? [request] : []));
const saved = reply(200, { batch_detail: { batch_id: 31, stock_id: 8 } });

const product = {
  medicine_id: 7,
  medicine_name: 'MIVO 650MG TABLET',
  medicine_primary_pack: 15,
  mrp: 120,
  price_to_retailer: 80,
  hsn_code: '3004',
  hsn_code_id: 2,
  hsn_gst_rate: 5,
  margin_for_sale_rate: 20,
  batch_no: 'A1',
  batch_expiry_date: '2027-08-01',
};
type Props = ComponentProps<typeof AddBatchDrawer>;

async function open(props: Partial<Props> = {}) {
  const onClose = jest.fn();
  const draw = (changes: Partial<Props>) => (
    <AddBatchDrawer visible batch_data={product} baseScreen="ScrViewStocks" onClose={onClose} {...props} {...changes} />
  );
  // A saved batch is read first.
  replies['stock/get_stock_batches'] = [reply(200, { batches: [props.batch_data] })];
  const { rerender } = await renderScreen(draw({}));
  await passTime(props.primaryMode === 'edit' ? 2 * ANSWER_TIME : ANSWER_TIME);
  return { onClose, redraw: (changes: Partial<Props>) => rerender(draw(changes)) };
}
const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text);
const ANSWER_TIME = 50;
const press = async (name: string | RegExp, time = ANSWER_TIME) => {
  await fireEvent.press(screen.getByRole('button', { name }));
  await passTime(time);
};
const choose = async (from: string, to: string) => {
  await press(from);
  await fireEvent.press(screen.getByRole('radio', { name: to }));
};
const waitUntilClosed = () => passTime(1200);

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  store.dispatch(addNewPurchase());
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  replies['stock/add_new_batch'] = [saved];
  replies['business/get_sale_settings'] = [reply(200, { sale_settings: { show_sale_rate: true } })];
  replies['medicine/get_hsn_gst_rates'] = [
    reply(200, {
      hsn_codes: [{ hsn_code: '0300', hsn_code_id: 9, hsn_gst_rate: 12 }],
      hsn_gst_rates: [{ hsn_gst_rate: '0.25' }],
    }),
  ];
  jest
    .mocked(fetchAPI)
    .mockImplementation(
      (path) => new Promise((resolve) => setTimeout(() => resolve(replies[path]?.shift() ?? reply(500)), ANSWER_TIME)),
    );
});
afterEach(() => jest.useRealTimers());

test('figures follow the typing, and two taps save the batch once, without GST in its purchase rate', async () => {
  const { onClose } = await open();
  await type('HSN Code', '0300');
  await type('MRP Including GST', '');
  await type('MRP Including GST', '₹ 1,20');
  await choose('Excluding gst', 'Including gst');
  await type('Purchase Rate', '56');
  expect(screen.getByLabelText('Sale Rate Including GST')).toHaveDisplayValue('70');
  await type('Number of packs', '5');
  expect(screen.getByText('₹250.00')).toBeOnTheScreen();

  await press('Add', 0);
  await press('Add');
  expect(screen.getByText('Batch Synced Successfully')).toBeOnTheScreen();
  await press('Add');
  expect(sent('stock/add_new_batch')).toEqual([
    expect.objectContaining({
      medicine_id: 7,
      batch_mrp: '120',
      batch_net_purchase_rate: 50,
      batch_sale_rate: 70,
      batch_gst_rate: 12,
      hsn_code_id: 9,
      batch_primary_pack: 15,
      number_of_packs: '5',
    }),
  ]);
  expect(onClose).not.toHaveBeenCalled();
  await waitUntilClosed();
  expect(onClose).toHaveBeenCalledWith(true);
  expect(rootNavigate).toHaveBeenCalledWith('ScrViewStocks');
  expect(store.getState().stock).toMatchObject({ medicine_id: 7, stock_id: 8 });
});

test('another GST choice changes proposed rates, not typed ones; an equal record wipes nothing', async () => {
  const { redraw } = await open();
  const saleRate = () => screen.getByLabelText('Sale Rate Including GST').props.value as string;
  await choose('Excluding gst', 'Including gst');
  expect(saleRate()).toBe('120');
  await type('Purchase Rate', '60');
  expect(saleRate()).toBe('75');
  await choose('Including gst', 'Excluding gst');
  expect(saleRate()).toBe('78.75');
  await type('Sale Rate Including GST', '90.');
  await choose('Excluding gst', 'Including gst');
  await redraw({ batch_data: { ...product } });
  expect(saleRate()).toBe('90.');
  await redraw({ batch_data: { ...product, batch_sale_rate: 99 } });
  expect(saleRate()).toBe('99');
});

test('proposed rates follow a GST rate that comes after them, typed ones do not', async () => {
  await open({ batch_data: { ...product, hsn_code: undefined, hsn_code_id: undefined, hsn_gst_rate: undefined } });
  const saleRate = () => screen.getByLabelText('Sale Rate Including GST').props.value as string;
  await type('Purchase Rate', '80');
  expect(saleRate()).toBe('120');
  await choose('Batch GST Rate, Ex 12%', '0.25%');
  expect(saleRate()).toBe('100.25');
  await type('HSN Code', '0300');
  expect(saleRate()).toBe('112');
  await type('Sale Rate Including GST', '99');
  await choose('Batch GST Rate, 12%', '0.25%');
  expect(saleRate()).toBe('99');
});

test.each([
  ['ScrViewStocks', 'add', 'B7', undefined],
  ['ScrViewStocks', 'edit', 'B7', undefined],
  ['ScrViewStockBatches', 'edit', 'B7', undefined],
  ['ScrViewStockBatches', 'edit', 'B7', 'C2'],
  // Never in stock: a colleague can have given it a rack meanwhile.
  ['ScrSelectBatch', 'add', null, undefined],
] as const)('from %s (%s) the rack %s is sent only if it was changed: %s', async (baseScreen, primaryMode, read, rack) => {
  const stock_location = read as string;
  const batch = { batch_id: 31, batch_mrp: 120, batch_sale_rate: 112, batch_gst_rate: 5, stock_location };
  replies['stock/update_batch'] = [saved];
  await open({ baseScreen, primaryMode, batch_data: { ...product, ...batch } });
  await type('Purchase Rate', '80');
  if (rack) {
    await press(/^Stock Location/);
    await type('Stock Location', rack);
  }
  await press(primaryMode === 'edit' ? 'Update' : 'Add');
  const [record] = [...sent('stock/add_new_batch'), ...sent('stock/update_batch')];
  expect(record).toMatchObject({ stock_location: rack, update_stock_location: rack && true });
});

test('a corrected batch is saved with what was read of it: some may be sold meanwhile', async () => {
  const as_read = { number_of_packs: 12, loose_units: 6 };
  const shelf = {
    as_read,
    batch_id: 31,
    batch_mrp: 120,
    batch_sale_rate: 112,
    batch_gst_rate: 5,
    number_of_packs: 12,
    loose_units: 6,
  };
  replies['stock/update_batch'] = [reply(500), saved];
  await open({ primaryMode: 'edit', batch_data: { ...product, ...shelf } });
  await type('Purchase Rate', '21');
  await press('Update');
  await type('Number of packs', '11');
  await press('Update');
  expect(sent('stock/update_batch')).toEqual([
    expect.objectContaining({ batch_net_purchase_rate: '21', number_of_packs: 12, as_read }),
    expect.objectContaining({ number_of_packs: '11', loose_units: 6, as_read }),
  ]);
});

test('a batch that stands below 0 can get another MRP', async () => {
  const shelf = {
    batch_id: 31,
    batch_mrp: 120,
    batch_sale_rate: 112,
    batch_gst_rate: 5,
    batch_net_purchase_rate: 80,
    number_of_packs: -2,
  };
  replies['stock/update_batch'] = [saved];
  await open({ primaryMode: 'edit', batch_data: { ...product, ...shelf } });
  await type('MRP Including GST', '130');
  await press('Update');
  expect(sent('stock/update_batch')).toEqual([expect.objectContaining({ batch_mrp: '130', number_of_packs: -2 })]);
});

test('a code typed without the list of codes finds its GST rate as soon as that comes', async () => {
  replies['medicine/get_hsn_gst_rates'].unshift(reply(500));
  await open();
  await type('HSN Code', '0300');
  await passTime(ANSWER_TIME);
  await press('Add');
  expect(sent('stock/add_new_batch')).toEqual([expect.objectContaining({ hsn_code_id: 9, batch_gst_rate: 12 })]);
});

test('a batch found by its number sells as before until something is typed, and then for no less', async () => {
  const rateField = () => screen.getByLabelText('Sale Rate Including GST');
  const stored = { batch_no: 'A12', batch_purchase_rate: 80, batch_gst_rate: 12, batch_mrp: 120, batch_sale_rate: 100 };
  const found = { ...stored, batch_id: 31, as_read: stored };
  replies['/stock/search_batches_by_medicine'] = [found, found].map((batch) => reply(200, { batches: [batch] }));
  replies['business/get_sale_settings'].push(...replies['business/get_sale_settings']);
  await open();
  await choose('Excluding gst', 'Including gst');
  await press('Batch No, A1');
  await fireEvent.press(screen.getByText('12%'));
  expect(rateField()).toHaveDisplayValue('100');
  await type('MRP Including GST', '130');
  expect(rateField()).toHaveDisplayValue('112');
  await type('HSN Code', '03 00');
  // What is typed comes on top of the packs on its shelf.
  expect(screen.getByText('Add New Batch')).toBeOnTheScreen();
  await press('Add');
  expect(sent('stock/add_new_batch')).toEqual([
    expect.objectContaining({ batch_id: 31, batch_net_purchase_rate: 80, batch_sale_rate: 112, hsn_code_id: 9 }),
  ]);
  await screen.unmount();

  await open({ baseScreen: 'ScrAddPurchase' });
  await press('Batch No, A1');
  await fireEvent.press(screen.getByText('12%'));
  await type('Purchase Rate', '60');
  expect(rateField()).toHaveDisplayValue('100');
  await type('MRP Including GST', '90');
  await type('Billed Qty in Packs', '2');
  await press('Add');
  expect(store.getState().addPurchase.products_purchased).toMatchObject([
    { batch_id: 31, as_read: stored, purchase_transaction_rate: '60', batch_mrp: '90', batch_sale_rate: 90 },
  ]);
});

test('a picked batch whose number is typed over is another one, in the stock and in a purchase; a purchase rate typed before stays', async () => {
  const stored = { batch_id: 31, batch_no: 'A12', batch_purchase_rate: 80, batch_gst_rate: 12 };
  replies['/stock/search_batches_by_medicine'] = [reply(200, { batches: [stored] })];
  await open();
  await type('Purchase Rate', '60');
  await press('Batch No, A1');
  await fireEvent.press(screen.getByText('12%'));
  await type('Batch No', 'a13');
  await press('Add');
  expect(sent('stock/add_new_batch')).toEqual([
    expect.objectContaining({ batch_no: 'A13', batch_id: undefined, batch_net_purchase_rate: '60' }),
  ]);
  await screen.unmount();

  const line = {
    ...product,
    batch_id: 31,
    batch_primary_pack: 15,
    batch_mrp: 120,
    batch_sale_rate: 120,
    purchase_transaction_rate: 80,
    purchase_transaction_quantity: 2,
  };
  store.dispatch(updatePurchase({ products_purchased: [line] }));
  for (const [number, batch_id] of [
    ['A1', 31],
    ['A2', undefined],
  ] as const) {
    await open({ baseScreen: 'ScrAddPurchase', batch_data: line, secondaryMode: 'edit', secondaryModeIndex: 0 });
    await type('Batch No', number);
    await press('Update');
    expect(store.getState().addPurchase.products_purchased).toEqual([expect.objectContaining({ batch_no: number, batch_id })]);
    await screen.unmount();
  }
});

test('a refused save keeps the form; a batch saved as expired is not billed, another one is', async () => {
  const onBatchAdded = jest.fn();
  const { redraw } = await open({ baseScreen: 'ScrSelectBatch', onBatchAdded });
  await type('Number of packs', '5');
  replies['stock/add_new_batch'] = [
    reply(500, {}, 'Try later'),
    reply(200, { batch_detail: { batch_id: 30, is_expired: true } }),
  ];
  await press('Add');
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  expect(screen.getByLabelText('Number of packs')).toHaveDisplayValue('5');

  await press('Add');
  await waitUntilClosed();
  expect(onBatchAdded).not.toHaveBeenCalled();

  await redraw({ visible: false });
  await redraw({ visible: true });
  replies['stock/add_new_batch'] = [saved];
  await press('Add');
  await waitUntilClosed();
  expect(onBatchAdded).toHaveBeenCalledWith(expect.objectContaining({ batch_id: 31, stock_id: 8, is_in_stock: true }));
});

test('who leaves while a batch is saved is kept by a refusal only, and its owner learns of the save at once', async () => {
  const { onClose, redraw } = await open();
  const openAgain = async () => {
    await redraw({ visible: false });
    await redraw({ visible: true });
  };
  replies['stock/add_new_batch'] = [reply(500, {}, 'Try later'), saved, saved, saved];
  await press('Add', 0);
  await press('Back');
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  expect(onClose).not.toHaveBeenCalled();
  await press('Add', 0);
  await press('Back', 2 * ANSWER_TIME);
  expect(onClose.mock.calls).toEqual([[true]]);

  await openAgain();
  await press('Add');
  await press('Back', 0);
  expect(onClose.mock.calls).toEqual([[true], [true]]);

  // Whoever does not wait for the answer must not have the next form closed by it.
  await openAgain();
  await press('Add', 0);
  await press('Back', 0);
  await press('Back', 0);
  await openAgain();
  await waitUntilClosed();
  expect(onClose.mock.calls).toEqual([[true], [true], []]);
  expect(rootNavigate).toHaveBeenCalledTimes(2);
});

test('a purchase line is added once and corrected in its place, and the bill discount follows', async () => {
  const { purchase_detail } = purchaseModel();
  store.dispatch(updatePurchase({ purchase_detail: { ...purchase_detail, purchase_bill_discount: 10 } }));
  const { onClose, redraw } = await open({ baseScreen: 'ScrAddPurchase' });
  for (const text of ['12', '12.', '12.5']) await type('Unit per pack', text);
  expect(screen.getByLabelText('Unit per pack')).toHaveDisplayValue('12.');
  await type('Billed Qty in Packs', '10');
  await choose('In Percent', 'In Amount');
  await type('Discount', '40');
  await press('Add');
  await press('Add');
  const { products_purchased, purchase_detail: bill } = store.getState().addPurchase;
  expect(products_purchased).toEqual([
    expect.objectContaining({ purchase_transaction_rate: 80, purchase_transaction_item_discount: 5, batch_primary_pack: 12 }),
  ]);
  expect(bill.purchase_bill_discount_amount).toBe(76);
  expect([onClose.mock.calls.length, jest.mocked(rootNavigate).mock.calls]).toEqual([1, [['ScrAddPurchase']]]);

  await redraw({ visible: false });
  await redraw({ batch_data: products_purchased[0], secondaryMode: 'edit', secondaryModeIndex: 0 });
  await type('Billed Qty in Packs', '20');
  await press('Add');
  expect(store.getState().addPurchase).toMatchObject({
    products_purchased: [{ purchase_transaction_quantity: '20' }],
    purchase_detail: { purchase_bill_discount_amount: 152 },
  });
  expect(rootNavigate).toHaveBeenCalledTimes(1);
  expect(sent('stock/add_new_batch')).toEqual([]);
});

test('free packs on a line of their own have what was typed for their new batch above them, and propose no price', async () => {
  const line = {
    ...product,
    batch_no: 'a1',
    batch_primary_pack: 15,
    batch_mrp: '150',
    batch_sale_rate: '140',
    hsn_code: '0300',
    hsn_code_id: 9,
    batch_gst_rate: 12,
  };
  store.dispatch(updatePurchase({ products_purchased: [line] }));
  replies['/stock/search_batches_by_medicine'] = [reply(200, { batches: [] })];
  await open({ baseScreen: 'ScrAddPurchase' });
  await press('Batch No, A1');
  await press("Create Batch 'A1'");
  expect(screen.getByLabelText('MRP Including GST')).toHaveDisplayValue('150');
  for (const rate of ['8', '80', '0']) await type('Purchase Rate', rate);
  await type('Free Qty in Packs', '2');
  await press('Add');
  expect(store.getState().addPurchase.products_purchased[1]).toMatchObject({
    batch_mrp: '150',
    hsn_code_id: 9,
    batch_gst_rate: 12,
  });
});

test('the next form of a business has its fields from the start', async () => {
  const { business } = store.getState();
  store.dispatch(updateBusiness({ ...business, business: { ...business.business, business_id: 5 } }));
  const { redraw } = await open();
  await redraw({ visible: false });
  await redraw({ visible: true });
  expect(screen.getByLabelText('Sale Rate Including GST')).toBeOnTheScreen();
});

test('whose discounts are locked cannot set a selling price, nor lower it by a purchase rate', async () => {
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: true }));
  await open();
  await type('Purchase Rate', '5');
  expect(screen.getByRole('button', { name: /^Sale Rate Including GST/ })).toBeOnTheScreen();
  await type('Number of packs', '5');
  await press('Add');
  expect(sent('stock/add_new_batch')).toMatchObject([{ batch_mrp: 120, batch_sale_rate: 120 }]);
});
