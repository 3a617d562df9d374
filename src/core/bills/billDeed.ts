import { readDeeds, settleDeed } from '@/core/deeds/openDeeds';
import { store } from '@/store';
import { dropExpense } from '@/store/unfinishedExpenses';

export type BillKind = 'sale' | 'purchase' | 'expense' | 'payment';

/** The moment that names a bill from its first line on, however often it is reopened from its draft. */
export const firstBegun = ({ begun_at, first_begun_at }: { begun_at?: number; first_begun_at?: number }) =>
  first_begun_at ?? begun_at ?? 0;

/** Under this name the save of a new bill is written down until its outcome was shown. */
export const billDeed = (kind: BillKind, begun_at: number) => `${kind} ${begun_at}`;
export const begunOf = (deed: string) => Number(deed.split(' ')[1]);

/** The user sees that it is saved, though its save had got no answer: whoever enters the same from here on means another one. */
export async function settleSeen(kind: BillKind, begun_at: number) {
  await readDeeds();
  settleDeed(billDeed(kind, begun_at));
  if (kind === 'expense') store.dispatch(dropExpense(begun_at));
}
