/*
 * Works out the invoice sum, payable, round-off and profit of the open bill. The hook takes the
 * bill from the store's selectors and currentPayable reads it directly, but both go through one
 * remembered result, so equal inputs are summed up once.
 */
import { billDiscountOf } from '@/core/sales/billDiscount';
import { currentSale } from '@/core/sales/changeSale';
import { lineContext, useLineContext } from '@/core/sales/lineContext';
import type { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { useAppSelectorLater } from '@/store';
import type { SaleState } from '@/store/addSale';

type Bill = Pick<SaleState, 'products_sold' | 'sale_detail' | 'is_discount_in_percent'>;

function sumUp({ products_sold: lines, sale_detail, is_discount_in_percent }: Bill, amounts: SalesAnalytics) {
  const { sale_with_gst: withGst = false } = sale_detail;
  const { percent } = billDiscountOf({ products_sold: lines, sale_detail, is_discount_in_percent }, amounts);
  // Payable and round-off get the very same inputs, so the two figures belong together.
  const payable = [lines, percent, sale_detail.sale_return_adjustment_amount, sale_detail.custom_charge, withGst] as const;
  return {
    invoice: amounts.calculateInvoiceSum(lines, percent, withGst),
    payable: amounts.calculatePayableRounded(...payable),
    roundOff: amounts.calculatePayableRoundOff(...payable),
    profit: amounts.calculateProfit(lines, percent, sale_detail.sale_is_challan, withGst),
  };
}

/**
 * Holds one result for the whole module; a call with other inputs replaces it.
 */
let last: { of: unknown[]; sums: ReturnType<typeof sumUp> } | undefined;

/** Several parts of the screen show the same sums: on a long bill they are worked out once for all of them. */
function sumsOf(bill: Bill, amounts: SalesAnalytics) {
  const of = [bill.products_sold, bill.sale_detail, bill.is_discount_in_percent, amounts];
  // Inputs are compared by identity, not content: a list of lines changed in place would still get
  // the old sums, while an equal copy is worked out anew.
  if (!last || of.some((value, index) => value !== last?.of[index])) last = { of, sums: sumUp(bill, amounts) };
  return last.sums;
}

/** The newest figure, for what is paid and saved. */
export const currentPayable = () => sumsOf(currentSale(), lineContext().amounts).payable;

/** What the open bill comes to. */
export function useSaleAmounts() {
  const { amounts } = useLineContext();
  const products_sold = useAppSelectorLater(({ addSale }) => addSale.products_sold);
  const sale_detail = useAppSelectorLater(({ addSale }) => addSale.sale_detail);
  const is_discount_in_percent = useAppSelectorLater(({ addSale }) => addSale.is_discount_in_percent);
  return sumsOf({ products_sold, sale_detail, is_discount_in_percent }, amounts);
}
