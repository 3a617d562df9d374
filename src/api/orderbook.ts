import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import type { Product } from './stock';

/** Notes a product for the next order. */
export const addToOrderCart = (product: Product) =>
  fetchAPI(apiEndpoints.orderbook_sync_cart, { autofill_prices_qty: true, products: [product] }, 'node');
