import { browserRecords } from './browserRecords';

// Not localStorage: it ends at five million characters and blocks the page while it writes.
export const keyValueStore = {
  get: async (name: string) => ((await browserRecords.get(name)) as string | undefined) ?? null,
  set: (name: string, text: string) => browserRecords.set(name, text),
  remove: (name: string) => browserRecords.remove(name),
};
