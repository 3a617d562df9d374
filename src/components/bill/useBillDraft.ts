import { useEffect, useEffectEvent, useRef } from 'react';

import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { store } from '@/store';
import { Mode } from '@/store/modes';

type Drafting<Bill> = {
  /** The open bill at the moment. */
  current: () => Bill;
  linesOf: (bill: Bill) => readonly unknown[];
  /** Writes it to the drafts. Its answer is the message of what failed. */
  keep: (bill: Bill) => Promise<string>;
  /** How long the user must have changed nothing, in milliseconds. */
  quietTime: number;
  /** Also while another screen lies over the bill, which may change it too. */
  alsoWhileCovered?: boolean;
};

/** Writes a new bill to the drafts after each change of it. */
export function useBillDraft<Bill extends { view_mode: Mode }>(drafting: Drafting<Bill>) {
  const { quietTime, alsoWhileCovered = false, ...bill } = drafting;
  const isFocused = useScreenFocus();
  const showOwnFailure = useOwnFailure();
  const current = useEffectEvent(bill.current);
  const isDraft = useEffectEvent((open: Bill) => open.view_mode === Mode.add && bill.linesOf(open).length > 0);
  const isWaiting = useRef(false);
  const keep = useEffectEvent(async () => {
    isWaiting.current = false;
    const failure = await bill.keep(bill.current());
    if (failure) showOwnFailure(failure);
  });

  useEffect(() => {
    if (!isFocused && !alsoWhileCovered) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let waitsFor: Bill | undefined;
    // Heard from the store, so that no key stroke has to redraw a component for it.
    const waitAnew = () => {
      const open = current();
      if (open === waitsFor) return;
      waitsFor = open;
      clearTimeout(timer);
      isWaiting.current = isDraft(open);
      if (isWaiting.current) timer = setTimeout(() => void keep(), quietTime);
    };
    waitAnew();
    const stop = store.subscribe(waitAnew);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [isFocused, alsoWhileCovered, quietTime]);

  // Whoever leaves sooner looks for the bill among the drafts at once.
  const keepLeft = useEffectEvent(() => {
    if (isWaiting.current && isDraft(current())) void keep();
  });
  useEffect(() => () => keepLeft(), []);
}
