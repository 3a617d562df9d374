import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

type LongLink = {
  link: string;
  domainUriPrefix: string;
  /** Which application opens it, from which version on. */
  android: { packageName: string; minimumVersion: string };
  suffix: 'SHORT';
};

const CODE_LENGTH = 12;

/**
 * A short address for a long one, the same at every call. Only its last piece is used, which the back end stores: no
 * service has to know the rest.
 */
export const buildFirebaseLink = async ({ link, domainUriPrefix }: LongLink): Promise<string> =>
  `${domainUriPrefix}/${bytesToHex(sha256(utf8ToBytes(link))).slice(0, CODE_LENGTH)}`;
