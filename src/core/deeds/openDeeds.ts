import { useSyncExternalStore } from 'react';

import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { keyValueStore } from '@/platform/keyValueStore';
import { rnPersistor, store } from '@/store';
import type { Identifier } from '@/store/types';
import { KEPT_MS } from '@/store/unsavedBills';

/**
 * Whom a deed is with. The id tells him apart: a name can change, or be another's too. The text only follows the line where
 * that is shown: "from Asha".
 */
export type DeedParty = { id: string; text?: string };
export const deedParty = (kind: string, id: Identifier | undefined, text?: string): DeedParty => ({
  id: `${kind} ${id}`,
  text,
});

/** Something that was sent to be added, while its user may type it again. */
export type OpenDeed = {
  /** Of the form or bill that it began with. */
  id: string;
  kind: string;
  business: string;
  /** What the user knows it by: "₹400", "6 packs of GF85277". */
  line: string;
  party?: DeedParty;
  /** By which the back end knows `request` again. It belongs to that one, word for word. */
  key: string;
  request: object;
  /** As it was typed last, if that is to follow as a change. */
  typed?: object;
  /**
   * How far it has come, by what answers have told; missing while there was none. `added`: the record is as `request` has it, and
   * what was typed since is to follow. `changed`: that was sent, and the record may be as either has it. `done`: it is as it was
   * typed last.
   */
  state?: 'added' | 'changed' | 'done';
  /** The record, as the last answer to it has named it. */
  saved?: object;
  /** As `request` has made it. All corrections name this one, so that a lost one is known again. */
  as_read?: unknown;
  /** Later forms of which the user has said that they are the same, each with a mark of what it held then. */
  sameForms?: Record<string, string>;
  /** Its answer did not come at once: its user may have typed it again. */
  isLate?: true;
  /** When its user saw what was saved. What he begins from then on is another one. */
  shown_at?: number;
  /** Its own form has shown that, too, or was left: what is saved there from now on is another one. */
  isLeft?: true;
  /** When it was sent first. A card terminal is asked anew each time. */
  tried_at: number;
};

/** Until what the user sees of a success is stored as well, the process can still be killed. */
const SETTLED_AFTER_MS = 1000;
const ITEM = 'deed ';

let deeds: readonly OpenDeed[] = [];
const listeners = new Set<() => void>();

function put(id: string, deed?: OpenDeed) {
  const others = deeds.filter((other) => other.id !== id);
  deeds = deed ? [...others, deed] : others;
  listeners.forEach((listener) => listener());
}

/** A full or broken storage costs only that a deed is not known again after a new start. */
const quietly = (work: Promise<unknown>) =>
  work.then(
    () => {},
    () => {},
  );

/** As it is known by now. */
function write(id: string) {
  const deed = deeds.find((one) => one.id === id);
  return quietly(deed ? keyValueStore.set(ITEM + id, JSON.stringify(deed)) : keyValueStore.remove(ITEM + id));
}

async function read() {
  const names = (await keyValueStore.names()).filter((name) => name.startsWith(ITEM));
  for (const name of names) {
    const deed = JSON.parse((await keyValueStore.get(name)) ?? 'null') as OpenDeed | null;
    if (!deed) continue;
    if (Date.now() - deed.tried_at > KEPT_MS) await keyValueStore.remove(name);
    else if (!deeds.some(({ id }) => id === deed.id)) put(deed.id, deed);
  }
}

let reading: Promise<void> | undefined;
/** Those that the last run has left: before a save, and as soon as somebody wants to know of one. */
export const readDeeds = () => (reading ??= quietly(read()));

/**
 * Of whom it is: the same user does not see in one business what he has done in another, and nobody else sees it at all. Before he
 * has a business his number tells him apart.
 */
export function currentBusiness() {
  const { business, business_user } = store.getState().business;
  return `${business.business_id}/${business.business_user_id ?? business_user.business_user_mobile_number}`;
}

const isKept = ({ business, tried_at }: OpenDeed) => business === currentBusiness() && Date.now() - tried_at < KEPT_MS;

/** The name of a bill's form tells when that was begun; any other is as new as what is saved on it. */
export const begunOf = (form: string) => Number(/ (\d+)$/.exec(form)?.[1] ?? Date.now());

/** Those that go on with it. */
export const formsOf = ({ id, isLeft, sameForms = {} }: OpenDeed) => [...(isLeft ? [] : [id]), ...Object.keys(sameForms)];

export const findDeed = (id: string) => deeds.find((deed) => formsOf(deed).includes(id) && isKept(deed));

/** For what is found by something else than its form, as the collection of a card terminal by its bill. */
export const findDeeds = (kind: string) => deedsToCompare(kind).filter((deed) => formsOf(deed).length > 0);
/** Whatever can have been typed again, also where no form goes on with it. */
export const deedsToCompare = (kind: string) => deeds.filter((deed) => deed.kind === kind && isKept(deed));

/** Resolves when it is written down: a process that is killed later knows it again. */
export function keepDeed(deed: OpenDeed) {
  put(deed.id, deed);
  return write(deed.id);
}

/**
 * These speak of the session, or of a path that nobody knows, as a server that is just starting says, too. A missing right (403)
 * comes after the look: what was carried out then is answered again.
 */
const WITHOUT_A_LOOK = [401, 404, 409];

/** Whether a reply tells that it was not carried out. Sent again, it can be refused without a look at the first time. */
export const isRefused = (reply: APIResponse<object>, isRepetition: boolean) =>
  reply.statusCode !== 200 && !isUnanswered(reply) && !(isRepetition && WITHOUT_A_LOOK.includes(reply.statusCode));

export function forgetDeed(id: string) {
  put(id);
  return write(id);
}

/** Its user has seen the outcome. Where he `hasWaited` for that, and it came at once, he has not typed it again before. */
export function settleDeed(id: string, hasWaited = false) {
  const deed = deeds.find((one) => one.id === id);
  if (!deed || formsOf(deed).length === 0) return;
  const { shown_at = Date.now() } = deed;
  put(id, hasWaited && !deed.isLate ? undefined : { ...deed, shown_at, isLeft: true, sameForms: undefined });
  setTimeout(() => void rnPersistor.flush().then(() => write(id)), SETTLED_AFTER_MS);
}

/** One party was merged into another: what is open with him is with that one now. */
export async function followMerge(kind: 'customer' | 'distributor', merged: Identifier, remaining: Identifier) {
  await readDeeds();
  const { id } = deedParty(kind, merged);
  const concerned = deeds.filter(({ party }) => party?.id === id);
  await Promise.all(concerned.map((deed) => keepDeed({ ...deed, party: deedParty(kind, remaining, deed.party?.text) })));
}

function subscribe(listener: () => void) {
  void readDeeds();
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** The open deed of a bill, which may be saved already. */
export const useOpenDeed = (id: string) => useSyncExternalStore(subscribe, () => findDeed(id));
