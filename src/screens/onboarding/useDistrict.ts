import { useRef, useState } from 'react';

import { getPincodes, type Pincode } from '@/api/geography';

import { PINCODE_LENGTH } from './registerForm';

/** The district and state of the typed pin code, once `lookUp` has found them; never those of another one. */
export function useDistrict(pincode: string): [district: string | undefined, lookUp: (pincode: string) => void] {
  const [place, setPlace] = useState<Pincode>();
  const newest = useRef('');

  const lookUp = async (text: string) => {
    newest.current = text;
    if (text.length !== PINCODE_LENGTH) return;
    const { data, statusCode } = await getPincodes(text);
    if (statusCode !== 200 || newest.current !== text) return;
    setPlace(data.pincodes?.filter((row) => String(row.pincode) === text).at(-1));
  };

  const isKnown = place?.district_name && String(place.pincode) === pincode;
  return [isKnown ? `${place.district_name} , ${place.state_name}` : undefined, lookUp];
}
