import { ovStrings } from '@/core/strings';
import { percentOf, readAmount, readDecimal, roundOffDecimals, type Amount } from '@/core/values/money';
import { store, type RootState } from '@/store';
import type { SaleLine } from '@/store/addSale';
import { BusinessType } from '@/store/business';

/** What the arithmetic reads of a line. A typed value is still text; a missing one counts as 0. */
export type SaleAmountsLine = Partial<SaleLine>;

type Lines = readonly SaleAmountsLine[];

/** The profile arrives a moment after the business was chosen. */
export const salesBusinessType = ({ businessProfile, business }: RootState): number =>
  Number(businessProfile.business_profile.business_type_id) || business.business.business_type_id;

/** As its paper does, the open sale names GST only where the shop may charge any. Elsewhere its prices cover it. */
export const namesGst = ({ addSale: { sale_detail }, businessProfile: { business_profile } }: RootState) =>
  Boolean(sale_detail.sale_with_gst) &&
  (sale_detail.gst_status ? sale_detail.gst_status === 'regular' : (business_profile.business_gst_registered ?? true));

export const coversGst = (state: RootState) => Boolean(state.addSale.sale_detail.sale_with_gst) && !namesGst(state);

const without = (percent: Amount) => 1 - readAmount(percent) / 100;
const withGstOf = (line: SaleAmountsLine) => 1 + readAmount(line.batch_gst_rate) / 100;

/** A division by nothing is 0: no NaN and no Infinity may reach a screen or a bill. */
const finite = (value: number) => (Number.isFinite(value) ? value : 0);
const rounded = (value: number) => roundOffDecimals(finite(value));

const packSize = (line: SaleAmountsLine) => readAmount(line.batch_primary_pack) || 1;
const unitsSold = (line: SaleAmountsLine) => readAmount(line.qty_packs) * packSize(line) + readAmount(line.qty_units);
const packsSold = (line: SaleAmountsLine) =>
  readAmount(line.sale_transaction_quantity) + readAmount(line.sale_transaction_free_quantity);

/** What sums of a bill are made of. Exact where only the bill's total is rounded: price and taxable value, both without GST. */
type LineSums = { price: number; base: number; taxable: number; gst: number };

/**
 * By kind of business. A line of the store is frozen, so its figures hold for as long as it exists: a key stroke in a
 * bill of 300 lines works out one of them anew.
 */
const knownSums: Record<'retail' | 'trade', WeakMap<SaleAmountsLine, LineSums>> = {
  retail: new WeakMap(),
  trade: new WeakMap(),
};

const sum = (lines: Lines, amountOf: (line: SaleAmountsLine) => number) =>
  lines.reduce((total, line) => total + amountOf(line), 0);

const counted = (count: number, one: string, many: string) =>
  count > 0 ? [`${roundOffDecimals(count, 6)} ${count > 1 ? many : one}`] : [];

/**
 * The amounts of a sale bill. A retailer's rate includes GST and the line's discount; a distributor's excludes both.
 * A bill discount changes no total, only the profit, until it has been spread over the lines.
 *
 * A component hands in `useAppSelector(salesBusinessType)`: the compiler would keep the type of the first drawing. For discounts it
 * takes the `amounts` of `useLineContext`, which know whether prices cover the GST.
 */
export class SalesAnalytics {
  readonly #isDistributor: boolean;
  readonly #coversGst: boolean;

  constructor(businessType = salesBusinessType(store.getState()), isGstCovered = coversGst(store.getState())) {
    this.#isDistributor = businessType === BusinessType.distributor;
    this.#coversGst = isGstCovered;
  }

  /** A retailer's in units, a distributor's in packs. */
  productQuantity(line: SaleAmountsLine) {
    return this.#isDistributor ? packsSold(line) : unitsSold(line);
  }

  /** Before discounts and without GST. */
  productPrice(line: SaleAmountsLine) {
    return rounded(this.#sumsOf(line).price);
  }

  /**
   * What a discount is a percentage of, as the customer sees it: a retailer gives it on the MRP, a distributor on what the scheme leaves
   * of the price.
   */
  productPriceWrtOverallDiscount(line: SaleAmountsLine) {
    const price = this.#sumsOf(line).base * without(line.sale_scheme_percent);
    return this.#isDistributor && this.#coversGst ? price * withGstOf(line) : price;
  }

  /** Not rounded: only the bill's total is. */
  productTaxable(line: SaleAmountsLine) {
    return this.#sumsOf(line).taxable;
  }

  productDiscountAmount(line: SaleAmountsLine) {
    return rounded(this.productPrice(line) - this.productTaxable(line));
  }

  productGSTAmount(line: SaleAmountsLine, _billDiscount: Amount, withGst: boolean | undefined) {
    return withGst ? this.#sumsOf(line).gst : 0;
  }

  productGetSaleRateFromDiscount(line: Pick<SaleAmountsLine, 'batch_mrp' | 'sale_transaction_item_discount'>) {
    return rounded(readAmount(line.batch_mrp) * without(line.sale_transaction_item_discount));
  }

  productGetDiscountFromSaleRate(line: Pick<SaleAmountsLine, 'batch_mrp' | 'sale_transaction_rate'>) {
    const mrp = readAmount(line.batch_mrp);
    return rounded((100 * (mrp - readAmount(line.sale_transaction_rate))) / mrp);
  }

  /** The discount of a line in percent. */
  productDiscountPercentage(line: SaleAmountsLine, rupees: Amount) {
    return percentOf(rupees, this.productPriceWrtOverallDiscount(line));
  }

  /** Against the batch's net rate; in percent, or in rupees `asAmount`. */
  productProfitMargin(
    line: SaleAmountsLine,
    business: { business_type_id: number },
    withGst: boolean | undefined,
    _billDiscount: Amount,
    discountType: { type?: string },
    asAmount = false,
  ) {
    const netRate = readAmount(line.batch_net_rate);
    const margin = (price: number, rupees: () => number) =>
      price && netRate ? rounded(asAmount ? rupees() : (1 - netRate / price) * 100) : 0;

    if (business.business_type_id !== BusinessType.distributor) {
      const rate = readAmount(line.sale_transaction_rate);
      return margin(rate, () => ((rate - netRate) / packSize(line)) * unitsSold(line));
    }
    const discount =
      discountType.type === 'Percent'
        ? line.sale_transaction_item_discount
        : this.productDiscountPercentage(line, line.sale_transaction_item_discount);
    const price = this.#pricePerPackSold(line, discount) * (withGst ? withGstOf(line) : 1);
    return margin(price, () => (price - netRate) * packsSold(line));
  }

  /** What "buy S, get F free" is worth: the share of free packs in all packs handed over. */
  getSaleSchemePercentage(quantity: Amount, freeQuantity: Amount, _line?: SaleAmountsLine) {
    const [billed, free] = [readAmount(quantity), readAmount(freeQuantity)];
    return billed && free ? rounded(100 * (1 - billed / (billed + free))) : 0;
  }

  /** The amount that the line itself shows. */
  addSaleProductAmount(line: SaleAmountsLine) {
    return this.#isDistributor ? this.productPrice(line) : rounded(this.#unitRate(line) * unitsSold(line));
  }

  /**
   * Nothing but the discount stands between this and the taxable sum, or the invoice amount where prices cover the GST: so lines are not
   * rounded before they are added up.
   */
  calculateSubtotal(lines: Lines) {
    return this.#coversGst
      ? rounded(this.calculateInvoiceSum(lines, 0, true) + this.calculateDiscountSum(lines))
      : rounded(sum(lines, (line) => this.#sumsOf(line).price));
  }

  calculateDiscountSum(lines: Lines, _billDiscount?: Amount): number {
    const given = (line: SaleAmountsLine) => this.#sumsOf(line).price - this.productTaxable(line);
    return this.#coversGst
      ? rounded(sum(lines, (line) => given(line) * withGstOf(line)))
      : rounded(this.calculateSubtotal(lines) - this.calculateTaxableSum(lines));
  }

  calculateSumOverallDiscount(lines: Lines) {
    return rounded(sum(lines, (line) => this.productPriceWrtOverallDiscount(line)));
  }

  /** The bill discount in rupees. */
  calculateBillDiscountAmount(lines: Lines, billDiscount: Amount) {
    return rounded((readAmount(billDiscount) * this.calculateSumOverallDiscount(lines)) / 100);
  }

  /** The bill discount in percent. */
  calculateBillDiscountPercentage(lines: Lines = [], rupees: Amount) {
    return percentOf(rupees, this.calculateSumOverallDiscount(lines));
  }

  calculateTaxableSum(lines: Lines) {
    return rounded(sum(lines, (line) => this.productTaxable(line)));
  }

  calculateGSTSum(lines: Lines, billDiscount: Amount, withGst: boolean | undefined) {
    return rounded(sum(lines, (line) => this.productGSTAmount(line, billDiscount, withGst)));
  }

  /** May differ by a paisa from taxable sum plus GST sum, as each of them is rounded by itself. */
  calculateInvoiceSum(lines: Lines, billDiscount: Amount, withGst: boolean | undefined) {
    return rounded(sum(lines, (line) => this.productGSTAmount(line, billDiscount, withGst) + this.productTaxable(line)));
  }

  calculatePayable(
    lines: Lines,
    billDiscount: Amount,
    returnAdjustment: Amount,
    customCharge: Amount,
    withGst: boolean | undefined,
  ) {
    const invoice = this.calculateInvoiceSum(lines, billDiscount, withGst);
    return invoice - readAmount(returnAdjustment) + readAmount(customCharge);
  }

  calculatePayableRounded(...bill: Parameters<SalesAnalytics['calculatePayable']>) {
    return roundOffDecimals(this.calculatePayable(...bill), 0);
  }

  calculatePayableRoundOff(...bill: Parameters<SalesAnalytics['calculatePayable']>) {
    const payable = this.calculatePayable(...bill);
    return rounded(roundOffDecimals(payable, 0) - payable);
  }

  /** One line without a purchase rate makes it 0: no profit is better than a wrong one. */
  calculateProfit(lines: Lines, billDiscount: Amount, _isChallan?: boolean, withGst?: boolean) {
    return rounded(
      sum(lines, (line) => {
        const cost = readDecimal(line.batch_net_purchase_rate) * (line.purchase_with_gst ? withGstOf(line) : 1);
        const kept = line.is_challan ? 1 : without(billDiscount);
        if (!this.#isDistributor) {
          return unitsSold(line) * (this.#unitRate(line) * kept - cost / readDecimal(line.batch_primary_pack));
        }
        const price = this.#pricePerPackSold(line, line.sale_transaction_item_discount) * kept;
        return packsSold(line) * (price * (withGst ? withGstOf(line) : 1) - cost);
      }),
    );
  }

  /** "3 packs 1 unit". Free packs do not count. */
  addSaleQuantityString(lines: Lines = []) {
    const packs = sum(lines, (line) => readAmount(this.#isDistributor ? line.sale_transaction_quantity : line.qty_packs));
    const units = this.#isDistributor ? 0 : sum(lines, (line) => readAmount(line.qty_units));
    const texts = ovStrings.bills;
    return [...counted(packs, texts.pack, texts.packs), ...counted(units, texts.unit, texts.units)].join(' ');
  }

  #sumsOf(line: SaleAmountsLine): LineSums {
    const known = knownSums[this.#isDistributor ? 'trade' : 'retail'];
    const found = known.get(line);
    if (found) return found;

    const full = this.#fullPrice(line);
    const base = rounded(full);
    const gstRate = readAmount(line.batch_gst_rate);
    // In one order, so that both are the same where nothing is given off.
    const withoutGst = (unitPrice: number) => finite((unitsSold(line) * unitPrice * 100) / (100 + gstRate));
    const price = this.#isDistributor ? full : withoutGst(readAmount(line.batch_mrp) / packSize(line));
    const taxable = this.#isDistributor
      ? full * without(line.sale_scheme_percent) * without(line.sale_transaction_item_discount)
      : withoutGst(this.#unitRate(line));
    const sums = { price, base, taxable, gst: rounded((taxable * gstRate) / 100) };
    if (Object.isFrozen(line)) known.set(line, sums);
    return sums;
  }

  /** A retailer's at MRP, a distributor's charged packs at their rate. */
  #fullPrice(line: SaleAmountsLine) {
    return this.#isDistributor
      ? readAmount(line.sale_transaction_rate) * readAmount(line.sale_transaction_quantity)
      : (readAmount(line.batch_mrp) / packSize(line)) * unitsSold(line);
  }

  #unitRate(line: SaleAmountsLine) {
    return readAmount(line.sale_transaction_rate) / packSize(line);
  }

  /** A distributor's price of each pack handed over, the free ones included. */
  #pricePerPackSold(line: SaleAmountsLine, discount: Amount) {
    const scheme = this.getSaleSchemePercentage(line.sale_scheme_quantity, line.sale_scheme_free_quantity);
    return finite((this.#fullPrice(line) / packsSold(line)) * without(scheme) * without(discount));
  }
}
