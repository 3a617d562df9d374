/*
 * Checks that a stored passcode text accepts its own PIN, hides it, names its user and refuses
 * damaged forms.
 */
import { createPasscodeCheck, numberOfPasscode, verifyPasscode } from './passcode';

test('a check value accepts its own MPIN only, and no two are alike', async () => {
  const [check, other] = await Promise.all([
    createPasscodeCheck('0420', '9000000001'),
    createPasscodeCheck('0420', '9000000001'),
  ]);
  expect(check).not.toBe(other);
  expect(check.split('$')).not.toContain('0420');
  const accepted = await Promise.all(['0420', '0421', '420', ''].map((pin) => verifyPasscode(pin, check)));
  expect(accepted).toEqual([true, false, false, false]);
  expect(numberOfPasscode(check)).toBe('9000000001');

  const [kind, cost, salt, hash] = check.split('$');
  expect(salt.length).toBeGreaterThanOrEqual(32);
  // The first two lack the hash or the salt and fail the pattern. The third fits it, but scrypt
  // throws, as a cost must be a power of two.
  const incomplete = [`${kind}$${cost}$${salt}$`, `${kind}$${cost}$$${hash}`, `${kind}$3$${salt}$${hash}`];
  const malformed = [undefined, '', '0420', ...incomplete];
  for (const value of malformed) expect(await verifyPasscode('0420', value)).toBe(false);
});
