import { useEffect, useEffectEvent, useState } from 'react';

import { getSaleDetails, getUnpaidSaleReturns } from '@/api/sales';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { readAmount } from '@/core/values/money';
import { Mode } from '@/store/modes';

import { fromDetails, toSettlements } from './savedSale';

const FAILED = 'Something went wrong';

/**
 * Reads the sale that is shown, at each visit. Until all of it has arrived the sale must not be changed: the rest would
 * be saved as empty.
 */
export function useSavedSale(isViewed: boolean, schemeFollowsQuantity: boolean, showFailure: (text: string) => void) {
  const isFocused = useScreenFocus();
  const { ask } = useNewestReply();
  const [isShown, setIsShown] = useState(false);
  // Each visit asks anew, and so does "Try Again".
  const [asked, setAsked] = useState({ isFocused, count: 1 });
  const [answered, setAnswered] = useState({ count: 0, failure: '' });
  if (asked.isFocused !== isFocused) setAsked({ isFocused, count: asked.count + (isFocused ? 1 : 0) });

  async function read() {
    const { begun_at, sale_detail } = currentSale();
    const saleId = sale_detail.sale_id;
    if (saleId === undefined) return { isWanted: () => false };
    const isWanted = () => {
      const sale = currentSale();
      return sale.begun_at === begun_at && sale.view_mode === Mode.view && sale.sale_detail.sale_id === saleId;
    };
    const details = await getSaleDetails(saleId);
    if (details.statusCode !== 200) return { isWanted, failure: details.message || FAILED };
    const sale = fromDetails(details.data, schemeFollowsQuantity);
    const { customer_detail } = sale;
    if (!readAmount(sale.sale_detail?.sale_return_adjustment_amount)) return { isWanted, sale };
    const returns = await getUnpaidSaleReturns({ customer_id: customer_detail?.customer_id, sale_id: saleId });
    if (returns.statusCode !== 200) return { isWanted, sale, failure: returns.message || FAILED };
    const unpaid_settlements = toSettlements(returns.data.return_adjustments ?? []);
    return { isWanted, sale: { ...sale, customer_detail: { ...customer_detail, unpaid_settlements } } };
  }

  const load = useEffectEvent((count: number) =>
    ask(read(), ({ isWanted, sale, failure = '' }) => {
      if (!isWanted()) return;
      if (sale) {
        changeSale(sale);
        setIsShown(true);
      }
      setAnswered({ count, failure });
      // In place of a sale that is not there, the screen says it itself.
      if (failure && (sale || isShown)) showFailure(failure);
    }),
  );
  useEffect(() => {
    if (isViewed) void load(asked.count);
  }, [isViewed, asked.count]);

  const isAnswered = answered.count === asked.count;
  return {
    /** Nothing of the sale has arrived yet. */
    isEmpty: isViewed && !isShown,
    isLoading: !isAnswered,
    isComplete: isAnswered && !answered.failure,
    failure: answered.failure,
    reload: () => setAsked({ isFocused, count: asked.count + 1 }),
  };
}
