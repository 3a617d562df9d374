import { useRef, useState } from 'react';

import { harmonizeDistributorGstin } from '@/api/distributors';
import { useNewestReply } from '@/core/hooks/useNewestReply';

export const GSTIN_LENGTH = 15;

type Found = Awaited<ReturnType<typeof harmonizeDistributorGstin>>;

/** Looks a GSTIN up as soon as it is whole. Only the number that the field still holds is answered for. */
export function useGstinLookUp(take: (gstin: string, found: Found) => void) {
  const { isSlow, ask } = useNewestReply();
  // What the field holds, also before the redraw.
  const typed = useRef('');
  const [isAsking, setIsAsking] = useState(false);
  return {
    isSlow,
    /** A save has to wait: the reply still changes the form. */
    isAsking,
    /** For every change of the field; an empty text when the field is gone. */
    type: (gstin: string) => {
      // No field takes it: what it holds is still looked up.
      if (gstin.length > GSTIN_LENGTH) return;
      typed.current = gstin;
      setIsAsking(gstin.length === GSTIN_LENGTH);
      if (gstin.length !== GSTIN_LENGTH) return;
      void ask(harmonizeDistributorGstin(gstin), (found) => {
        if (typed.current !== gstin) return;
        setIsAsking(false);
        take(gstin, found);
      });
    },
  };
}
