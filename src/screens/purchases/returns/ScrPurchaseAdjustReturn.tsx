/*
 * Lets the user choose which open returns are set against the purchase being entered.
 * ReturnAdjustment does the choosing; this code tells it how to name a return, where to load them,
 * which amounts to refuse and what to do with the result. The result is written into the current
 * purchase, and then the entry screen is opened.
 */
import { useEffect, useState } from 'react';

import { getUnpaidPurchaseReturns } from '@/api/purchases';
import { ReturnAdjustment } from '@/components/bill/ReturnAdjustment';
import type { OpenReturn } from '@/core/bills/returnAdjustment';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';

/**
 * Brings a purchase return's fields into the id, number and date that ReturnAdjustment asks for.
 */
const noteOf = (row: OpenReturn) => ({
  id: row.purchase_return_id,
  number: row.debit_note_no,
  date: row.purchase_return_date,
});

/** Something must be left of the bill: all of it cannot be paid with returns. */
function refuse(amount: number) {
  // Read at the time of the check, not taken from the copy the screen holds.
  const { products_purchased, purchase_detail } = currentPurchase();
  const { purchase_bill_discount, purchase_with_gst } = purchase_detail;
  const invoice = new PurchasesAnalytics().calculateInvoiceSum(products_purchased, purchase_bill_discount, purchase_with_gst);
  // Equal amounts are refused too: with an invoice of 500, returns of 500 give the message and 499
  // pass. Undefined means accepted.
  return invoice > amount ? undefined : `Purchase return cannot be greater than Invoice amount ${invoice}`;
}

function addToPurchase(unpaid_settlements: OpenReturn[], purchase_return_adjustment_amount: number) {
  // Both parts are spread first, so the distributor's and the bill's other fields survive.
  changePurchase(({ distributor_detail, purchase_detail }) => ({
    distributor_detail: { ...distributor_detail, unpaid_settlements },
    purchase_detail: { ...purchase_detail, purchase_return_adjustment_amount },
  }));
  void trackMarketingEvent(MarketingEvent.Purchase_PurchaseReturnAdjustment_Selected);
  openRoute(PurchaseScreens.ScrAddPurchase);
}

/** Sets what the distributor gives back for returned goods against his bill. */
export function ScrPurchaseAdjustReturn() {
  // The screen edits the purchase as it was found.
  const [{ distributor_detail, purchase_detail }] = useState(currentPurchase);
  const { distributor_id, unpaid_settlements } = distributor_detail;
  // Sent along just when the purchase has an id; otherwise the key is left out of the request.
  const { purchase_id } = purchase_detail;
  // void makes the effect return undefined, since React would take a returned value for a cleanup
  // function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_PurchaseReturnAdjustment_Landed), []);
  return (
    <ReturnAdjustment
      title={ovStrings.bills.adjust_purchase_return}
      noteOf={noteOf}
      rows={distributor_id ? unpaid_settlements : []}
      load={() => getUnpaidPurchaseReturns({ distributor_id, ...(purchase_id && { purchase_id }) })}
      amount={purchase_detail.purchase_return_adjustment_amount}
      isOfPurchase
      refuse={refuse}
      onAdd={addToPurchase}
    />
  );
}
