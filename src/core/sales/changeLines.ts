import type { SaleLine, SaleState } from '@/store/addSale';

import { changeSale } from './changeSale';
import { SalesAnalytics } from './SalesAnalytics';

/** The bill's lines after a change. The bill discount as typed stays, its other form follows. */
const withLines = (
  { sale_detail, is_discount_in_percent }: SaleState,
  products_sold: SaleLine[],
): Pick<SaleState, 'products_sold' | 'sale_detail'> => {
  const amounts = new SalesAnalytics();
  const { sale_bill_discount, sale_bill_discount_amount } = sale_detail;
  const [name, value] = is_discount_in_percent
    ? (['sale_bill_discount_amount', amounts.calculateBillDiscountAmount(products_sold, sale_bill_discount)] as const)
    : (['sale_bill_discount', amounts.calculateBillDiscountPercentage(products_sold, sale_bill_discount_amount)] as const);
  // Another object would draw all that shows the bill's head.
  return { products_sold, sale_detail: sale_detail[name] === value ? sale_detail : { ...sale_detail, [name]: value } };
};

/** Changes the lines of the open bill as they are now. */
export const changeLines = (change: (lines: SaleLine[]) => SaleLine[]) =>
  changeSale((sale) => withLines(sale, change(sale.products_sold)));
