import type { SaleSettings } from '@/api/business';
import type { Batch } from '@/api/stock';
import type { RouteName } from '@/navigation/stackRoutes';
import type { PurchaseLine } from '@/store/addPurchase';
import { readAmount, readDecimal, type Amount } from '@/core/values/money';
import { StockScreens } from '@/navigation/routes';
import { isRetailer } from '@/store/business';
import { Mode } from '@/store/modes';

/** What the drawer edits: a batch, which in a purchase is a line of the bill as well. */
export type BatchForm = Batch &
  PurchaseLine & {
    /** What the product was last sold for. */
    db_sale_rate?: Amount;
  };

export const GstChoice = { excluding: 'Excluding gst', including: 'Including gst' } as const;
export type GstChoice = (typeof GstChoice)[keyof typeof GstChoice];

export const DiscountKind = { percent: 'In Percent', amount: 'In Amount' } as const;
export type DiscountKind = (typeof DiscountKind)[keyof typeof DiscountKind];

/** Everything besides the form on which its figures depend. */
export type BatchContext = {
  business: { business_type_id: number };
  /** The form is a line of the purchase bill being entered. */
  isPurchase: boolean;
  /** The bill carries GST. */
  purchase_with_gst: boolean;
  /** How the purchase rate is typed. */
  gstChoice: GstChoice;
  discountKind: DiscountKind;
  /** Absent until they have arrived. */
  saleSettings?: SaleSettings;
  /** In the stock of a pharmacy whoever may give no discounts sets no sale rate either. */
  isLocked?: boolean;
};

/** What opened the form, by the route to which some of its saves return. The drawers of a sale's line have none. */
export type BatchFlow = RouteName | 'ScrSelectBatch' | 'ScrChangeBatch';

/** From the product sheet and the product search the form does not ask where the product lies. */
export const hasLocationField = (baseScreen: BatchFlow | undefined) => baseScreen !== StockScreens.ScrViewStocks;

const TERMS = [
  'batch_expiry_date',
  'batch_expiry_month',
  'batch_expiry_year',
  'batch_primary_pack',
  'batch_mrp',
  'batch_gst_rate',
  'hsn_code',
  'hsn_code_id',
  'batch_sale_rate',
  'batch_price_to_retailer',
  'batch_suggested_retail_price',
  'as_read',
] as const;

/** What an open purchase says of a batch that it has already, as where free packs get a line of their own. */
export function termsInBill(
  lines: PurchaseLine[],
  { medicine_id }: BatchForm,
  batch_no: string | undefined,
): BatchForm | undefined {
  const isSame = (line: PurchaseLine) =>
    line.medicine_id === medicine_id && line.batch_no?.toUpperCase() === batch_no?.toUpperCase();
  const known: BatchForm | undefined = lines.findLast(isSame);
  return known && Object.fromEntries(TERMS.map((name) => [name, known[name]]));
}

/** A purchase and the other flows each have a purchase rate of their own; typing one writes both. */
export const purchaseRateOf = (form: BatchForm, { isPurchase }: Pick<BatchContext, 'isPurchase'>) =>
  isPurchase ? form.purchase_transaction_rate : form.batch_net_purchase_rate;

/** The first amount that is more than nothing. Where there is none, a 0 stays a 0. */
const either = (value: Amount, substitute: Amount) => (readDecimal(value) ? value : (substitute ?? value)) ?? undefined;

export const isQuantityTyped = (form: BatchForm, given: BatchForm) =>
  (['number_of_packs', 'loose_units'] as const).some((name) => readAmount(form[name]) !== readAmount(given[name]));

type Opening = Pick<BatchContext, 'business' | 'isPurchase'> & { primaryMode: Mode; secondaryMode: Mode };

/** The form as it opens: what is usually right is filled in. */
export function openingBatch(given: BatchForm, opening: Opening): BatchForm {
  const { isPurchase, primaryMode, secondaryMode } = opening;
  const form = { ...given, batch_primary_pack: either(given.batch_primary_pack, given.medicine_primary_pack) };
  if (primaryMode === Mode.edit) return form;
  if (secondaryMode === Mode.edit) return given;

  form.batch_mrp = either(given.batch_mrp, given.mrp);
  form.batch_gst_rate = either(given.batch_gst_rate, given.hsn_gst_rate);
  // The record can be the whole stock item: its quantity is not the new batch's.
  form.number_of_packs = undefined;
  form.loose_units = undefined;
  if (isRetailer(opening.business)) {
    form.batch_net_purchase_rate = either(given.batch_net_purchase_rate, given.price_to_retailer);
    // What the product was last sold for can be more than this batch may cost.
    const isAboveMrp = readAmount(given.batch_sale_rate) > readDecimal(form.batch_mrp);
    form.batch_sale_rate = isAboveMrp ? form.batch_mrp : either(given.batch_sale_rate, form.batch_mrp);
    if (isPurchase) form.purchase_transaction_rate = form.batch_net_purchase_rate;
  } else {
    form.batch_net_purchase_rate = either(given.batch_net_purchase_rate, given.price_to_stockist);
    form.batch_price_to_retailer = either(given.batch_price_to_retailer, given.price_to_retailer);
  }
  return form;
}
