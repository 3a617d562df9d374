import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { isUnanswered } from '@/api/fetchAPI';
import { settleSeen, type BillKind } from '@/core/bills/billDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useIsDrawn } from '@/core/hooks/useIsShown';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure } from '@/core/messages';
import { waitAtMost } from '@/core/pause';
import type { OpenRecord } from '@/store/types';

export const LOADING_FAILED = 'Something went wrong';

/** So long a bill counts as just read, and so long its renewal is waited for: later a changed one is asked about at its save. */
const A_MOMENT = 5000;

type Found<Bill> = {
  /** Whether the bill that was asked for is still the one shown. */
  isWanted: () => boolean;
  bill?: Partial<Bill>;
  /** With a bill too, when only a part of it has come. */
  failure?: string;
};

type Reading<Bill> = {
  kind: Exclude<BillKind, 'payment'>;
  isViewed: boolean;
  read: () => Promise<Found<Bill>>;
  /** Makes it the open bill. */
  take: (bill: Partial<Bill>) => void;
};

/**
 * Reads the saved bill that is shown, at each visit. Until all of it has arrived it must not be changed: the rest would
 * be saved as empty.
 */
export function useSavedBill<Bill>({ kind, isViewed, read, take }: Reading<Bill>) {
  const isFocused = useScreenFocus();
  const { ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const [isShown, setIsShown] = useState(false);
  // Each visit asks anew, and so does "Try Again".
  const [asked, setAsked] = useState({ isFocused, count: 1 });
  const [answered, setAnswered] = useState({ count: 0, failure: '' });
  if (asked.isFocused !== isFocused) setAsked({ isFocused, count: asked.count + (isFocused ? 1 : 0) });

  const isDrawn = useIsDrawn();
  const readAt = useRef(0);
  const takeRead = (bill: Partial<Bill>) => {
    readAt.current = Date.now();
    take(bill);
    const { draft_begun_at } = ((bill as OpenRecord)[`${kind}_detail`] ?? {}) as { draft_begun_at?: number };
    if (draft_begun_at) void settleSeen(kind, draft_begun_at);
  };

  const load = useEffectEvent((count: number) =>
    ask(read(), ({ isWanted, bill, failure = '' }) => {
      if (!isWanted()) return;
      if (bill) {
        takeRead(bill);
        setIsShown(true);
      }
      setAnswered({ count, failure });
      // In place of a bill that is not there, the screen says it itself.
      if (failure && (bill || isShown)) showOwnFailure(failure);
    }),
  );
  useEffect(() => {
    if (isViewed) void load(asked.count);
  }, [isViewed, asked.count]);

  const isAnswered = answered.count === asked.count;
  const isComplete = isAnswered && !answered.failure;
  const reload = () => setAsked({ isFocused, count: asked.count + 1 });
  const [isRenewing, edit] = useBusy(async (begin: () => void) => {
    const isNew = Date.now() - readAt.current < A_MOMENT;
    const renewed = isNew ? undefined : await waitAtMost(A_MOMENT, read());
    if (!isDrawn() || (renewed && !renewed.isWanted())) return;
    const { bill, failure = '' } = renewed ?? {};
    if (failure && !isUnanswered({ statusCode: 500, message: failure })) return showFailure(failure);
    if (bill && !failure) takeRead(bill);
    begin();
  });
  return {
    /** Nothing of the bill has arrived yet. */
    isEmpty: isViewed && !isShown,
    isLoading: !isAnswered || isRenewing,
    isComplete,
    failure: answered.failure,
    reload,
    /** Begins to change the bill, which another phone can have changed since it was opened. */
    edit: isComplete ? edit : reload,
  };
}
