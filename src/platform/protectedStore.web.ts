import { browserRecords } from './browserRecords';

type Sealed = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer };

const KEY = 'protected:key';
let key: Promise<CryptoKey> | undefined;

/** The page can use this key but never read it. One promise: two first writes must not make two keys. */
const getKey = () =>
  (key ??= (async () => {
    const stored = (await browserRecords.get(KEY)) as CryptoKey | undefined;
    if (stored) return stored;
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    await browserRecords.set(KEY, made);
    return made;
  })());

const sealedStore = {
  async get(name: string) {
    const sealed = (await browserRecords.get(`protected:${name}`)) as Sealed | undefined;
    if (!sealed) return null;
    const data = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, await getKey(), sealed.data);
    return new TextDecoder().decode(data);
  },
  async set(name: string, text: string) {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const bytes = new TextEncoder().encode(text);
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await getKey(), bytes);
    await browserRecords.set(`protected:${name}`, { iv, data });
  },
  remove: (name: string) => browserRecords.remove(`protected:${name}`),
};

const texts = new Map<string, string>();
const memoryStore: typeof sealedStore = {
  get: async (name) => texts.get(name) ?? null,
  set: async (name, text) => void texts.set(name, text),
  remove: async (name) => void texts.delete(name),
};

// Over plain http from another machine a browser cannot encrypt: there the secrets last as long as the page.
export const protectedStore = globalThis.crypto?.subtle ? sealedStore : memoryStore;
