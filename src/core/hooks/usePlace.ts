/*
 * Finds the place behind a pin code. `findPlace` asks the back end and keeps the exact match;
 * `usePlace` runs it through `useCodeLookUp`, and at mounting asks for a given code that came
 * without its place.
 */
import { useEffect, useEffectEvent } from 'react';

import { getPincodes, PINCODE_LENGTH, type Pincode } from '@/api/geography';
import { useCodeLookUp, type LookedUp } from './useCodeLookUp';

export type Place = Pick<Pincode, 'pincode_id' | 'district_name' | 'state_name'>;

async function findPlace(code: string): Promise<LookedUp<Place>> {
  if (code.length !== PINCODE_LENGTH) return {};
  const { statusCode, data, message } = await getPincodes(code);
  if (statusCode !== 200) return { failure: message };
  // The search also finds codes that only begin with the text.
  return { found: data.pincodes?.findLast(({ pincode }) => String(pincode) === code) };
}

/** The place of the pin code in a form. */
export function usePlace(given: { code: string; found?: Place }, onUnknown?: () => void) {
  const place = useCodeLookUp(findPlace, given, ({ found, failure }, code) => {
    // A failed request proves nothing about the code, and a shorter one was never asked for:
    // neither counts as unknown.
    if (!found && failure === undefined && code.length === PINCODE_LENGTH) onUnknown?.();
  });
  const askForGiven = useEffectEvent(() => {
    if (given.code && !given.found) void place.ask(given.code);
  });
  useEffect(() => askForGiven(), []);
  return place;
}
