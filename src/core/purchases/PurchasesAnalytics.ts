import { percentOf, readAmount, readDecimal, roundOffDecimals, type Amount } from '@/core/values/money';
import type { PurchaseLine } from '@/store/addPurchase';
import { BusinessType } from '@/store/business';

const without = (percent: Amount) => 1 - readAmount(percent) / 100;

/** A percentage of nothing is 0: no NaN and no Infinity may reach a screen or a bill. */
const rounded = (value: number) => (Number.isFinite(value) ? roundOffDecimals(value) : 0);

const sum = (lines: readonly PurchaseLine[], amountOf: (line: PurchaseLine) => number) =>
  lines.reduce((total, line) => total + amountOf(line), 0);

/**
 * The amounts of a purchase bill. Lines are not rounded: each total is the exact sum, rounded once at its end.
 * `billDiscount` is always in percent.
 */
export class PurchasesAnalytics {
  productPrice(line: PurchaseLine) {
    return readAmount(line.purchase_transaction_rate) * readAmount(line.purchase_transaction_quantity);
  }

  /** What "buy S, get F free" is worth in percent of the billed value. */
  productScheme(line: PurchaseLine) {
    const free = readAmount(line.purchase_transaction_scheme_free_quantity);
    return rounded((100 * free) / (free + readAmount(line.purchase_transaction_scheme_quantity)));
  }

  /** After item, scheme and bill discount, each taken off what the one before left. */
  productTaxable(line: PurchaseLine, billDiscount: Amount) {
    return this.#discountedPrice(line) * without(billDiscount);
  }

  productDiscountAmount(line: PurchaseLine, billDiscount: Amount) {
    return this.productPrice(line) - this.productTaxable(line, billDiscount);
  }

  /** An item discount in rupees as a percentage of what the scheme leaves of the price. */
  productDiscountPercentage(line: PurchaseLine, rupees: Amount) {
    return percentOf(rupees, this.#discountedPrice({ ...line, purchase_transaction_item_discount: 0 }));
  }

  productGSTAmount(line: PurchaseLine, billDiscount: Amount, withGst: boolean | undefined) {
    return withGst ? (this.productTaxable(line, billDiscount) * readAmount(line.batch_gst_rate)) / 100 : 0;
  }

  /** What one pack costs in the end, the free ones counted in, with GST where the bill has it. */
  productNetRate(line: PurchaseLine, billDiscount: Amount, withGst: boolean | undefined) {
    const billed = readAmount(line.purchase_transaction_quantity);
    const received = billed + readAmount(line.purchase_transaction_free_quantity);
    const paidPart = billed && received ? billed / received : 1;
    const perPack = { ...line, purchase_transaction_quantity: paidPart };
    return rounded(this.productTaxable(perPack, billDiscount) + this.productGSTAmount(perPack, billDiscount, withGst));
  }

  /** `netRate` is what one pack costs, with GST where the caller counts it. */
  productProfitMargin(line: PurchaseLine, netRate: Amount, business: { business_type_id: number }) {
    const sellingRates: Record<number, number> = {
      [BusinessType.retailer]: readAmount(line.batch_sale_rate),
      // Without a GST rate nobody knows what the retailer pays.
      [BusinessType.distributor]: readAmount(line.batch_price_to_retailer) * (1 + readDecimal(line.batch_gst_rate) / 100),
    };
    const sellingRate = sellingRates[business.business_type_id];
    return readAmount(netRate) && sellingRate ? rounded((1 - readAmount(netRate) / sellingRate) * 100) : 0;
  }

  calculateSubtotal(lines: readonly PurchaseLine[]) {
    return rounded(sum(lines, (line) => this.productPrice(line)));
  }

  calculateDiscountSum(lines: readonly PurchaseLine[], billDiscount: Amount) {
    return rounded(sum(lines, (line) => this.productDiscountAmount(line, billDiscount)));
  }

  calculateDiscountSumPercentage(lines: readonly PurchaseLine[], billDiscount: Amount) {
    return (this.calculateDiscountSum(lines, billDiscount) / this.calculateSubtotal(lines)) * 100 || 0;
  }

  /** The bill discount in rupees. */
  calculateBillDiscountAmount(lines: readonly PurchaseLine[], billDiscount: Amount) {
    // Most bills have none: their lines need not be summed up for it at each change.
    if (!readAmount(billDiscount)) return 0;
    return rounded((sum(lines, (line) => this.#discountedPrice(line)) * readAmount(billDiscount)) / 100);
  }

  /** The bill discount in percent. */
  calculateBillDiscountPercentage(lines: readonly PurchaseLine[], rupees: Amount) {
    if (!readAmount(rupees)) return 0;
    return percentOf(
      rupees,
      sum(lines, (line) => this.#discountedPrice(line)),
    );
  }

  calculateTaxableSum(lines: readonly PurchaseLine[], billDiscount: Amount) {
    return rounded(sum(lines, (line) => this.productTaxable(line, billDiscount)));
  }

  calculateGSTSum(lines: readonly PurchaseLine[], billDiscount: Amount, withGst: boolean | undefined) {
    return rounded(sum(lines, (line) => this.productGSTAmount(line, billDiscount, withGst)));
  }

  /** The amount of the distributor's invoice: without return adjustment and custom charge. */
  calculateInvoiceSum(lines: readonly PurchaseLine[], billDiscount: Amount, withGst: boolean | undefined) {
    return rounded(
      sum(lines, (line) => this.productGSTAmount(line, billDiscount, withGst) + this.productTaxable(line, billDiscount)),
    );
  }

  calculatePayable(
    lines: readonly PurchaseLine[],
    billDiscount: Amount,
    returnAdjustment: Amount,
    customCharge: Amount,
    withGst: boolean | undefined,
  ) {
    return this.calculateInvoiceSum(lines, billDiscount, withGst) - readAmount(returnAdjustment) + readAmount(customCharge);
  }

  calculatePayableRounded(...bill: Parameters<PurchasesAnalytics['calculatePayable']>) {
    return roundOffDecimals(this.calculatePayable(...bill), 0);
  }

  calculatePayableRoundOff(...bill: Parameters<PurchasesAnalytics['calculatePayable']>) {
    return roundOffDecimals(this.calculatePayableRounded(...bill) - this.calculatePayable(...bill));
  }

  #discountedPrice(line: PurchaseLine) {
    return this.productPrice(line) * without(line.purchase_transaction_item_discount) * without(line.purchase_transaction_scheme);
  }
}
