/*
 * Checks when a prescription may be put on or taken off the open bill. The tests share the real
 * store, so each starts from a new sale with a known beginning and customer.
 */
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { changeSaleCustomer } from '@/core/sales/saleCustomer';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';

import { attachPrescription, detachPrescription, hasPrescription } from './openBill';

const asha = { customer_id: 5, customer_name: 'Asha' };

// The new sale has to come first, since the other two calls change whichever sale is open.
beforeEach(() => {
  store.dispatch(addNewSale());
  changeSale({ begun_at: 1 });
  changeSaleCustomer(asha);
});

// Each row names an event, causes it and gives the id expected afterwards. A new draft number
// leaves bill and person the same, so 70 is attached; in the last row 71 stays.
test.each<[whatHappened: string, meanwhile: () => void, record_id: number | undefined]>([
  ['nothing but a new draft', () => changeSale({ sale_draft_id: 3 }), 70],
  ['another customer', () => changeSaleCustomer({ customer_id: 6 }), undefined],
  ['the cash sale', () => changeSaleCustomer(), undefined],
  ['his son in place of himself', () => changeSale({ patient_detail: { patient_id: 8 } }), undefined],
  ['his next bill', () => changeSale({ begun_at: 2 }), undefined],
  ['another prescription', () => changeSale({ record_id: 71 }), 71],
])('a prescription that arrives late, after %s', (_, meanwhile, record_id) => {
  // Taken before the event, as a save would do it.
  const bill = currentSale();
  meanwhile();
  attachPrescription(70, bill);
  expect(currentSale().record_id).toBe(record_id);
});

test('a prescription is taken off only the bill that has it', () => {
  changeSale({ record_id: 70, sale_draft_id: 3 });
  expect(detachPrescription(71)).toBe(false);
  expect(currentSale().record_id).toBe(70);
  // Text and number match, because ids are compared as numbers.
  expect(detachPrescription('70')).toBe(true);
  expect(currentSale()).toMatchObject({ sale_draft_id: 3 });
  expect(
    [currentSale(), { record_id: 0 }, { record_id: null as never }, { record_id: [] as never }].map(hasPrescription),
  ).toEqual([false, false, false, false]);
});
