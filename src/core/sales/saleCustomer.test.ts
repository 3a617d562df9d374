import { store } from '@/store';
import { addNewSale } from '@/store/addSale';

import { changeSale, currentSale } from './changeSale';
import { changeSaleCustomer } from './saleCustomer';

test.each([
  ['his doctor leaves with the customer for a cash sale', { doctor_id: 4 }, undefined, undefined],
  ['the usual doctor stays', { doctor_id: 1, is_usual: true }, undefined, 1],
  ['another customer keeps the doctor, who is seen there', { doctor_id: 4 }, { customer_id: 6 }, 4],
])('%s', (_, doctor_detail, next, doctor_id) => {
  store.dispatch(addNewSale());
  changeSaleCustomer({ customer_id: 5 });
  changeSale({ doctor_detail });
  changeSaleCustomer(next);
  expect(currentSale().doctor_detail.doctor_id).toBe(doctor_id);
});
