import * as Crypto from 'expo-crypto';

/** Random bytes fit for salts and keys. */
export const randomBytes = (length: number): Uint8Array => Crypto.getRandomBytes(length);

/** A random UUID, version 4. */
export const randomUUID = (): string => Crypto.randomUUID();
