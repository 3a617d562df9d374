import type { Distributor } from '@/store/distributor';

import { changePurchase } from './changePurchase';

/**
 * The only way to change who sends the open bill. His returns, what is set off of them, his credit period and the due date
 * leave the bill with him.
 */
export const changePurchaseDistributor = (distributor: Distributor) =>
  changePurchase(({ distributor_detail: former, purchase_detail }) =>
    String(distributor.distributor_id) === String(former.distributor_id)
      ? { distributor_detail: { ...distributor, unpaid_settlements: former.unpaid_settlements } }
      : {
          distributor_detail: { ...distributor, unpaid_settlements: undefined },
          purchase_detail: {
            ...purchase_detail,
            purchase_return_adjustment_amount: undefined,
            purchase_due_date: undefined,
          },
          column_settings: {},
        },
  );
