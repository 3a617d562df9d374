import { useEffect, useState } from 'react';

import { getUnpaidSaleReturns } from '@/api/sales';
import { ReturnAdjustment } from '@/components/bill/ReturnAdjustment';
import type { OpenReturn } from '@/core/bills/returnAdjustment';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';

const noteOf = (row: OpenReturn) => ({
  id: row.sale_return_id,
  number: row.credit_note_no,
  date: row.sale_return_date,
});

function refuse(amount: number) {
  const { products_sold, sale_detail } = currentSale();
  const invoice = new SalesAnalytics().calculateInvoiceSum(
    products_sold,
    sale_detail.sale_bill_discount,
    sale_detail.sale_with_gst === true,
  );
  return amount > invoice ? `Sale return cannot be greater than Invoice amount ${invoice}` : undefined;
}

function addToSale(unpaid_settlements: OpenReturn[], sale_return_adjustment_amount: number) {
  changeSale(({ customer_detail, sale_detail }) => ({
    customer_detail: { ...customer_detail, unpaid_settlements },
    sale_detail: { ...sale_detail, sale_return_adjustment_amount },
  }));
  void trackMarketingEvent(MarketingEvent.Sale_SaleReturnAdjustment_Selected);
  openRoute(SalesScreens.ScrAddSales);
}

/** Sets what the customer gets back for returned goods against the sale being billed. */
export function ScrSalesReturnAdjustment() {
  // The screen edits the sale as it was found.
  const [{ customer_detail, sale_detail }] = useState(currentSale);
  const { customer_id } = customer_detail;
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_SaleReturnAdjustment_Landed), []);
  return (
    <ReturnAdjustment
      title={ovStrings.bills.sale_return_adjustment}
      noteOf={noteOf}
      rows={customer_id ? customer_detail.unpaid_settlements : []}
      load={() => getUnpaidSaleReturns({ customer_id, ...(sale_detail.sale_id && { sale_id: sale_detail.sale_id }) })}
      amount={sale_detail.sale_return_adjustment_amount}
      refuse={refuse}
      onAdd={addToSale}
    />
  );
}
