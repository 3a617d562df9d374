import { readDeeds, settleDeed } from '@/core/deeds/openDeeds';
import { store } from '@/store';
import { dropExpense } from '@/store/unfinishedExpenses';
import { firstBegun } from '@/store/unsavedBills';

export type BillKind = 'sale' | 'purchase' | 'expense' | 'payment';

export { firstBegun };

/** Under this name the save of a new bill is written down until its outcome was shown. */
export const billDeed = (kind: BillKind, begun_at: number) => `${kind} ${begun_at}`;

/** The user sees that it is saved, though its save had got no answer: whoever enters the same from here on means another one. */
export async function settleSeen(kind: BillKind, begun_at: number) {
  await readDeeds();
  settleDeed(billDeed(kind, begun_at));
  if (kind === 'expense') store.dispatch(dropExpense(begun_at));
}
