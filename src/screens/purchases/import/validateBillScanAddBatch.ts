/*
 * Decides whether an imported product is complete enough to be accepted, and words the first thing
 * that it lacks. The function gathers the product, the business from the store and two switches
 * into one record, which an ordered list of checks then examines.
 */
import type { SaleSettings } from '@/api/business';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { checkValidField, getDateStampFromYYYYMMDD } from '@/core/values';
import { PurchaseScreens } from '@/navigation/routes';
import { billedPacks, schemePacks } from '@/screens/catalogue';
import { store } from '@/store';
import { BusinessType, isRetailer } from '@/store/business';

import { expiryOf, type CheckedLine } from './importRow';

type Checked = { product: CheckedLine; business: { business_type_id: number }; isPurchase: boolean; showSaleRate: boolean };

/** What was typed counts as filled in, "0" too; the number 0 does not. */
const isFilled = Boolean;

/**
 * The order decides which message is seen: without batch number and MRP, only the number is asked
 * for. 0 % 1 is 0, so the whole-number check would let a line without packs pass; the check before
 * it stops that. Halves may add up: 2.5 billed and 0.5 free make 3 packs.
 */
const checks: Checks<Checked> = [
  [({ product }) => isFilled(product.batch_no), 'Please add Batch Number'],
  [({ product }) => isFilled(getDateStampFromYYYYMMDD(expiryOf(product))), 'Please fill Batch Expiry Date'],
  [({ product }) => isFilled(product.batch_mrp), 'Please add Batch MRP'],
  [
    ({ product, business }) =>
      business.business_type_id !== BusinessType.distributor || checkValidField(product.batch_price_to_retailer),
    'Please add Price to Retailer',
  ],
  [
    ({ product, business, showSaleRate }) => !showSaleRate || !isRetailer(business) || isFilled(product.batch_sale_rate),
    'Please add Batch Sale Rate',
  ],
  [({ product }) => checkValidField(product.hsn_code), 'Please add a Valid Batch HSN Code'],
  [({ product }) => isFilled(product.batch_primary_pack), 'Please fill Units Per Pack'],
  [({ product, isPurchase }) => !isPurchase || billedPacks(product) > 0, 'Number of Qty/Free cannot be less than 0'],
  [({ product, isPurchase }) => !isPurchase || billedPacks(product) % 1 === 0, 'Qty + Free should be a Whole Number'],
  [
    ({ product, isPurchase }) => !isPurchase || (schemePacks(product) >= 0 && schemePacks(product) % 1 === 0),
    'Please fill valid Qty Scheme/Free',
  ],
];

/** Whether an imported product may be accepted, else the first thing that it lacks. */
export function validateBillScanAddBatch(
  product: CheckedLine,
  { fromScreen }: { fromScreen?: string } = {},
  saleSettings: SaleSettings = {},
): { is_valid: boolean; message?: string } {
  // Read at the time of the call, so a change of business counts from the next check on.
  const { business } = store.getState().business;
  const isPurchase = fromScreen === PurchaseScreens.ScrAddPurchase;
  // Settings that are missing or do not say so ask for no sale rate.
  const showSaleRate = saleSettings.show_sale_rate === true;
  const message = firstFailure({ product, business, isPurchase, showSaleRate }, checks);
  return message === undefined ? { is_valid: true } : { is_valid: false, message };
}
