import { scryptAsync } from '@noble/hashes/scrypt.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';

import { randomBytes } from '@/platform/random';

/** About a second on a cheap phone. Each check value names its own cost, so this can be raised. */
const COST = 2048;

/** Works in short turns, so that the screen stays alive. */
const hashOf = (pin: string, salt: Uint8Array, cost: number) => scryptAsync(pin, salt, { N: cost, r: 8, p: 1, dkLen: 32 });

const FORM = /^scrypt\$(\d+)\$([0-9a-f]{32,})\$([0-9a-f]{64})(?:\$(.*))?$/;

/**
 * The text to store in place of an MPIN: "scrypt$cost$salt$hash$number". The mobile number of the user who chose the
 * MPIN stands in the same text, so that it can never unlock the sign-in of anybody else.
 */
export async function createPasscodeCheck(pin: string, mobileNumber: string): Promise<string> {
  const salt = randomBytes(16);
  return ['scrypt', COST, bytesToHex(salt), bytesToHex(await hashOf(pin, salt, COST)), mobileNumber].join('$');
}

/** Whose sign-in the MPIN unlocks. Nobody's, if an older build has stored it. */
export const numberOfPasscode = (check: string | undefined) => FORM.exec(check ?? '')?.[4];

/** Whether the check value was made from this MPIN. An empty or malformed one accepts nothing. */
export async function verifyPasscode(pin: string, check: string | undefined): Promise<boolean> {
  const [, cost, salt, expected] = FORM.exec(check ?? '') ?? [];
  if (!expected) return false;
  try {
    const hash = await hashOf(pin, hexToBytes(salt), Number(cost));
    // Every byte is compared, so that the time taken tells nothing about the hash.
    return hexToBytes(expected).reduce((difference, byte, at) => difference | (byte ^ hash[at]), 0) === 0;
  } catch {
    return false; // a damaged cost or salt
  }
}
