/*
 * Turns the open sale into the rows that BillTotals shows, from the subtotal down to the invoice
 * amount and, for a viewed sale, what is to be paid. Lines and details come from the store, and
 * the amounts object of the line context does the sums. Nothing is kept between draws.
 */
import { BillTotals, takenOff } from '@/components/bill/BillTotals';
import { useLineContext } from '@/core/sales/lineContext';
import { namesGst } from '@/core/sales/SalesAnalytics';
import { ovStrings } from '@/core/strings';
import { INR } from '@/core/values';
import { useAppSelector, useAppSelectorLater } from '@/store';
import { Mode } from '@/store/modes';

import { isEInvoiced } from './eInvoice';

/** What the open sale comes to, step by step. */
export function SaleInvoiceAmounts({ mode }: { mode: Mode }) {
  const { bills } = ovStrings;
  const lines = useAppSelectorLater(({ addSale }) => addSale.products_sold);
  const detail = useAppSelectorLater(({ addSale }) => addSale.sale_detail);
  // Decides the label alone, as the sum beside it is worked out the same way in both cases. If the
  // sale says false and its customer now says true, viewing shows CGST + SGST and changing shows
  // IGST. The ?? lets a stored false stand and turns to the customer only when the sale has no
  // value.
  const hasIgst = useAppSelector(({ addSale }) => {
    // A saved sale was taxed by the state of its customer then; saved anew, it follows him, unless it is registered.
    const billed = mode === Mode.view || isEInvoiced(addSale) ? addSale.sale_detail.sale_igst_applicable : undefined;
    return billed ?? addSale.customer_detail.sale_igst_applicable;
  });
  const { amounts } = useLineContext();

  const withGst = Boolean(detail.sale_with_gst);
  const { sale_return_adjustment_amount: adjustment, custom_charge: charge } = detail;
  // A tuple, so that it can be spread into both calls below with its types checked. The round-off
  // and the payable amount thus rest on the same inputs.
  const bill = [lines, detail.sale_bill_discount, adjustment, charge, withGst] as const;
  const isNamed = useAppSelector(namesGst);
  const discount = amounts.calculateDiscountSum(lines);
  return (
    <BillTotals
      totals={[
        { label: bills.subtotal, value: INR(amounts.calculateSubtotal(lines)) },
        { label: bills.discount, value: takenOff(discount), isShown: discount !== 0 },
        { label: bills.taxable, value: INR(amounts.calculateTaxableSum(lines)), isShown: isNamed },
        {
          label: hasIgst ? bills.igst : `${bills.cgst} + ${bills.sgst}`,
          value: INR(amounts.calculateGSTSum(lines, 0, withGst)),
          isShown: isNamed,
        },
      ]}
      invoiceAmount={amounts.calculateInvoiceSum(lines, 0, withGst)}
      payable={
        mode === Mode.view && {
          adjustment: { label: bills.sale_return_adjustment, amount: adjustment },
          charge: { name: detail.custom_charge_name, amount: charge },
          roundOff: amounts.calculatePayableRoundOff(...bill),
          payable: amounts.calculatePayableRounded(...bill),
        }
      }
    />
  );
}
