import { useEffect, useEffectEvent, useState } from 'react';

import { checkDuplicateBill, type PurchaseRequest } from '@/api/purchases';
import { firstBegun, billDeed } from '@/core/bills/billDeed';
import { billDay } from '@/core/bills/firstPayment';
import { findDeed } from '@/core/deeds/openDeeds';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { currentPurchase } from '@/core/purchases/changePurchase';
import { useAppSelector } from '@/store';
import type { PurchaseState } from '@/store/addPurchase';
import { Mode } from '@/store/modes';

/** A save without an answer may have recorded this very bill: its number is then no other bill's. */
function isOwnNumber(purchase: PurchaseState, number: string) {
  const sent = findDeed(billDeed('purchase', firstBegun(purchase)))?.request as PurchaseRequest | undefined;
  return sent?.purchase_invoice_no === number && sent.distributor.distributor_id === purchase.distributor_detail.distributor_id;
}

/** Tells when the distributor's bill is recorded already: after a pause in typing its number, and of a new distributor or day. */
export function useDuplicateBill() {
  const distributorId = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail.distributor_id);
  const day = useAppSelector(({ addPurchase }) => billDay(addPurchase.purchase_detail.purchase_invoice_date) ?? null);
  const { ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const [duplicate, setDuplicate] = useState('');

  function check(purchase_invoice_no: string | undefined) {
    const purchase = currentPurchase();
    const { view_mode, purchase_detail, distributor_detail } = purchase;
    const { distributor_id } = distributor_detail;
    if (!purchase_invoice_no || !distributor_id || view_mode === Mode.view || isOwnNumber(purchase, purchase_invoice_no)) {
      // Also overtakes a check that is under way.
      void ask(Promise.resolve(), () => setDuplicate(''));
      return;
    }
    const purchase_id = purchase_detail.purchase_id ?? null;
    void ask(
      checkDuplicateBill({ purchase_id, purchase_invoice_no, purchase_invoice_date: day, distributor_id }),
      ({ statusCode, data, message }) => {
        const isDuplicate = statusCode === 200 && data.is_duplicate === true;
        if (statusCode === 200 || message) setDuplicate(isDuplicate ? purchase_invoice_no : '');
        if (isDuplicate) showOwnFailure('Invoice Number Already Exists');
        else if (statusCode !== 200) showOwnFailure(message);
      },
    );
  }

  const checkCurrent = useEffectEvent(() => check(currentPurchase().purchase_detail.purchase_invoice_no));
  useEffect(() => checkCurrent(), [distributorId, day]);

  return {
    check,
    /** The number that the distributor's bills already have, if any. */
    duplicate,
  };
}
