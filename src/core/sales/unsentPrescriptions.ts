import { useSyncExternalStore } from 'react';

import type { Person, PrescriptionPage } from '@/api/prescriptions';
import { firstBegun } from '@/core/bills/billDeed';
import { keyValueStore } from '@/platform/keyValueStore';
import { store, useAppSelector } from '@/store';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';
import { KEPT_MS } from '@/store/unsavedBills';

/** Photographed pages that no answer has confirmed yet: like their bill they wait until their user is back. */
type Unsent = {
  business_id?: number;
  /** The bill and the person that they are for: they must never come to stand under another name. */
  owner: string;
  person: Pick<SaleState, 'customer_detail' | 'patient_detail'>;
  /** The stored prescription that they change. */
  record_id?: Identifier;
  as_read?: unknown;
  pages: PrescriptionPage[];
  kept_at: number;
  isSending?: boolean;
};

export const STILL_SAVING = 'This prescription is still being saved';

let kept: Unsent[] = [];
const listeners = new Set<() => void>();

function setKept(changed: Unsent[]) {
  kept = changed;
  listeners.forEach((listener) => listener());
}

export const personOf = ({ customer_detail, patient_detail }: SaleState): Person => ({
  customer_id: customer_detail.customer_id,
  patient_id: patient_detail.patient_id,
});

/** One text for the bill and the person. */
export const ownerOf = (sale: SaleState) => {
  const { customer_id, patient_id } = personOf(sale);
  return [firstBegun(sale), Number(customer_id ?? 0), Number(patient_id ?? 0)].join(' ');
};

const isOf = (owner: string, record_id?: Identifier) => (unsent: Unsent) =>
  unsent.owner === owner && Number(unsent.record_id ?? 0) === Number(record_id ?? 0);

const firstOf = (owner: string) => kept.find((unsent) => unsent.owner === owner && unsent.pages.length > 0);

/** Of a stored prescription, or of the new one. */
export const unsentPages = (sale: SaleState, record_id?: Identifier) => kept.find(isOf(ownerOf(sale), record_id));

/** Of the person whom the bill is for. */
export const unsentOf = (sale: SaleState) => firstOf(ownerOf(sale));

/** Would pages be lost if the bill were saved now? Then the bill as it was for their person, who may have left it since. */
export function billOfUnsent(sale: SaleState): SaleState | undefined {
  const isOfBill = ({ owner, pages }: Unsent) => owner.startsWith(`${firstBegun(sale)} `) && pages.length > 0;
  const unsent = unsentOf(sale) ?? kept.find(isOfBill);
  return unsent && { ...sale, ...unsent.person };
}

/** Changes what is kept; without a change it is forgotten. */
export function keepUnsent(sale: SaleState, record_id: Identifier | undefined, change?: Partial<Unsent>) {
  const owner = ownerOf(sale);
  const isSame = isOf(owner, record_id);
  const { customer_detail, patient_detail } = sale;
  const { business_id } = store.getState().business.business;
  const before = kept.find(isSame) ?? { business_id, owner, person: { customer_detail, patient_detail }, record_id, pages: [] };
  const changed = change ? [{ ...before, ...change, kept_at: Date.now() }] : [];
  setKept([...kept.filter((unsent) => !isSame(unsent)), ...changed]);
  void inTurn(write);
}

function forget(isGone: (unsent: Unsent) => boolean) {
  const now = Date.now();
  // Once more in its turn, for what the last run has left: by then there can be new pages.
  const keepOthers = () => setKept(kept.filter((unsent) => unsent.kept_at > now || !isGone(unsent)));
  keepOthers();
  void inTurn(() => {
    keepOthers();
    return write();
  });
}

/** Its bill is saved, with them or without. */
export const forgetUnsent = (sale: Pick<SaleState, 'begun_at' | 'first_begun_at'>) =>
  forget(({ owner }) => owner.startsWith(`${firstBegun(sale)} `));

/** All data of this business are deleted. */
export const forgetUnsentOfBusiness = (id: number) => forget(({ business_id }) => business_id === id);

const subscribe = (listener: () => void) => {
  void inTurn(() => {});
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** That of the open bill. */
export function useUnsent() {
  const owner = useAppSelector(({ addSale }) => ownerOf(addSale));
  return useSyncExternalStore(subscribe, () => firstOf(owner));
}

// A phone short of memory ends the application while its camera is open. The pages outlast that, each in an item of its
// own: a page has megabytes, and the store would write all of them after each change of the bill.

const ITEM = 'unsentPrescriptions';

type StoredPage = PrescriptionPage & { item?: string };
type Stored = Pick<Unsent, 'business_id' | 'owner' | 'person' | 'record_id' | 'as_read' | 'kept_at'> & { pages: StoredPage[] };

const itemOf = new WeakMap<PrescriptionPage, string>();
let items: string[] = [];
let count = 0;

let last: Promise<void> | undefined;

/** One after the other, and none before what the last run has left is there. A full or broken storage costs only that. */
function inTurn(work: () => Promise<void> | void) {
  last = (last ?? read().catch(() => {})).then(work).catch(() => {});
  return last;
}

async function read() {
  const stored = JSON.parse((await keyValueStore.get(ITEM)) ?? '[]') as Stored[];
  items = stored.flatMap(({ pages }) => pages.flatMap(({ item }) => item ?? []));
  const found: Unsent[] = [];
  for (const { pages, ...unsent } of stored) {
    if (Date.now() - unsent.kept_at > KEPT_MS) continue;
    const whole = (await Promise.all(pages.map(readPage))).filter((page) => page !== null);
    found.push({ ...unsent, pages: whole });
  }
  const isNewer = ({ owner, record_id }: Unsent) => kept.some(isOf(owner, record_id));
  if (found.length > 0) setKept([...found.filter((unsent) => !isNewer(unsent)), ...kept]);
}

async function readPage({ item, ...stored }: StoredPage): Promise<PrescriptionPage | null> {
  if (item === undefined) return stored;
  const data = await keyValueStore.get(item);
  if (!data) return null;
  const page = { ...stored, record_image_url: data, record_image_base64: data };
  itemOf.set(page, item);
  return page;
}

async function write() {
  const stored: Stored[] = [];
  for (const { isSending: _, pages, ...unsent } of kept) {
    if (pages.length === 0) continue;
    stored.push({ ...unsent, pages: await Promise.all(pages.map(writePage)) });
  }
  if (stored.length > 0) await keyValueStore.set(ITEM, JSON.stringify(stored));
  else if (items.length > 0) await keyValueStore.remove(ITEM);
  const used = stored.flatMap(({ pages }) => pages.flatMap(({ item }) => item ?? []));
  await Promise.all(items.filter((item) => !used.includes(item)).map((item) => keyValueStore.remove(item)));
  items = used;
}

async function writePage(page: PrescriptionPage): Promise<StoredPage> {
  const { record_image_base64: data, ...stored } = page;
  if (!data) return page;
  let item = itemOf.get(page);
  if (!item) {
    count += 1;
    item = `${ITEM} ${Date.now()} ${count}`;
    await keyValueStore.set(item, data);
    itemOf.set(page, item);
  }
  return { ...stored, record_image_url: '', item };
}
