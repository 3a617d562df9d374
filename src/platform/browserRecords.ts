const TABLE = 'records';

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

/** Runs one request and resolves with its result once that is stored. */
async function run(
  mode: IDBTransactionMode,
  inDatabase: (table: IDBObjectStore) => IDBRequest,
  inMemory: () => unknown,
): Promise<unknown> {
  const opened = await (database ??= open());
  if (!opened) return inMemory();
  return new Promise((resolve, reject) => {
    const transaction = opened.transaction(TABLE, mode);
    const request = inDatabase(transaction.objectStore(TABLE));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error ?? new Error('The browser refused to store'));
    // Without it a page that closes now loses the write.
    transaction.commit?.();
  });
}

/**
 * Values by name in the browser's database, of any size. Where the browser refuses a database (a private
 * window, a setting) they live in memory, so that the application works as long as the page is open.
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
