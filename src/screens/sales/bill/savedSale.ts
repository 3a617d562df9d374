import type { SaleDetails } from '@/api/sales';
import { hasOwnScheme } from '@/core/values/scheme';
import { NEW_SALE, type SaleLine, type SaleState } from '@/store/addSale';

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

/** What the back end says of a saved sale, as the open bill holds it. */
export function fromDetails(details: SaleDetails): Partial<SaleState> {
  const { patient_details, products_sold, ...members } = details;
  const given = Object.fromEntries(Object.entries(members).filter(([, member]) => member !== null));
  const { begun_at: _begun, view_mode: _mode, ...blank } = NEW_SALE();
  return {
    ...blank,
    ...given,
    patient_detail: patient_details ?? blank.patient_detail,
    paid_so_far: details.later_payment_amount ?? undefined,
    products_sold: (products_sold ?? []).map((line) => ({
      ...(hasOwnScheme(line) ? line : withFollowingScheme(line)),
      // The line's own price, on which every later bill discount is laid anew.
      product_discount: line.sale_transaction_item_discount,
      product_rate: line.sale_transaction_rate,
      billed: {
        sale_transaction_item_discount: line.sale_transaction_item_discount,
        qty_units: line.qty_units,
        batch_primary_pack: line.batch_primary_pack,
      },
    })),
  };
}
