import { useRef, useState } from 'react';

import { harmonizeDistributorGstin } from '@/api/distributors';
import { isUnanswered } from '@/api/fetchAPI';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import type { Distributor } from '@/store/distributor';

export const GSTIN_LENGTH = 15;

type Answers = {
  /** The firm that has it. */
  take: (found: Distributor, gstin: string) => void;
  /** It is invalid, and the field is emptied. */
  refuse: () => void;
};

/** Looks a GSTIN up as soon as it is whole. Only the number that the field still holds is answered for. */
export function useGstinLookUp({ take, refuse }: Answers) {
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure(true);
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
      void ask(harmonizeDistributorGstin(gstin), ({ statusCode, data, message }) => {
        if (typed.current !== gstin) return;
        setIsAsking(false);
        if (statusCode === 200 && data.distributor) return take(data.distributor, gstin);
        // One that nobody has judged may be right: with its last character typed again it is looked up again.
        if (!isUnanswered({ statusCode, message }) && statusCode !== 404) refuse();
        showOwnFailure(message);
      });
    },
  };
}
