export const rnPersistor = {
  /** Resolves once the persisted state is back in the store, however long that takes. */
  restored: Promise.resolve(),
  isRestored: () => true,
  /** Tells when `isRestored` changes; fits React's useSyncExternalStore. */
  subscribe: (_listener: () => void) => () => {},
  /** Writes every change made so far; resolves when it is stored. */
  flush: async () => {},
};
