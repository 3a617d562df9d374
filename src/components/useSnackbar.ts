import { useRef, useState } from 'react';

import { isNewsAnywhere, tellAnywhere, untell } from '@/core/messages';

import { hasGoneOn, lastPress } from './AtomPressable';
import type { SnackbarState } from './AtomSnackbar';

const HIDDEN: SnackbarState = { text: '', failed: false, visible: false };

/** The message record of a screen or drawer: `<AtomSnackbar {...snackbar} />` draws it. */
export function useSnackbar() {
  const [state, setState] = useState(HIDDEN);
  /** Late replies know only the state that they left with. */
  const newest = useRef({ state: HIDDEN, since: 0, press: lastPress() });
  const show = (next: SnackbarState) => {
    newest.current = { state: next, since: Date.now(), press: lastPress() };
    setState(next);
  };
  // With a time of its own: in the last moment of another message it would be gone before it is read.
  const tell = (message: SnackbarState) => show({ ...message, showing: {} });
  const refuse = (text: string, isOnTop: boolean) => {
    // It may be why this screen is being left.
    if (untell(text)) return tellAnywhere(text);
    tell({ text, failed: true, visible: text !== '', isOnTop });
  };

  /** The bars in which the user sees it now, and the title of what they lie on. */
  const bars = useRef({ inFront: 0, title: '' });
  const [onDrawn] = useState(() => (isInFront: boolean, title: string) => {
    const { current } = bars;
    current.title = title;
    current.inFront += Number(isInFront);
    return () => {
      current.inFront -= Number(isInFront);
    };
  });

  return {
    snackbar: { ...state, onDrawn, onHide: () => show(HIDDEN) },
    showSuccess: (text: string) => {
      const { state: before, since, press } = newest.current;
      // The failure can be of another deed: it goes on beside this message until its time is over.
      if (before.visible && before.failed && bars.current.inFront > 0 && !hasGoneOn(since, press)) tellAnywhere(before.text);
      tell({ text, failed: false, visible: true });
    },
    /** The user may have left the screen or drawer since the deed that has failed. */
    showFailure: (text: string) => {
      const { inFront, title } = bars.current;
      const isNews = isNewsAnywhere();
      if (!isNews || inFront > 0) refuse(text, isNews);
      else if (text) tellAnywhere(title ? `${title}: ${text}` : text);
    },
    /** Of what goes on by itself: it does not cover the answer to what the user has done. */
    showOwnFailure: (text: string) => {
      if (!newest.current.state.visible) refuse(text, false);
    },
  };
}
