import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';

import type { BatchForm } from './batchForm';
import { validateAddBatch } from './validateAddBatch';

const good: BatchForm = {
  batch_no: 'DL24K081',
  batch_expiry_date: '2027-08-01',
  batch_mrp: '120',
  batch_net_purchase_rate: 0,
  purchase_transaction_rate: '80',
  batch_sale_rate: 112,
  batch_price_to_retailer: 0,
  hsn_code_id: 4,
  batch_primary_pack: '0',
  purchase_transaction_quantity: '1.5',
  purchase_transaction_free_quantity: 0.5,
  purchase_transaction_scheme_quantity: '0',
};
const stock = 'ScrViewStocks';
const purchase = 'ScrAddPurchase';

// In the order of the checks: a batch that fails several of them reports the first.
test.each<[changes: BatchForm, screen: string | undefined, business_type_id: number, message: string | null]>([
  [{}, stock, 1, null],
  [{}, purchase, 1, null],
  [{}, purchase, 2, null],
  [{ batch_no: '', batch_expiry_date: '', batch_mrp: '' }, undefined, 1, 'Please add Batch Number'],
  [{ batch_expiry_date: '', batch_mrp: '' }, purchase, 1, 'Please add Expiry'],
  [{ batch_expiry_date: '2027-13-01', batch_mrp: 0 }, stock, 1, 'Please provide a valid Month and Year'],
  [{ batch_mrp: 0, batch_sale_rate: '' }, stock, 1, 'Please add Batch MRP'],
  [{ batch_price_to_retailer: ' ', batch_net_purchase_rate: '' }, stock, 2, 'Please add Price to Retailer'],
  [{ batch_price_to_retailer: '' }, stock, 1, null],
  [{ batch_net_purchase_rate: '', batch_sale_rate: '' }, undefined, 1, 'Please add Purchase Rate'],
  [{ purchase_transaction_rate: '', batch_sale_rate: '' }, purchase, 1, 'Please add Purchase Rate'],
  [{ purchase_transaction_rate: '' }, stock, 1, null],
  [{ batch_sale_rate: 0, hsn_code_id: undefined }, stock, 1, 'Please add Batch Sale Rate'],
  [{ batch_sale_rate: 0, hsn_code_id: undefined }, stock, 2, 'Please add a Valid Batch HSN Code'],
  [{ batch_primary_pack: 0, purchase_transaction_quantity: 0 }, purchase, 1, 'Please fill Units Per Pack'],
  [
    { purchase_transaction_quantity: '', purchase_transaction_free_quantity: 0 },
    purchase,
    1,
    'Number of Qty/Free cannot be less than 0',
  ],
  [
    { purchase_transaction_free_quantity: 0, purchase_transaction_scheme_quantity: -2 },
    purchase,
    1,
    'Qty + Free should be a Whole Number',
  ],
  [{ purchase_transaction_quantity: '16.4', purchase_transaction_free_quantity: '0.6' }, purchase, 1, null],
  [
    { purchase_transaction_scheme_quantity: '-2', purchase_transaction_scheme_free_quantity: 1 },
    purchase,
    1,
    'Please fill valid Qty Scheme/Free',
  ],
  [{ number_of_packs: '1', loose_units: '-2' }, stock, 1, 'Number of Packs/Loose cannot be less than 0'],
  [{ number_of_packs: -2 }, purchase, 1, null],
])('%j from %s for business type %d', (changes, screen, business_type_id, message) => {
  const { business } = initialBusinessState;
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...business, business_type_id } }));
  expect(validateAddBatch({ ...good, ...changes }, screen)).toEqual(message ? { is_valid: false, message } : { is_valid: true });
});
