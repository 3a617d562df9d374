export type BillKind = 'sale' | 'purchase' | 'expense' | 'payment';

/** The moment that names a bill from its first line on, however often it is reopened from its draft. */
export const firstBegun = ({ begun_at, first_begun_at }: { begun_at?: number; first_begun_at?: number }) =>
  first_begun_at ?? begun_at ?? 0;

/** Under this name the save of a new bill is written down until its outcome was shown. */
export const billDeed = (kind: BillKind, begun_at: number) => `${kind} ${begun_at}`;
export const begunOf = (deed: string) => Number(deed.split(' ')[1]);
