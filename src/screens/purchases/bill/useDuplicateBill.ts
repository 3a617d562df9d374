import { useEffect, useEffectEvent, useState } from 'react';

import { checkDuplicateBill } from '@/api/purchases';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { currentPurchase } from '@/core/purchases/changePurchase';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';

/** Tells when the distributor's bill is recorded already: after a pause in typing its number, and of a new distributor. */
export function useDuplicateBill(showFailure: (text: string) => void) {
  const distributorId = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail.distributor_id);
  const { ask } = useNewestReply();
  const [duplicate, setDuplicate] = useState('');

  function check(purchase_invoice_no: string | undefined) {
    const { view_mode, purchase_detail, distributor_detail } = currentPurchase();
    const { distributor_id } = distributor_detail;
    if (!purchase_invoice_no || !distributor_id || view_mode === Mode.view) {
      // Also overtakes a check that is under way.
      void ask(Promise.resolve(), () => setDuplicate(''));
      return;
    }
    const purchase_id = purchase_detail.purchase_id ?? null;
    void ask(
      checkDuplicateBill({ purchase_id, purchase_invoice_no, distributor_id }),
      ({ statusCode, data, message }) => {
        const isDuplicate = statusCode === 200 && data.is_duplicate === true;
        if (statusCode === 200 || message) setDuplicate(isDuplicate ? purchase_invoice_no : '');
        if (isDuplicate) showFailure('Invoice Number Already Exists');
        else if (statusCode !== 200) showFailure(message);
      },
    );
  }

  const checkCurrent = useEffectEvent(() => check(currentPurchase().purchase_detail.purchase_invoice_no));
  useEffect(() => checkCurrent(), [distributorId]);

  return {
    check,
    /** The number that the distributor's bills already have, if any. */
    duplicate,
  };
}
