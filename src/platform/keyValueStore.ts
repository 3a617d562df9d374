import Storage from 'expo-sqlite/kv-store';

/** Texts by name, of any length, kept on this device. */
export const keyValueStore = {
  get: (name: string): Promise<string | null> => Storage.getItem(name),
  set: (name: string, text: string): Promise<void> => Storage.setItem(name, text),
  remove: async (name: string): Promise<void> => {
    await Storage.removeItem(name);
  },
  names: (): Promise<string[]> => Storage.getAllKeys(),
};
