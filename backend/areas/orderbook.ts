import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, list, readFields, record, wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';

export const orderbook: Area = {
  // The application sends its whole records; only the product matters, and it is in the cart once.
  'node app/orderbook/cart/sync_cart': forBusiness(
    {
      autofill_prices_qty: boolean,
      products: list((product) => readFields({ medicine_id: wholeNumber }, record(product))),
    },
    ({ products }, { records, login: { business_id } }) => {
      for (const { medicine_id } of products) {
        if (!records.row('SELECT 1 FROM medicines WHERE medicine_id = ?', medicine_id)) {
          throw new Refusal('medicine_id must be a product');
        }
        records.run('INSERT OR IGNORE INTO cart_products (business_id, medicine_id) VALUES (?, ?)', business_id, medicine_id);
      }
      return {};
    },
  ),
};
