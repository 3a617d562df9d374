/*
 * Checks that the persistor brings the state back after a restart, using the real reducers on a
 * disk made of two maps. Typically a test starts a store on a disk, dispatches, awaits `flush` and
 * starts another store on the same maps, which plays the restarted app. The hook `beforeChange`
 * lets a test hold, fail, count or record changes of the disk. `start` awaits the restoring,
 * because until then the persistor neither hears changes nor writes.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';

import { addUpdateProduct, updateAddSaleState } from './addSale';
import { setApplicationDeepLink, setDraftCount } from './application';
import { initialBusinessState, updateBusiness } from './business';
import { loginDevice, setIsAuthenticated, updatePasscode } from './device';
import { updatePassport } from './passport';
import { createPersistor, restorable } from './persistor';
import { reducers } from './reducers';

type Disk = { common: Map<string, string>; protected: Map<string, string> };

const newDisk = (): Disk => ({ common: new Map(), protected: new Map() });

/**
 * `beforeChange` runs before the map is touched: while its promise is open the write hangs, and
 * when it rejects the map keeps its old content. Reads do not pass through it.
 */
const storeOn = (items: Map<string, string>, beforeChange: () => Promise<void> | void) => ({
  get: async (name: string) => items.get(name) ?? null,
  set: async (name: string, text: string) => {
    await beforeChange();
    items.set(name, text);
  },
  remove: async (name: string) => {
    await beforeChange();
    items.delete(name);
  },
});

/** Starts the application's state anew on what the disk holds. */
async function start(disk: Disk, beforeChange: () => Promise<void> | void = () => {}) {
  const store = configureStore({
    reducer: restorable(combineReducers(reducers)),
    // The serializable check would report the `Date` that the first test puts into an action.
    middleware: (standard) => standard({ serializableCheck: false, immutableCheck: false }),
  });
  const persistor = createPersistor(store, {
    keyValueStore: storeOn(disk.common, beforeChange),
    protectedStore: storeOn(disk.protected, beforeChange),
    // In the foreground a change waits for a timer, so tests call `flush` to have it written at
    // once.
    isInBackground: () => false,
  });
  await persistor.restored;
  return { store, persistor, state: () => store.getState() };
}

/**
 * Tokens and check value carry the name of their owner, so a test can tell whose secret lies on
 * the disk.
 */
const openBusiness = (name: string, id: number) => [
  updatePassport({ auth_token: `auth of ${name}`, access_token: `access of ${name}` }),
  updatePasscode(`check of ${name}`),
  updateBusiness({
    ...initialBusinessState,
    business: { ...initialBusinessState.business, business_id: id, business_name: name },
  }),
  setIsAuthenticated(true),
  loginDevice(),
];

// Runs after a failed test too, so a faked clock cannot reach the next one.
afterEach(() => jest.useRealTimers());

test('a restart brings everything back, with the secrets kept apart', async () => {
  const disk = newDisk();
  const first = await start(disk);
  openBusiness('Asha', 7).forEach(first.store.dispatch);
  // The name holds the very marks that separate members in JSON, so splitting the item without
  // regard to escapes would cut it apart.
  const line = { batch_id: 1, name: 'Bravanox "650" \\ ₹5 "," ":" \u2028 😀', gone: undefined };
  first.store.dispatch(addUpdateProduct({ business: { business_type_id: 1 }, batchDetail: line }));
  const due = new Date(0);
  first.store.dispatch(updateAddSaleState({ sale_detail: { sale_invoice_no: 'S-1', sale_due_date: due } }));
  await first.persistor.flush();

  const second = await start(disk);
  // JSON drops undefined members and turns dates into texts, so the expected state has to go the
  // same way.
  const before = JSON.parse(JSON.stringify(first.state()));
  expect(second.state()).toEqual({ ...before, device: { ...before.device, isAuthenticated: false } });
  expect(second.state().passport.access_token).toBe('access of Asha');
  expect(second.state().device).toMatchObject({ passcode: 'check of Asha', logged_in: true });

  // Texts that were not made anew must still be whole.
  second.store.dispatch(setDraftCount({ sale_draft_count: 3 }));
  // Taken before the link is set, so the third start must equal the state without it.
  const kept = JSON.parse(JSON.stringify(second.state()));
  // A link that waits for the unlock is none of the next run's.
  second.store.dispatch(setApplicationDeepLink({ deepLinkPresent: true, deepLinkUrl: 'x' }));
  await second.persistor.flush();
  expect((await start(disk)).state()).toEqual(kept);

  const item = disk.common.get('persist:root') ?? '';
  expect(item).not.toMatch(/auth of|access of|check of/);
  // The item is JSON whose members are JSON texts themselves, hence the two parses.
  expect(JSON.parse(JSON.parse(item).addSale).products_sold[0].name).toBe(line.name);
});

test('a billed line is stored without the batches among which it was chosen', async () => {
  const disk = newDisk();
  const first = await start(disk);
  const line = { batch_id: 1, qty_packs: 2 };
  first.store.dispatch(updateAddSaleState({ products_sold: [{ ...line, batches: [{ batch_id: 1 }, { batch_id: 2 }] }] }));
  await first.persistor.flush();
  expect((await start(disk)).state().addSale.products_sold).toEqual([line]);
});

test('nothing is written before the stored state is back, however long that takes', async () => {
  const disk = newDisk();
  const first = await start(disk);
  openBusiness('Asha', 7).forEach(first.store.dispatch);
  await first.persistor.flush();

  let deliver: (item: string) => void = () => {};
  const slowStore = {
    ...storeOn(disk.common, () => {}),
    // The read stays open until the test calls `deliver`.
    get: () => new Promise<string | null>((resolve) => (deliver = resolve)),
  };
  const store = configureStore({ reducer: restorable(combineReducers(reducers)) });
  const persistor = createPersistor(store, {
    keyValueStore: slowStore,
    protectedStore: storeOn(disk.protected, () => {}),
    // In the background a change is written without a timer, so a write that came too early would
    // show at once.
    isInBackground: () => true,
  });
  const heard = jest.fn();
  persistor.subscribe(heard);
  const item = disk.common.get('persist:root') as string;
  // Puts the initial business into the store while the read is open; written now, it would replace
  // Asha on the disk.
  store.dispatch(updateBusiness(initialBusinessState));
  await persistor.flush();
  expect([persistor.isRestored(), heard.mock.calls.length, disk.common.get('persist:root')]).toEqual([false, 0, item]);

  deliver(item);
  await persistor.restored;
  expect([persistor.isRestored(), heard.mock.calls.length]).toEqual([true, 1]);
  expect(store.getState().business.business.business_name).toBe('Asha');
});

test('what cannot be read is kept aside and costs no other slice', async () => {
  const disk = newDisk();
  // `business` breaks off and fails to parse, `events` parses but is an object where the fresh
  // state has a list, and `recentSearches` is whole.
  const damaged = JSON.stringify({
    business: '{"business":',
    events: '{"no":"list"}',
    recentSearches: '{"recent_search_global":["a"]}',
  });
  disk.common.set('persist:root', damaged);
  const { store, persistor, state } = await start(disk);
  expect(state()).toMatchObject({
    business: initialBusinessState,
    events: [],
    recentSearches: { recent_search_global: ['a'] },
  });
  // The old item is set aside only when a write is about to replace it, so the test needs a change
  // first.
  store.dispatch(loginDevice());
  await persistor.flush();
  expect(disk.common.get('persist:root.unreadable')).toBe(damaged);
  expect((await start(disk)).state().device.logged_in).toBe(true);

  // No member can be split off from this, so it counts as unreadable as a whole. There is one
  // place for such items, and the newer one takes it.
  disk.common.set('persist:root', 'no item at all');
  const next = await start(disk);
  expect(next.state().device.logged_in).toBe(false);
  next.store.dispatch(loginDevice());
  await next.persistor.flush();
  expect(disk.common.get('persist:root.unreadable')).toBe('no item at all');
});

test('changes made while a write is on its way are in the storage in the end, also after a failure', async () => {
  const disk = newDisk();
  let writes: (() => void)[] = [];
  let fails = false;
  // Each write hangs until its entry in `writes` is called. `fails` is read at the time of the
  // write, so the test can switch it later.
  const { store, persistor } = await start(disk, () =>
    fails ? Promise.reject(new Error('full')) : new Promise<void>((done) => writes.push(done)),
  );
  const typed = async (text: string) => {
    store.dispatch(updateAddSaleState({ sale_detail: { sale_invoice_no: text } }));
    void persistor.flush();
    // `setImmediate` comes after the promise steps that are ready, so the write has got as far as
    // it can.
    await new Promise(setImmediate);
  };
  await typed('1');
  await typed('12');
  await typed('123');
  // The first write is still open, and the flushes for 12 and 123 queue behind it.
  expect(writes).toHaveLength(1);
  // Finishing one write lets the next begin and add its own entry. The second takes the state of
  // its moment, 123, so the third finds nothing new.
  while (writes.length > 0) {
    const [next, ...others] = writes;
    writes = others;
    next();
    await new Promise(setImmediate);
  }
  const stored = async () => (await start(disk)).state().addSale.sale_detail.sale_invoice_no;
  expect(await stored()).toBe('123');

  fails = true;
  // The persistor swallows the failure but goes on treating the item as not current.
  await typed('1234');
  fails = false;
  // A change of another slice is enough to carry 1234 along, since the item is written as a whole.
  store.dispatch(loginDevice());
  const done = persistor.flush();
  await new Promise(setImmediate);
  writes.forEach((finish) => finish());
  await done;
  expect(await stored()).toBe('1234');
});

test('quick changes are written together, and long typing does not hold them back', async () => {
  const disk = newDisk();
  const changes = jest.fn();
  const { store } = await start(disk, changes);
  jest.useFakeTimers();
  const type = async (milliseconds: number) => {
    for (let passed = 0; passed < milliseconds; passed += 100) {
      store.dispatch(updateAddSaleState({ sale_detail: { sale_invoice_no: String(passed) } }));
      await jest.advanceTimersByTimeAsync(100);
    }
  };
  // The changes at 0, 100 and so on up to 400 ms each put the write off to 500 ms after
  // themselves, so it is due at 900.
  await type(500);
  expect(changes).toHaveBeenCalledTimes(0);
  await jest.advanceTimersByTimeAsync(400);
  expect(changes).toHaveBeenCalledTimes(1);
  // Typing leaves no 500 ms of quiet, so the limit of 3000 ms decides: writes fall at 3000 and
  // 6000 of these 7000 ms, and with the first they make three.
  await type(7000);
  expect(changes).toHaveBeenCalledTimes(3);
});

test('a kill between any two steps never leaves one business beside the tokens of another', async () => {
  const disk = newDisk();
  const moments: Disk[] = [];
  // The maps are copied because the disk goes on changing. Running before each change and after
  // each step, this records the disk between any two changes.
  const keepMoment = () => void moments.push({ common: new Map(disk.common), protected: new Map(disk.protected) });
  const { store, persistor } = await start(disk, keepMoment);

  // From Asha to Bala three secrets are removed, the item is set and three secrets are set: seven
  // moments, and one more after the flush.
  const steps = [
    openBusiness('Asha', 7),
    openBusiness('Bala', 8),
    // the log-out
    [
      updateBusiness(initialBusinessState),
      updatePassport({ access_token: undefined, auth_token: undefined }),
      updatePasscode(''),
    ],
    openBusiness('Chitra', 9),
  ];
  for (const actions of steps) {
    actions.forEach(store.dispatch);
    await persistor.flush();
    keepMoment();
  }
  expect(disk.protected.size).toBe(3);

  const owners = new Set<string>();
  for (const moment of moments) {
    const { business, passport, device } = (await start(moment)).state();
    const name = business.business.business_name;
    for (const secret of [passport.access_token, passport.auth_token, device.passcode]) {
      // A missing secret is allowed at any moment, one of another business is not.
      if (secret) expect(secret).toMatch(new RegExp(`of ${name}$`));
    }
    // Holds because the check value is written before the tokens and removed after them.
    if (passport.auth_token || passport.access_token) expect(device.passcode).toBeTruthy();
    owners.add(passport.access_token ?? 'nobody');
  }
  // A set keeps the order of first entry, so the log-out adds no second `nobody`.
  expect([...owners]).toEqual(['nobody', 'access of Asha', 'access of Bala', 'access of Chitra']);
});
