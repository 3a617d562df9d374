import { addToOrderCart } from '@/api/orderbook';
import type { Product } from '@/api/stock';
import { showFailure, useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';

import { useBusy } from './useBusy';

const PRESENT = 'Already Present in cart';

/** Puts a product into the order cart, and tells its owner when it is there: the record's `is_in_cart` is the owner's. */
export function useOrderCart(onAdded: (product: Product) => void, present = PRESENT) {
  const showSuccess = useSuccess();
  return useBusy(async (product: Product) => {
    if (product.is_in_cart) return showSuccess(present);
    const { statusCode, message } = await addToOrderCart(product);
    if (statusCode !== 200) return showFailure(message);
    showSuccess(ovStrings.stock.successfully_added_to_cart);
    onAdded(product);
  });
}
