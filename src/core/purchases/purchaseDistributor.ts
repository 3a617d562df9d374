import type { PurchaseState } from '@/store/addPurchase';
import type { Distributor } from '@/store/distributor';

import { changePurchase } from './changePurchase';

/** A bill begins as its sender can write it: who is not registered, or a composition dealer, charges no GST. */
const withGstOf = ({ distributor_gstin, is_composition_dealer }: Distributor, { products_purchased, purchase_detail }: PurchaseState) =>
  products_purchased.length > 0 || distributor_gstin === undefined
    ? purchase_detail.purchase_with_gst
    : Boolean(distributor_gstin) && !is_composition_dealer;

/**
 * The only way to change who sends the open bill. His returns, what is set off of them, his credit period and the due date
 * leave the bill with him.
 */
export const changePurchaseDistributor = (distributor: Distributor) =>
  changePurchase((purchase) => {
    const { distributor_detail: former, purchase_detail } = purchase;
    return String(distributor.distributor_id) === String(former.distributor_id)
      ? { distributor_detail: { ...distributor, unpaid_settlements: former.unpaid_settlements } }
      : {
          distributor_detail: { ...distributor, unpaid_settlements: undefined },
          purchase_detail: {
            ...purchase_detail,
            purchase_return_adjustment_amount: undefined,
            purchase_due_date: undefined,
            purchase_with_gst: withGstOf(distributor, purchase),
          },
          column_settings: {},
        };
  });
