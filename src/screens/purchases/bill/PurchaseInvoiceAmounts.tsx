/*
 * Lays out the sums of the open purchase as labelled rows. The sums come from usePurchaseAmounts,
 * while the labels, the adjustment and the charge depend on the addPurchase slice. Both meet in
 * BillTotals, which gets the steps from subtotal to GST, the invoice amount and, for a viewed
 * purchase, what leads from there to the payable.
 */
import { BillTotals } from '@/components/bill/BillTotals';
import { ovStrings } from '@/core/strings';
import { INR, roundOffDecimals } from '@/core/values';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';

import { usePurchaseAmounts } from './usePurchaseAmounts';

/** What the open purchase comes to, step by step. */
export function PurchaseInvoiceAmounts() {
  const { bills } = ovStrings;
  const isViewed = useAppSelector(({ addPurchase }) => addPurchase.view_mode === Mode.view);
  const withGst = useAppSelector(({ addPurchase }) => Boolean(addPurchase.purchase_detail.purchase_with_gst));
  const adjustment = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.purchase_return_adjustment_amount);
  const charge = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.custom_charge);
  const chargeName = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.custom_charge_name);
  const hasIgst = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail.purchase_igst_applicable === true);
  const amounts = usePurchaseAmounts();
  // A discount percent of 10 with a discount of 50 reads "(-)10% (" followed by 50 as INR writes
  // it and ")", while a percent of 0 gives a plain dash. Outside view mode payable is false
  // instead of an object.
  return (
    <BillTotals
      totals={[
        { label: bills.subtotal, value: INR(amounts.subtotal) },
        {
          label: bills.discount,
          value: amounts.discountPercent ? `(-)${roundOffDecimals(amounts.discountPercent)}% (${INR(amounts.discount)})` : '-',
        },
        { label: bills.taxable, value: INR(amounts.taxable), isShown: withGst },
        { label: hasIgst ? bills.igst : bills.non_igst, value: INR(amounts.gst), isShown: withGst },
      ]}
      invoiceAmount={amounts.invoice}
      payable={
        isViewed && {
          adjustment: { label: bills.purchase_return_adjustment, amount: adjustment },
          charge: { name: chargeName, amount: charge },
          roundOff: amounts.roundOff,
          payable: amounts.payable,
        }
      }
    />
  );
}
