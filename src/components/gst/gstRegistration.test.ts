/*
 * Checks which type a form opens with, and how the PAN follows the GSTIN through typing and a
 * change of type.
 */
import { chooseType, enterGstin, GstRegistrationType, isGstinGood, startGstForm } from './gstRegistration';

describe('the registration for GST', () => {
  const gstin = '27AAXPK4821M1Z5';

  // Without a PAN the form opens as registered, even when nothing is known. With one, composition
  // goes before the question whether there is a GSTIN.
  test.each([
    [{}, GstRegistrationType.gstRegistered],
    [{ pan: 'AAXPK4821M' }, GstRegistrationType.nonGstRegistered],
    [{ pan: 'AAXPK4821M', gstin: gstin }, GstRegistrationType.gstRegistered],
    [{ pan: 'AAXPK4821M', isComposition: true }, GstRegistrationType.ucs],
  ])('of %j opens as type %i', (details, type) => {
    expect(startGstForm(details).type).toBe(type);
  });

  test('the PAN follows a whole GSTIN, and stays when the registration is given up', () => {
    const whole = enterGstin(startGstForm({}), gstin.toLowerCase());
    expect(whole.pan).toBe('AAXPK4821M');
    // One character less, 14 of 15, clears the PAN instead of leaving one that no longer belongs
    // to the number.
    const short = enterGstin(whole, gstin.slice(0, -1));
    expect(short.pan).toBeUndefined();
    expect(isGstinGood(short)).toBe(false);
    const without = chooseType(whole, GstRegistrationType.nonGstRegistered);
    expect(without).toMatchObject({ gstin: undefined, pan: 'AAXPK4821M', isComposition: false });
    expect(isGstinGood(without)).toBe(true);
  });
});
