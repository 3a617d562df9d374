/*
 * Checks on the shared store how the open bill follows its customer: which doctor remains after a
 * change, and what a merge carries over. The cases of the table begin with a fresh bill, while the
 * merge test puts on the customer it needs itself.
 */
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';

import { changeSale, currentSale } from './changeSale';
import { changeSaleCustomer, followMergedCustomer } from './saleCustomer';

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

test('the bill of a merged customer keeps its returns and its patient, and one that is for another by now stays his', () => {
  const returns = [{ sale_return_id: 3 }];
  const merged = { customer_id: 5, customer_name: 'Merged' };
  const remains = { customer_id: 6, customer_name: 'Remains' };
  changeSaleCustomer(merged);
  changeSale({ customer_detail: { ...merged, unpaid_settlements: returns } });
  followMergedCustomer(5, remains);
  const { customer_detail, patient_detail } = currentSale();
  expect([customer_detail, patient_detail.patient_name]).toEqual([{ ...remains, unpaid_settlements: returns }, 'Remains']);

  // Patient 9 has an id of his own, so the merge replaces only the customer; a patient with id 0
  // would have become 'Merged'.
  changeSaleCustomer({ ...remains, patient_id: 9, patient_name: 'Child' });
  followMergedCustomer(6, merged);
  expect(currentSale().patient_detail.patient_name).toBe('Child');
  // A cash sale has customer 0, which is not the merged 5, so nothing changes.
  changeSaleCustomer();
  followMergedCustomer(5, remains);
  expect(currentSale().customer_detail.customer_id).toBe(0);
});
