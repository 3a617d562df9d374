import { createAction, type Action, type Reducer, type Store } from '@reduxjs/toolkit';

import { keepParsed } from './copyIntoState';
import { joinTexts, splitTexts, stateText } from './stateText';

type State = Record<string, object>;

type TextStore = {
  get: (name: string) => Promise<string | null>;
  set: (name: string, text: string) => Promise<void>;
  remove: (name: string) => Promise<void>;
};

type Surroundings = {
  keyValueStore: TextStore;
  protectedStore: TextStore;
  /** Timers may stand still there, so changes are written at once. */
  isInBackground: () => boolean;
  /** Resolves when nobody else writes any more. */
  turn?: Promise<void>;
};

const ITEM = 'persist:root';
/** Holds the item when it could not be read, so that what was typed can still be recovered. */
const UNREADABLE_ITEM = 'persist:root.unreadable';

/** Kept in protected storage, each in an item of its own, and never in the common item. */
const SECRETS = [
  { slice: 'passport', member: 'access_token' },
  { slice: 'passport', member: 'auth_token' },
  { slice: 'device', member: 'passcode' },
].map((secret) => ({ ...secret, item: `${secret.slice}.${secret.member}` }));

/** What no run takes over from the last one: the user has to unlock again, and links that waited are forgotten. */
const OF_ONE_RUN = {
  device: { isAuthenticated: false },
  application: { deepLinkDetails: { deepLinkPresent: false, deepLinkUrl: '' }, deepLinkNavigationState: { path: '' } },
};

/** A write waits for this much quiet, but no longer than the second. */
const QUIET_MS = 500;
const LONGEST_WAIT_MS = 3000;
/** The longest turn that making texts takes from the screen. */
const TURN_MS = 8;

/** Further down than in other slices lie the lines of a bill, whose texts are there already. */
const DEPTHS: Record<string, number> = { leftBills: 4 };

const restored = createAction<State>('restored');

/** Lets the persistor put stored states in the place of fresh ones. */
export const restorable =
  <S extends object, A extends Action, P>(reducer: Reducer<S, A, P>): Reducer<S, A, P> =>
  (state, action) => {
    const next = reducer(state, action);
    return restored.match(action) ? { ...next, ...action.payload } : next;
  };

const withoutSecrets = (key: string, state: object) => {
  const secrets = SECRETS.filter(({ slice }) => slice === key).map(({ member }) => member);
  if (secrets.length === 0) return state;
  return Object.fromEntries(Object.entries(state).filter(([member]) => !secrets.includes(member)));
};

/** Puts the stored state back into the store, then writes every change of it, later and together. */
export function createPersistor(
  store: Pick<Store<State>, 'getState' | 'dispatch' | 'subscribe'>,
  { keyValueStore, protectedStore, isInBackground, turn }: Surroundings,
) {
  let isRestored = false;
  const listeners = new Set<() => void>();

  /** Each slice's state when its text was made last. */
  const states: State = {};
  const texts: Record<string, string> = {};
  let isItemCurrent = true;
  let isItemUnreadable = false;
  let storedBusiness: string | undefined;
  /** What the protected items hold: undefined for nothing, null where that is not known. */
  let storedSecrets: (string | null | undefined)[];

  async function restore() {
    await turn;
    const [item, ...secrets] = await Promise.all([
      keyValueStore.get(ITEM).catch(() => {
        isItemUnreadable = true;
        return null;
      }),
      ...SECRETS.map((secret) =>
        protectedStore
          .get(secret.item)
          .then((text) => text ?? undefined)
          .catch(() => null),
      ),
    ]);
    storedSecrets = secrets;
    if (item) {
      const found = readItem(item);
      // Secrets without their item are left from another installation or a lost state: they open nothing.
      SECRETS.forEach(({ slice, member }, at) => {
        if (secrets[at]) found[slice] = { ...(found[slice] ?? store.getState()[slice]), [member]: secrets[at] };
      });
      // Before anything is drawn or a link is followed.
      for (const [slice, members] of Object.entries(OF_ONE_RUN)) {
        if (found[slice]) found[slice] = { ...found[slice], ...members };
      }
      store.dispatch(restored(found));
    }
    isRestored = true;
    store.subscribe(writeSoon);
    listeners.forEach((listener) => listener());
  }

  function readItem(item: string) {
    const fresh = store.getState();
    const found: State = {};
    const stored = Object.entries(splitTexts(item));
    isItemUnreadable = stored.length === 0;
    for (const [key, text] of stored) {
      if (!(key in fresh)) continue;
      try {
        const state = JSON.parse(JSON.parse(`"${text}"`) as string) as object | null;
        if (typeof state !== 'object' || !state || Array.isArray(state) !== Array.isArray(fresh[key])) {
          throw new TypeError(`"${key}" is no state`);
        }
        keepParsed(state);
        found[key] = state;
        states[key] = state;
        texts[key] = text;
      } catch {
        isItemUnreadable = true;
      }
    }
    storedBusiness = texts.business;
    return found;
  }

  let urgentWrites = 0;
  let endPause = () => {};
  const pause = () =>
    new Promise<void>((resolve) => {
      endPause = resolve;
      setTimeout(resolve, 0);
    });

  async function makeTexts(state: State) {
    let turnEnd = Date.now() + TURN_MS;
    for (const key of Object.keys(state)) {
      if (state[key] === states[key]) continue;
      const work = stateText(withoutSecrets(key, state[key]), DEPTHS[key]);
      let step = work.next();
      while (!step.done) {
        if (urgentWrites === 0 && Date.now() > turnEnd) {
          await pause();
          turnEnd = Date.now() + TURN_MS;
        }
        step = work.next();
      }
      states[key] = state[key];
      texts[key] = step.value as string;
      isItemCurrent = false;
    }
  }

  /**
   * The process can be killed between any two steps. So that one user's tokens never lie beside another's
   * business, secrets that are gone or that belong to another business go first, and new ones come last; and
   * the MPIN's check value is there whenever a token is.
   */
  async function write() {
    const state = store.getState();
    await makeTexts(state);
    const secrets = SECRETS.map(({ slice, member }) => (state[slice] as Record<string, string>)[member] || undefined);

    const isOtherBusiness = texts.business !== storedBusiness;
    for (const [at, { item }] of SECRETS.entries()) {
      const isStale = storedSecrets[at] !== undefined && storedSecrets[at] !== secrets[at];
      if (!isStale || (secrets[at] && !isOtherBusiness)) continue;
      await protectedStore.remove(item);
      storedSecrets[at] = undefined;
    }
    if (!isItemCurrent) {
      if (isItemUnreadable) await keepUnreadable();
      await keyValueStore.set(ITEM, joinTexts(texts));
      isItemCurrent = true;
      storedBusiness = texts.business;
    }
    for (const [at, { item }] of [...SECRETS.entries()].reverse()) {
      const secret = secrets[at];
      if (!secret || storedSecrets[at] === secret) continue;
      await protectedStore.set(item, secret);
      storedSecrets[at] = secret;
    }
  }

  async function keepUnreadable() {
    const item = await keyValueStore.get(ITEM);
    if (item) await keyValueStore.set(UNREADABLE_ITEM, item);
    isItemUnreadable = false;
  }

  let timer: ReturnType<typeof setTimeout> | undefined;
  let waitingSince: number | undefined;
  let lastWrite = Promise.resolve();

  /** One write after the other, each with the state of its own moment: an older one can never end last. */
  function writeNext() {
    clearTimeout(timer);
    waitingSince = undefined;
    // What a failed write left undone is still marked so, and done with the next change.
    lastWrite = lastWrite.then(write).catch(() => {});
    return lastWrite;
  }

  function writeSoon() {
    if (isInBackground()) return void flush();
    const now = Date.now();
    waitingSince ??= now;
    clearTimeout(timer);
    timer = setTimeout(() => void writeNext(), Math.min(QUIET_MS, waitingSince + LONGEST_WAIT_MS - now));
  }

  async function flush() {
    if (!isRestored) return;
    urgentWrites += 1;
    endPause();
    await writeNext();
    urgentWrites -= 1;
  }

  return {
    /** Resolves when the stored state is back in the store, however long reading it takes. */
    restored: restore(),
    isRestored: () => isRestored,
    /** Calls the listener when that changes: the two fit React's `useSyncExternalStore`. */
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    /** Writes now what changed so far; resolves when it is stored. */
    flush,
  };
}
