import type { SaleDetails } from '@/api/sales';
import { asSaved } from '@/core/bills/firstPayment';
import { lineContext } from '@/core/sales/lineContext';
import { typedOf } from '@/core/sales/linePrice';
import { readAmount } from '@/core/values/money';
import { hasOwnScheme } from '@/core/values/scheme';
import { NEW_SALE, type SaleLine, type SaleState } from '@/store/addSale';

import { withFreeAsEarned } from '../line/freePacks';
import { buyerOf } from '../line/saleOffers';

/**
 * A scheme that only says how many packs come free lowers no amount, so it must not lower the profit either. It stays one
 * when the settings let no free packs follow any more.
 */
function withFollowingScheme({ sale_scheme_quantity, sale_scheme_free_quantity, ...line }: SaleLine): SaleLine {
  return {
    ...line,
    temp_transaction_scheme_quantity: sale_scheme_quantity,
    temp_transaction_scheme_free_quantity: sale_scheme_free_quantity,
  };
}

function asSavedLine(saved: SaleLine): SaleLine {
  const line = hasOwnScheme(saved) ? saved : withFollowingScheme(saved);
  const saved_discount = readAmount(line.sale_transaction_item_discount);
  const saved_rate = readAmount(line.sale_transaction_rate);
  return { ...line, saved_discount, saved_rate, product_discount: line.sale_transaction_item_discount, typed: typedOf(line) };
}

/** What the back end says of a saved sale, as the open bill holds it. */
export function fromDetails(details: SaleDetails): Partial<SaleState> {
  const { patient_details, products_sold, ...members } = details;
  const given = Object.fromEntries(Object.entries(members).filter(([, member]) => member !== null));
  const { begun_at: _begun, view_mode: _mode, ...blank } = NEW_SALE();
  const patient_detail = patient_details ?? blank.patient_detail;
  const day = details.sale_detail?.sale_invoice_date;
  return {
    ...blank,
    ...given,
    sale_detail: { ...(details.sale_detail ?? blank.sale_detail), due_counted_from: day },
    patient_detail,
    offered_to: buyerOf({ customer_detail: members.customer_detail ?? {}, patient_detail }),
    initial_payment: asSaved(details.initial_payment ?? {}, day),
    added_payments: details.added_payments?.map((payment) => asSaved(payment, day)),
    products_sold: withFreeAsEarned((products_sold ?? []).map(asSavedLine), lineContext()),
  };
}
