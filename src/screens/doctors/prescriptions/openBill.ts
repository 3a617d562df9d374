import type { Person } from '@/api/prescriptions';
import { changeSale } from '@/core/sales/changeSale';
import { personOf } from '@/core/sales/unsentPrescriptions';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

/** A saved sale can say null, 0 or an empty list where it has none. */
export const hasPrescription = ({ record_id }: Pick<SaleState, 'record_id'>) => Boolean(Number(record_id ?? 0));

const isSameId = (one: Identifier | null | undefined, other: Identifier | null | undefined) =>
  Number(one ?? 0) === Number(other ?? 0);

const isSamePerson = (one: Person, other: Person) =>
  isSameId(one.customer_id, other.customer_id) && isSameId(one.patient_id, other.patient_id);

/**
 * Attaches a prescription to the bill for which it was saved or picked. By now the bill can be for somebody else, or
 * carry another prescription; it then stays in its owner's history.
 */
export const attachPrescription = (record_id: Identifier | undefined, bill: SaleState) =>
  changeSale((sale) => {
    const isWanted = sale.begun_at === bill.begun_at && isSamePerson(personOf(sale), personOf(bill)) && !hasPrescription(sale);
    return isWanted ? { record_id } : {};
  });

/** Takes a prescription off the open bill, and tells whether it was on it. */
export function detachPrescription(record_id: Identifier): boolean {
  let wasAttached = false;
  changeSale((sale) => {
    wasAttached = hasPrescription(sale) && isSameId(sale.record_id, record_id);
    return wasAttached ? { record_id: undefined } : {};
  });
  return wasAttached;
}
