import type { PurchaseState } from '@/store/addPurchase';

import { changePurchase } from './changePurchase';

/**
 * The only way to say who sends the open bill. The returns of the one before, what is set off of them, his credit period and
 * the due date leave the bill with him. Until the user says it himself, it has GST where its sender can charge any: he is
 * registered, and no composition dealer.
 */
export const changePurchaseDistributor = (distributor: PurchaseState['distributor_detail']) =>
  changePurchase(({ distributor_detail: former, purchase_detail, column_settings }) => {
    const isSame = String(distributor.distributor_id) === String(former.distributor_id);
    const isDecided = purchase_detail.purchase_id || purchase_detail.is_gst_chosen;
    return {
      distributor_detail: { ...distributor, unpaid_settlements: isSame ? former.unpaid_settlements : undefined },
      purchase_detail: {
        ...purchase_detail,
        ...(!isSame && { purchase_return_adjustment_amount: undefined, purchase_due_date: undefined }),
        ...(!isDecided && { purchase_with_gst: Boolean(distributor.distributor_gstin) && !distributor.is_composition_dealer }),
      },
      column_settings: isSame ? column_settings : {},
    };
  });
