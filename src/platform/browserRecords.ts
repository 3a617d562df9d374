import { isTabLeft } from './otherTabs';

const TABLE = 'records';

type Name = string | [name: string, part: number];

const memory = new Map<string, unknown>();
let database: Promise<IDBDatabase | null> | undefined;

const open = () =>
  new Promise<IDBDatabase | null>((resolve) => {
    try {
      const request = indexedDB.open('orvanta', 1);
      request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
      request.onerror = () => resolve(null);
      request.onsuccess = () => {
        // The browser closes it when the user deletes the page's data: the next call opens a new one.
        request.result.onclose = () => (database = undefined);
        resolve(request.result);
      };
    } catch {
      resolve(null);
    }
  });

/** Does all of `work` or nothing of it, and resolves with its request's result once that is stored. */
async function run(
  mode: IDBTransactionMode,
  work: (table: IDBObjectStore) => IDBRequest,
  inMemory: () => unknown,
): Promise<unknown> {
  const opened = await (database ??= open());
  if (isTabLeft.get()) return new Promise(() => {});
  if (!opened) return inMemory();
  return new Promise((resolve, reject) => {
    const transaction = opened.transaction(TABLE, mode);
    const request = work(transaction.objectStore(TABLE));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error ?? new Error('The browser refused to store'));
  });
}

const PART_LENGTH = 100_000;
const partsOf = (name: string) => IDBKeyRange.bound([name], [name, Infinity]);

/** Storing a megabyte at once can be felt while typing, so each part has a turn of its own. */
function putParts(table: IDBObjectStore, name: string, text: string, at = 0) {
  const key: Name = [name, at];
  const request = table.put(text.slice(at, at + PART_LENGTH), key);
  const next = at + PART_LENGTH;
  if (next >= text.length) table.transaction.commit?.(); // else a page that closes now would lose it
  else if (document.hidden) putParts(table, name, text, next); // there may be no further turn
  else request.onsuccess = () => putParts(table, name, text, next);
}

/**
 * Values by name in the browser's database. Where the browser refuses a database (a private window, a setting)
 * they live in memory, so that the application works as long as the page is open.
 */
export const browserRecords = {
  get: (name: string) =>
    run(
      'readonly',
      (table) => table.get(name),
      () => memory.get(name),
    ),
  async set(name: string, value: unknown) {
    await run(
      'readwrite',
      (table) => table.put(value, name),
      () => memory.set(name, value),
    );
  },
  async remove(name: string) {
    await run(
      'readwrite',
      (table) => table.delete(name),
      () => memory.delete(name),
    );
  },
};

/** The same for texts of any length. */
export const browserTexts = {
  async get(name: string) {
    const parts = await run(
      'readonly',
      (table) => table.getAll(partsOf(name)),
      () => memory.get(name) ?? [],
    );
    return (parts as string[]).length > 0 ? (parts as string[]).join('') : null;
  },
  async set(name: string, text: string) {
    await run(
      'readwrite',
      (table) => {
        const request = table.delete(partsOf(name));
        putParts(table, name, text);
        return request;
      },
      () => memory.set(name, [text]),
    );
  },
  async remove(name: string) {
    await run(
      'readwrite',
      (table) => table.delete(partsOf(name)),
      () => memory.delete(name),
    );
  },
  async names() {
    const keys = (await run(
      'readonly',
      (table) => table.getAllKeys(),
      () => [...memory.keys()],
    )) as Name[];
    return [...new Set(keys.map((key) => (typeof key === 'string' ? key : key[0])))];
  },
};
