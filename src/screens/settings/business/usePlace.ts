import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getPincodes, PINCODE_LENGTH, type Pincode } from '@/api/geography';

export type Place = Pick<Pincode, 'pincode_id' | 'district_name' | 'state_name'>;
/** Without `place` nobody knows the code, unless the look-up has failed. */
type Answer = { place?: Place; failure?: string };

async function find(code: string): Promise<Answer> {
  if (code.length !== PINCODE_LENGTH) return {};
  const { statusCode, data, message } = await getPincodes(code);
  if (statusCode !== 200) return { failure: message };
  // The search also finds codes that only begin with the text.
  return { place: data.pincodes?.findLast(({ pincode }) => String(pincode) === code) };
}

/**
 * The place of the pin code in a form. With each change of the code the last place is gone, and only the answer for the
 * code in the field counts. A save asks `settle`, which waits for that answer.
 */
export function usePlace(given: { code: string; place?: Place }, onUnknown: () => void) {
  const [shown, setShown] = useState(given);
  const newest = useRef({ code: given.code, answer: Promise.resolve<Answer>({ place: given.place }) });

  const ask = (code: string) => {
    const entry = { code, answer: find(code) };
    newest.current = entry;
    void entry.answer.then(({ place, failure }) => {
      if (newest.current !== entry) return;
      setShown({ code, place });
      if (!place && failure === undefined && code.length === PINCODE_LENGTH) onUnknown();
    });
    return entry.answer;
  };
  const askForGiven = useEffectEvent(() => {
    if (given.code && !given.place) void ask(given.code);
  });
  useEffect(() => askForGiven(), []);

  const settle = async (): Promise<Answer & { code: string }> => {
    const entry = newest.current;
    let answer = await entry.answer;
    if (entry !== newest.current) return settle();
    // The connection may be back by now.
    if (answer.failure !== undefined) answer = await ask(entry.code);
    return { code: entry.code, ...answer };
  };
  const enter = (code: string) => {
    setShown({ code });
    void ask(code);
  };
  return { ...shown, enter, settle };
}
