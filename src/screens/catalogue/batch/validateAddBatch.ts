import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { checkValidField, getDateStampFromYYYYMMDD, readAmount, roundOffDecimals, toNumber, type Amount } from '@/core/values';
import { PurchaseScreens } from '@/navigation/routes';
import { store } from '@/store';
import { BusinessType, isRetailer } from '@/store/business';

import { purchaseRateOf, type BatchForm } from './batchForm';

type Checked = { batch: BatchForm; isPurchase: boolean; business: { business_type_id: number } };

/** What was typed counts as filled in, "0" too; the number 0 does not. */
const isFilled = Boolean;

// Sums such as 2.3 + 0.7 may miss a whole number by a trace.
const sum = (one: Amount, other: Amount) => roundOffDecimals(readAmount(one) + readAmount(other), 6);
export const billedPacks = (batch: BatchForm) =>
  sum(batch.purchase_transaction_quantity, batch.purchase_transaction_free_quantity);
export const schemePacks = (batch: BatchForm) =>
  sum(batch.purchase_transaction_scheme_quantity, batch.purchase_transaction_scheme_free_quantity);

const checks: Checks<Checked> = [
  [({ batch }) => isFilled(batch.batch_no), 'Please add Batch Number'],
  [({ batch }) => isFilled(batch.batch_expiry_date), 'Please add Expiry'],
  [({ batch }) => isFilled(getDateStampFromYYYYMMDD(batch.batch_expiry_date)), 'Please provide a valid Month and Year'],
  [({ batch }) => isFilled(batch.batch_mrp), 'Please add Batch MRP'],
  [
    ({ batch, business }) =>
      business.business_type_id !== BusinessType.distributor || checkValidField(batch.batch_price_to_retailer),
    'Please add Price to Retailer',
  ],
  [(checked) => checkValidField(purchaseRateOf(checked.batch, checked)), 'Please add Purchase Rate'],
  [(checked) => !isRetailer(checked.business) || isFilled(checked.batch.batch_sale_rate), 'Please add Batch Sale Rate'],
  [({ batch }) => checkValidField(batch.hsn_code_id), 'Please add a Valid Batch HSN Code'],
  [({ batch }) => isFilled(batch.batch_primary_pack), 'Please fill Units Per Pack'],
  [({ batch, isPurchase }) => !isPurchase || billedPacks(batch) > 0, 'Number of Qty/Free cannot be less than 0'],
  [({ batch, isPurchase }) => !isPurchase || billedPacks(batch) % 1 === 0, 'Qty + Free should be a Whole Number'],
  [({ batch, isPurchase }) => !isPurchase || schemePacks(batch) >= 0, 'Please fill valid Qty Scheme/Free'],
  [
    ({ batch, isPurchase }) =>
      isPurchase || toNumber(batch.number_of_packs, false, true) + toNumber(batch.loose_units, false, true) >= 0,
    'Number of Packs/Loose cannot be less than 0',
  ],
];

/** Whether a batch may be saved, else the first thing that it lacks. A purchase line is checked as such. */
export function validateAddBatch(batch: BatchForm, screenName?: string): { is_valid: boolean; message?: string } {
  const { business } = store.getState().business;
  const message = firstFailure({ batch, isPurchase: screenName === PurchaseScreens.ScrAddPurchase, business }, checks);
  return message === undefined ? { is_valid: true } : { is_valid: false, message };
}
