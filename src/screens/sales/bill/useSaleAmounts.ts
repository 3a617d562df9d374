import { billDiscountOf } from '@/core/sales/billDiscount';
import { currentSale } from '@/core/sales/changeSale';
import { SalesAnalytics, salesBusinessType } from '@/core/sales/SalesAnalytics';
import { store, useAppSelector, useAppSelectorLater } from '@/store';
import type { SaleState } from '@/store/addSale';

type Bill = Pick<SaleState, 'products_sold' | 'sale_detail' | 'is_discount_in_percent'>;

function sumUp({ products_sold: lines, sale_detail, is_discount_in_percent }: Bill, businessType: number) {
  const amounts = new SalesAnalytics(businessType);
  const { sale_with_gst: withGst = false } = sale_detail;
  const { percent } = billDiscountOf({ products_sold: lines, sale_detail, is_discount_in_percent }, amounts);
  const payable = [lines, percent, sale_detail.sale_return_adjustment_amount, sale_detail.custom_charge, withGst] as const;
  return {
    invoice: amounts.calculateInvoiceSum(lines, percent, withGst),
    payable: amounts.calculatePayableRounded(...payable),
    roundOff: amounts.calculatePayableRoundOff(...payable),
    profit: amounts.calculateProfit(lines, percent, sale_detail.sale_is_challan, withGst),
  };
}

let last: { of: unknown[]; amounts: ReturnType<typeof sumUp> } | undefined;

/** Several parts of the screen show the same sums: on a long bill they are worked out once for all of them. */
function sumsOf(bill: Bill, businessType: number) {
  const of = [bill.products_sold, bill.sale_detail, bill.is_discount_in_percent, businessType];
  if (!last || of.some((value, index) => value !== last?.of[index])) last = { of, amounts: sumUp(bill, businessType) };
  return last.amounts;
}

/** The newest figure, for what is paid and saved. */
export const currentPayable = () => sumsOf(currentSale(), salesBusinessType(store.getState())).payable;

/** What the open bill comes to. */
export function useSaleAmounts() {
  const businessType = useAppSelector(salesBusinessType);
  const products_sold = useAppSelectorLater(({ addSale }) => addSale.products_sold);
  const sale_detail = useAppSelectorLater(({ addSale }) => addSale.sale_detail);
  const is_discount_in_percent = useAppSelectorLater(({ addSale }) => addSale.is_discount_in_percent);
  return sumsOf({ products_sold, sale_detail, is_discount_in_percent }, businessType);
}
