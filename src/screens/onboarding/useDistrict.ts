import { useRef, useState } from 'react';

import { findPincode, type Pincode } from '@/api/geography';

/** The district and state of the typed pin code, once `lookUp` has found them; never those of another one. */
export function useDistrict(pincode: string): [district: string | undefined, lookUp: (pincode: string) => void] {
  const [place, setPlace] = useState<Pincode>();
  const newest = useRef('');

  const lookUp = async (text: string) => {
    newest.current = text;
    const found = await findPincode(text);
    if (found && newest.current === text) setPlace(found);
  };

  const isKnown = place?.district_name && String(place.pincode) === pincode;
  return [isKnown ? `${place.district_name} , ${place.state_name}` : undefined, lookUp];
}
