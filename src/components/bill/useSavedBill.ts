import { useEffect, useEffectEvent, useState } from 'react';

import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';

export const LOADING_FAILED = 'Something went wrong';

type Found<Bill> = {
  /** Whether the bill that was asked for is still the one shown. */
  isWanted: () => boolean;
  bill?: Partial<Bill>;
  /** With a bill too, when only a part of it has come. */
  failure?: string;
};

type Reading<Bill> = {
  isViewed: boolean;
  read: () => Promise<Found<Bill>>;
  /** Makes it the open bill. */
  take: (bill: Partial<Bill>) => void;
  showFailure: (text: string) => void;
};

/**
 * Reads the saved bill that is shown, at each visit. Until all of it has arrived it must not be changed: the rest would
 * be saved as empty.
 */
export function useSavedBill<Bill>({ isViewed, read, take, showFailure }: Reading<Bill>) {
  const isFocused = useScreenFocus();
  const { ask } = useNewestReply();
  const [isShown, setIsShown] = useState(false);
  // Each visit asks anew, and so does "Try Again".
  const [asked, setAsked] = useState({ isFocused, count: 1 });
  const [answered, setAnswered] = useState({ count: 0, failure: '' });
  if (asked.isFocused !== isFocused) setAsked({ isFocused, count: asked.count + (isFocused ? 1 : 0) });

  const load = useEffectEvent((count: number) =>
    ask(read(), ({ isWanted, bill, failure = '' }) => {
      if (!isWanted()) return;
      if (bill) {
        take(bill);
        setIsShown(true);
      }
      setAnswered({ count, failure });
      // In place of a bill that is not there, the screen says it itself.
      if (failure && (bill || isShown)) showFailure(failure);
    }),
  );
  useEffect(() => {
    if (isViewed) void load(asked.count);
  }, [isViewed, asked.count]);

  const isAnswered = answered.count === asked.count;
  return {
    /** Nothing of the bill has arrived yet. */
    isEmpty: isViewed && !isShown,
    isLoading: !isAnswered,
    isComplete: isAnswered && !answered.failure,
    failure: answered.failure,
    reload: () => setAsked({ isFocused, count: asked.count + 1 }),
  };
}
