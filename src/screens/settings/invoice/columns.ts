import type { InvoiceFlag, InvoiceSetting } from '@/api/settings';
import { ovStrings } from '@/core/strings';
import { BusinessType } from '@/store/business';

const texts = ovStrings.more.invoiceInfo;

/** How a column is given: its options in order, and what follows its name while one of them holds. */
type Way = { options: string[]; suffixes: [whileSet: string, otherwise: string] };

export type Column = {
  label: string;
  /** The member that puts it on the invoice. */
  valueBindKey: InvoiceFlag;
  /** The member that its drawer sets. Without it the column has no drawer. */
  percentKey?: InvoiceFlag;
  way?: Way;
  only?: number;
  isFixed?: boolean;
  /** On the invoice while the member is not set. */
  reverseLogic?: boolean;
  /** On the invoice while either member is set: in amount, in percent, or both. */
  isTwofold?: boolean;
};

const [retailer, distributor] = [BusinessType.retailer, BusinessType.distributor];
const inPacks: Way = { options: ['Packs', 'Units'], suffixes: [' in Packs', ' in Units'] };
const inPercent: Way = { options: [texts.percentage, texts.amount], suffixes: [' in Percent', ' in Amount'] };
const IN_BOTH = 'In Amt & %';

/** All that can stand on an invoice, in the order of both lists. Two columns have the same name: know them by their row. */
export const InvoiceColumnOptions: Column[] = [
  { label: texts.company, valueBindKey: 'invoice_show_company_name' },
  { label: texts.drug_schedule, valueBindKey: 'invoice_ret_show_drug_schedule', only: retailer },
  { label: texts.stock_location, valueBindKey: 'invoice_show_stock_location' },
  { label: texts.hsn_code, valueBindKey: 'invoice_show_hsn_code' },
  {
    label: texts.sale_qty,
    valueBindKey: 'invoice_ret_is_qty_in_packs',
    percentKey: 'invoice_ret_is_qty_in_packs',
    way: inPacks,
    isFixed: true,
  },
  {
    label: texts.mrp_in_packs,
    valueBindKey: 'invoice_ret_is_mrp_in_packs',
    percentKey: 'invoice_ret_is_mrp_in_packs',
    way: inPacks,
    isFixed: true,
    only: retailer,
  },
  { label: texts.sale_qty_free, valueBindKey: 'invoice_dist_show_free_quantity', only: distributor },
  { label: texts.sale_rate, valueBindKey: 'invoice_ret_show_sale_rate', only: retailer },
  {
    label: texts.item_discount,
    valueBindKey: 'invoice_ret_show_item_discount',
    percentKey: 'invoice_ret_is_item_discount_in_percent',
    way: inPercent,
    only: retailer,
  },
  {
    label: 'Amount wrt',
    valueBindKey: 'invoice_ret_show_amt_wrt_sale_rate',
    percentKey: 'invoice_ret_show_amt_wrt_sale_rate',
    way: { options: ['Sale Rate', 'MRP'], suffixes: [' Sale Rate', ' MRP'] },
    isFixed: true,
    only: retailer,
  },
  { label: texts.item_discount_amount, valueBindKey: 'invoice_dist_show_item_discount_value', only: distributor },
  { label: texts.item_discount_percent, valueBindKey: 'invoice_dist_show_item_discount_percent', only: distributor },
  { label: texts.scheme_qty_free, valueBindKey: 'invoice_dist_show_scheme', only: distributor },
  { label: texts.scheme_percentage, valueBindKey: 'invoice_dist_show_scheme_percent', only: distributor },
  { label: texts.gst_amount, valueBindKey: 'invoice_dist_show_gst_amount', only: distributor },
  { label: texts.net_rate, valueBindKey: 'invoice_dist_show_net_rate', only: distributor },
  {
    label: 'Amount wrt',
    valueBindKey: 'invoice_dist_show_amt_wrt_net_rate',
    percentKey: 'invoice_dist_show_amt_wrt_net_rate',
    way: { options: ['Net Rate', 'PTR'], suffixes: [' Net Rate', ' PTR'] },
    isFixed: true,
    only: distributor,
  },
  { label: texts.pending_balance, valueBindKey: 'invoice_show_customer_pending_balance' },
  {
    label: texts.customer_savings,
    valueBindKey: 'invoice_ret_show_customer_savings',
    percentKey: 'invoice_ret_show_customer_savings_in_percent',
    way: { ...inPercent, options: [...inPercent.options, IN_BOTH] },
    isTwofold: true,
    only: retailer,
  },
  { label: texts.cin, valueBindKey: 'invoice_dist_show_cin', only: distributor },
  { label: texts.bank_details_row, valueBindKey: 'invoice_show_bank_det' },
  { label: texts.generated_by, valueBindKey: 'invoice_show_business_user' },
  { label: texts.show_orvanta_branding, valueBindKey: 'invoice_show_branding' },
  { label: texts.show_gst_total, valueBindKey: 'invoice_ret_show_gst_total', only: retailer },
  { label: texts.online_store_link, valueBindKey: 'invoice_remove_online_store_link', reverseLogic: true },
  { label: texts.show_proprietor_invoice, valueBindKey: 'invoice_show_proprietor' },
  { label: texts.show_hfr_id, valueBindKey: 'invoice_show_hfr_id' },
  { label: texts.show_customer_name, valueBindKey: 'invoice_show_customer_name', only: retailer },
];

const isSet = (setting: InvoiceSetting, member?: InvoiceFlag) => member !== undefined && setting[member] === true;

const isOnInvoice = (column: Column, setting: InvoiceSetting) => {
  const { valueBindKey, percentKey } = column;
  if (column.isFixed) return true;
  if (column.isTwofold) return isSet(setting, valueBindKey) || isSet(setting, percentKey);
  return isSet(setting, valueBindKey) !== Boolean(column.reverseLogic);
};

/** The columns of a kind of business: those on its invoice, and those that can be added. */
export function sortColumns(setting: InvoiceSetting, business_type_id: number) {
  const own = InvoiceColumnOptions.filter(({ only }) =>
    only === undefined ? Object.values<number>(BusinessType).includes(business_type_id) : only === business_type_id,
  );
  return {
    current: own.filter((column) => isOnInvoice(column, setting)),
    addable: own.filter((column) => !isOnInvoice(column, setting)),
  };
}

const isInBoth = ({ isTwofold, valueBindKey, percentKey }: Column, setting: InvoiceSetting) =>
  Boolean(isTwofold) && isSet(setting, valueBindKey) && isSet(setting, percentKey);

export function columnName(column: Column, setting: InvoiceSetting) {
  const { label, way, percentKey } = column;
  if (!way) return label;
  if (isInBoth(column, setting)) return `${label} ${IN_BOTH}`;
  return label + way.suffixes[isSet(setting, percentKey) ? 0 : 1];
}

/** What adding or removing a column changes. */
export const putOnInvoice = ({ valueBindKey, percentKey, isTwofold, reverseLogic }: Column, isOn: boolean): InvoiceSetting => ({
  [valueBindKey]: isOn !== Boolean(reverseLogic),
  ...(isTwofold && { [percentKey!]: isOn }),
});

export const chosenWay = (column: Column, setting: InvoiceSetting) =>
  isInBoth(column, setting) ? 2 : isSet(setting, column.percentKey) ? 0 : 1;

/** What the drawer's choice changes: the first option sets the member, the second clears it. */
export function chooseWay({ valueBindKey, percentKey, isTwofold }: Column, way: number): InvoiceSetting {
  if (isTwofold) return { [valueBindKey]: way > 0, [percentKey!]: way !== 1 };
  return {
    [percentKey!]: way === 0,
    // Quantity and price are both given in packs, or both in units.
    ...(valueBindKey === 'invoice_ret_is_qty_in_packs' && { invoice_ret_is_mrp_in_packs: way === 0 }),
  };
}
