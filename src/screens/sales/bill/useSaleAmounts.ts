import { SalesAnalytics, salesBusinessType } from '@/core/sales/SalesAnalytics';
import { useAppSelector } from '@/store';

/** What the open bill comes to. */
export function useSaleAmounts() {
  const businessType = useAppSelector(salesBusinessType);
  const lines = useAppSelector(({ addSale }) => addSale.products_sold);
  const detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const amounts = new SalesAnalytics(businessType);
  const { sale_bill_discount: discount, sale_with_gst: withGst = false } = detail;
  const payable = [lines, discount, detail.sale_return_adjustment_amount, detail.custom_charge, withGst] as const;
  return {
    invoice: amounts.calculateInvoiceSum(lines, discount, withGst),
    payable: amounts.calculatePayableRounded(...payable),
    roundOff: amounts.calculatePayableRoundOff(...payable),
    profit: amounts.calculateProfit(lines, discount, detail.sale_is_challan, withGst),
  };
}
