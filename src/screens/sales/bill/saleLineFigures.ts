/*
 * Turns a sale line into the texts of its card: four figures and the profit. Which figures appear,
 * and whether prices include GST, depends on the CardContext of the bill, while SalesAnalytics
 * does the sums. A note that does not apply is false instead of a text. Nothing is stored or
 * changed here, so the same line and context give the same card as long as the sums do.
 */
import type { LineFigure, LineResult } from '@/components/bill/BillLineCard';
import type { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { themeFontFamily } from '@/core/theme';
import { INR, readAmount, roundOffDecimals, type Amount } from '@/core/values';
import type { SaleLine } from '@/store/addSale';
import { BusinessType } from '@/store/business';

/** What the card of a line needs to know of its bill. Only these redraw the other lines. */
type CardContext = {
  businessType: number;
  withGst: boolean;
  /**
   * When this is false although withGst is true, a distributor's prices are shown with their GST
   * included.
   */
  namesGst: boolean;
  /** The free packs follow from the billed ones. */
  hasQuantityScheme: boolean;
};

/** Below 0 the rate lies above the MRP. */
function percentOff(given: Amount) {
  const discount = roundOffDecimals(readAmount(given));
  // A discount of 10 gives "-10% off", -59.11 gives "+59.11%", and 0 gives false, so there is no
  // note.
  return discount !== 0 && (discount > 0 ? `-${discount}% off` : `+${-discount}%`);
}

/**
 * With 10 and 1 this is "10 + 1". Without free packs there is no scheme to tell of, whatever the
 * billed quantity.
 */
const schemeText = (quantity: Amount, free: Amount) => (readAmount(free) ? `${readAmount(quantity)} + ${readAmount(free)}` : '-');

/**
 * A line has two pairs of scheme quantities. The sale_scheme pair is shown when the scheme has a
 * percentage, or when it has a quantity and free packs do not follow from the billed ones.
 * Otherwise the temp_transaction_scheme pair is shown.
 */
function schemeFigure(line: SaleLine, hasQuantityScheme: boolean): LineFigure {
  const label = 'Scheme';
  const percent = readAmount(line.sale_scheme_percent);
  // With none of these the figure keeps its label and its place, but has no value.
  if (!readAmount(line.sale_scheme_quantity) && !percent && !readAmount(line.temp_transaction_scheme_free_quantity)) {
    return { label };
  }
  return percent === 0 && (hasQuantityScheme || !readAmount(line.sale_scheme_quantity))
    ? { label, value: schemeText(line.temp_transaction_scheme_quantity, line.temp_transaction_scheme_free_quantity) }
    : {
        label,
        value: schemeText(line.sale_scheme_quantity, line.sale_scheme_free_quantity),
        note: percent !== 0 && `-${percent}%`,
      };
}

/** The four figures of a line under its batch. */
export function saleLineFigures(line: SaleLine, amounts: SalesAnalytics, context: CardContext): LineFigure[] {
  const gstRate = readAmount(line.batch_gst_rate);
  // Where a distributor's bill names no GST its prices cover it, as on paper. A retailer's always do.
  const isCovered = context.businessType === BusinessType.distributor && context.withGst && !context.namesGst;
  // At 12% a rate of 50 is shown as 56. Rate and amount both go through here, so they stay in step
  // with each other.
  const shown = (price: Amount) => INR(isCovered ? readAmount(price) * (1 + gstRate / 100) : price);
  const rate = { label: 'Rate', value: shown(line.sale_transaction_rate), note: percentOff(line.sale_transaction_item_discount) };
  const amount = {
    label: 'Amount',
    value: shown(amounts.addSaleProductAmount(line)),
    valueStyle: { fontFamily: themeFontFamily.semi_bold },
  };

  if (context.businessType === BusinessType.distributor) {
    const free = readAmount(line.sale_transaction_free_quantity);
    return [
      {
        label: 'Sale Qty',
        value: `${readAmount(line.sale_transaction_quantity) || '-'} packs`,
        note: free !== 0 && `${free} free`,
      },
      rate,
      schemeFigure(line, context.hasQuantityScheme),
      { ...amount, note: context.withGst && !isCovered && gstRate !== 0 && `${gstRate}% gst` },
    ];
  }
  // Loose units are a note beside the packs, so half a pack of 10 reads "0 packs" with "5 units".
  // The blank label below holds the third place when GST is not named, which keeps the amount
  // fourth.
  const units = readAmount(line.qty_units);
  return [
    { label: 'Sale Qty', value: `${readAmount(line.qty_packs)} packs`, note: units !== 0 && `${units} units` },
    rate,
    context.namesGst
      ? { label: 'GST', value: INR(amounts.productGSTAmount(line, 0, true)), note: gstRate > 0 && `+${gstRate}%` }
      : { label: '' },
    amount,
  ];
}

/**
 * Asks for the same margin twice, as a percentage and in rupees. A margin of 0 shows as a dash,
 * and a percentage below 0 marks a loss.
 */
export function saleLineProfit(line: SaleLine, amounts: SalesAnalytics, context: CardContext): LineResult {
  const business = { business_type_id: context.businessType };
  const margin = (asAmount: boolean) =>
    amounts.productProfitMargin(line, business, context.withGst, 0, { type: 'Percent' }, asAmount);
  const [percent, rupees] = [margin(false), margin(true)];
  return {
    label: 'Item Profit',
    value: percent ? `${percent}%` : '-',
    amount: rupees ? `(${INR(rupees)})` : '-',
    isLoss: percent < 0,
  };
}
