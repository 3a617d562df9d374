/**
 * What the phone keeps by name, also over `jest.resetModules`, as over a new start of the application. For
 * `jest.mock('@/platform/keyValueStore', () => require('@test/disk'))`.
 */
export const disk = ((globalThis as { disk?: Map<string, string> }).disk ??= new Map<string, string>());

export const keyValueStore = {
  get: async (name: string) => disk.get(name) ?? null,
  set: async (name: string, text: string) => void disk.set(name, text),
  remove: async (name: string) => void disk.delete(name),
  names: async () => [...disk.keys()],
};
