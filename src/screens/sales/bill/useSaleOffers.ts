import { useEffect, useEffectEvent } from 'react';

import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure, useSuccess } from '@/core/messages';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { isSaved } from '@/core/sales/linePrice';
import { useAppSelector } from '@/store';

import { awaitsOffers, buyerOf, isForOther, renewOffers } from '../line/saleOffers';

/** What a bill was offered can have changed since: its batches, and what its buyer gets off. */
const LONG_OPEN = 5 * 60_000;

/** Prices the lines for whom the bill is, whenever that changes. The function given here makes sure of it before the payment. */
export function useSaleOffers() {
  const isFocused = useScreenFocus();
  const showSuccess = useSuccess();
  const buyer = useAppSelector(({ addSale }) => buyerOf(addSale));
  // What is added from now on comes with the price for him.
  const isOther = useAppSelector(({ addSale }) => addSale.products_sold.length === 0 && isForOther(addSale));
  const isAwaited = useAppSelector(({ addSale }) => awaitsOffers(addSale));

  const renew = useEffectEvent(async () => {
    const isKept = currentSale().products_sold.some(isSaved);
    const { notice } = await renewOffers();
    const told = [isKept && 'Billed products keep their price', notice].filter(Boolean).join('. ');
    if (told) showSuccess(told);
  });
  useEffect(() => {
    if (isOther) changeSale({ offered_to: buyer });
  }, [isOther, buyer]);
  useEffect(() => {
    if (isFocused && isAwaited) void renew();
  }, [isFocused, isAwaited, buyer]);

  /** Whether the prices stand. If not, the user has been told. */
  return async () => {
    const sale = currentSale();
    if (!awaitsOffers(sale) && Date.now() - (sale.begun_at ?? 0) < LONG_OPEN) return true;
    const { notice, failure } = await renewOffers();
    if (failure) showFailure(failure);
    else if (notice) showSuccess(notice);
    return !notice && !failure;
  };
}
