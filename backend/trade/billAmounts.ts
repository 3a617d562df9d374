/**
 * What bills come to. A bill is refused when its amount differs from the sum of its lines, and half a paisa of GST is
 * common: so each figure is worked out in the order of the phone's own sums, and rounded on the value held, as there.
 */
export const rounded = (amount: number) => Number(amount.toFixed(2));

const without = (percent: number) => 1 - percent / 100;

const withGstSum = (amounts: { taxable: number; gst: number }[]) =>
  rounded(amounts.reduce((sum, { taxable, gst }) => sum + (gst + taxable), 0));

type SaleLine = {
  batch_gst_rate: number;
  batch_primary_pack: number;
  qty_packs: number;
  qty_units: number;
  sale_transaction_quantity: number;
  sale_transaction_rate: number;
  sale_transaction_item_discount: number;
  sale_scheme_percent: number | null;
};

/** Without GST, which only a retailer's rate includes. Not rounded. */
export function saleTaxable(line: SaleLine, isRetailer: boolean) {
  if (isRetailer) {
    const units = line.qty_packs * line.batch_primary_pack + line.qty_units;
    return (units * (line.sale_transaction_rate / line.batch_primary_pack) * 100) / (100 + line.batch_gst_rate);
  }
  const price = line.sale_transaction_rate * line.sale_transaction_quantity;
  return price * without(line.sale_scheme_percent ?? 0) * without(line.sale_transaction_item_discount);
}

/** `sale_invoice_amount`: the GST of each line is rounded, its taxable value is not. */
export const saleAmount = (lines: SaleLine[], isRetailer: boolean, withGst: boolean) =>
  withGstSum(
    lines.map((line) => {
      const taxable = saleTaxable(line, isRetailer);
      return { taxable, gst: withGst ? rounded((taxable * line.batch_gst_rate) / 100) : 0 };
    }),
  );

type PurchaseLine = {
  batch_gst_rate: number;
  purchase_transaction_rate: number;
  purchase_transaction_quantity: number;
  purchase_transaction_item_discount: number;
  purchase_transaction_scheme: number;
};

export const purchaseTaxable = (line: PurchaseLine, billDiscount: number) =>
  line.purchase_transaction_rate *
  line.purchase_transaction_quantity *
  without(line.purchase_transaction_item_discount) *
  without(line.purchase_transaction_scheme) *
  without(billDiscount);

/** `purchase_invoice_amount`: only the sum is rounded. */
export const purchaseAmount = (lines: PurchaseLine[], billDiscount: number, withGst: boolean) =>
  withGstSum(
    lines.map((line) => {
      const taxable = purchaseTaxable(line, billDiscount);
      return { taxable, gst: withGst ? (taxable * line.batch_gst_rate) / 100 : 0 };
    }),
  );
