import { useRef, useState } from 'react';

import { isNewsAnywhere, tellAnywhere } from '@/core/messages';

import { countPresses } from './AtomPressable';
import type { SnackbarState } from './AtomSnackbar';

type State = SnackbarState & {
  /** How often the user had pressed anything by then. */
  presses?: number;
};

const HIDDEN: State = { text: '', failed: false, visible: false };

/** A failure of another deed, after which the user has pressed nothing yet, must not go unread. */
const successAfter = ({ visible, failed, text: before, unread, presses }: State, text: string): State => ({
  text, failed: false, visible: true, presses, unread: visible && presses === countPresses() ? (failed ? before : unread) : undefined,
});
/** With a time of its own: in the last moment of another message it would be gone before it is read. */
const failureAfter = ({ showing = 0 }: State, text: string, isOnTop: boolean): State => ({
  text, failed: true, visible: text !== '', showing: showing + 1, presses: countPresses(), isOnTop,
});

/** The message record of a screen or drawer: `<AtomSnackbar {...snackbar} />` draws it. */
export function useSnackbar() {
  const [state, setState] = useState(HIDDEN);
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
    snackbar: { ...state, onDrawn, onHide: () => setState(HIDDEN) },
    showSuccess: (text: string) => setState((last) => successAfter(last, text)),
    /** The user may have left the screen or drawer since the deed that has failed. */
    showFailure: (text: string) => {
      const { inFront, title } = bars.current;
      const isNews = isNewsAnywhere();
      if (!isNews || inFront > 0) setState((last) => failureAfter(last, text, isNews));
      else if (text) tellAnywhere(title ? `${title}: ${text}` : text);
    },
    /** Of what goes on by itself: it does not cover the answer to what the user has done. */
    showOwnFailure: (text: string) => setState((last) => (last.visible ? last : failureAfter(last, text, false))),
  };
}
