// The store itself imports from the single files: `permissions` reads the store, which would make a cycle.
export * from './base64';
export * from './dates';
export * from './money';
export * from './permissions';
export * from './scheme';
export * from './text';
