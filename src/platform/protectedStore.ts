import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';

/** Short secrets by name, encrypted under a key that the system's key store holds. */
export const protectedStore = {
  get: (name: string): Promise<string | null> => getItemAsync(name),
  set: (name: string, text: string): Promise<void> => setItemAsync(name, text),
  remove: (name: string): Promise<void> => deleteItemAsync(name),
};
