import { useEffect, useEffectEvent, useState } from 'react';

import type { Product } from '@/api/stock';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { store, useAppSelector } from '@/store';
import { selectStock } from '@/store/stock';

const isSame = (one: Product, other: Product) =>
  one.medicine_id === other.medicine_id && (Boolean(one.medicine_id) || one.composition_id === other.composition_id);

/**
 * The product for which the screen was opened, as the store holds it. What is opened over the screen can put another
 * one there: back in front, the screen puts its own in again.
 */
export function useOwnStock(): Product {
  const chosen = useAppSelector(({ stock }) => stock);
  const isInFront = useScreenFocus();
  const [own, setOwn] = useState(chosen);
  if (own !== chosen && isSame(own, chosen)) setOwn(chosen);
  const putBack = useEffectEvent(() => {
    if (!isSame(own, store.getState().stock)) store.dispatch(selectStock(own));
  });
  useEffect(() => {
    if (isInFront) putBack();
  }, [isInFront]);
  return own;
}
