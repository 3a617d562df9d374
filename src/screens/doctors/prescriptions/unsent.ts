import { useSyncExternalStore } from 'react';

import type { Person, PrescriptionPage, savePrescription } from '@/api/prescriptions';
import { firstBegun } from '@/core/bills/addBillOnce';
import type { Addition } from '@/core/hooks/useAddOnce';
import { useAppSelector } from '@/store';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { personOf } from './openBill';

type Request = Parameters<typeof savePrescription>[0];

/** Photographed pages that no answer has confirmed yet. */
export type Unsent = {
  /** The bill and the person that they are for: they must never come to stand under another name. */
  owner: string;
  /** The stored prescription that they change. */
  record_id?: Identifier;
  pages: PrescriptionPage[];
  isSending?: boolean;
  /** Of a new prescription that was sent. */
  addition?: Addition<Request, { record_id: Identifier }>;
};

export const STILL_SAVING = 'This prescription is still being saved';

// Not in the store: a page has megabytes, and the store is written after each change.
let kept: Unsent[] = [];
const listeners = new Set<() => void>();

function ownerOf(sale: SaleState) {
  const { customer_id, patient_id }: Person = personOf(sale);
  return [firstBegun(sale), Number(customer_id ?? 0), Number(patient_id ?? 0)].join(' ');
}

const isOf = (owner: string, record_id?: Identifier) => (unsent: Unsent) =>
  unsent.owner === owner && Number(unsent.record_id ?? 0) === Number(record_id ?? 0);

const firstOf = (owner: string) => kept.find((unsent) => unsent.owner === owner && unsent.pages.length > 0);

/** Of a stored prescription, or of the new one. */
export const unsentPages = (sale: SaleState, record_id?: Identifier) => kept.find(isOf(ownerOf(sale), record_id));

/** Any that the bill would lose if it were saved now. */
export const unsentOf = (sale: SaleState) => firstOf(ownerOf(sale));

/** Changes what is kept; without a change it is forgotten. */
export function keepUnsent(sale: SaleState, record_id: Identifier | undefined, change?: Partial<Unsent>) {
  const owner = ownerOf(sale);
  const isSame = isOf(owner, record_id);
  const before = kept.find(isSame) ?? { owner, record_id, pages: [] };
  kept = [...kept.filter((unsent) => !isSame(unsent)), ...(change ? [{ ...before, ...change }] : [])];
  listeners.forEach((listener) => listener());
}

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** That of the open bill. */
export function useUnsent() {
  const owner = useAppSelector(({ addSale }) => ownerOf(addSale));
  return useSyncExternalStore(subscribe, () => firstOf(owner));
}
