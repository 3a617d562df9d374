import { addToOrderCart } from '@/api/orderbook';
import type { Product } from '@/api/stock';
import { showFailure, showSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';

import { useBusy } from './useBusy';

const PRESENT = 'Already Present in cart';

/** Puts a product into the order cart, and tells its owner when it is there: the record's `is_in_cart` is the owner's. */
export const useOrderCart = (onAdded: (product: Product) => void, present = PRESENT) =>
  useBusy(async (product: Product) => {
    if (product.is_in_cart) {
      showSuccess(present);
      return;
    }
    const { statusCode, message } = await addToOrderCart(product);
    if (statusCode !== 200) {
      showFailure(message);
      return;
    }
    showSuccess(ovStrings.stock.successfully_added_to_cart);
    onAdded(product);
  });
