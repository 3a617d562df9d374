import { useRef, useState } from 'react';

import { isOfDeed, tellAnywhere } from '@/core/messages';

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
  /** The bars that draw it now, and the title of what they lie on. */
  const bars = useRef({ drawn: 0, inFront: 0, title: '' });
  const [onDrawn] = useState(() => (isInFront: boolean, title = '') => {
    const { current } = bars;
    current.title = title;
    current.drawn += 1;
    current.inFront += Number(isInFront);
    return () => {
      current.drawn -= 1;
      current.inFront -= Number(isInFront);
    };
  });
  const tellElsewhere = (text: string) => {
    const { title } = bars.current;
    if (text) tellAnywhere(title ? `${title}: ${text}` : text);
  };

  return {
    snackbar: { ...state, onDrawn, onHide: () => setState(HIDDEN) },
    showSuccess: (text: string) => setState((last) => successAfter(last, text)),
    /** The user may have left the screen or drawer since the deed that has failed. */
    showFailure: (text: string) => {
      const isDeed = isOfDeed();
      if (isDeed && bars.current.inFront === 0) tellElsewhere(text);
      else setState((last) => failureAfter(last, text, isDeed));
    },
    /** Of what goes on by itself: it does not cover the answer to what the user has done. */
    showOwnFailure: (text: string) => {
      if (bars.current.drawn === 0) tellElsewhere(text);
      else setState((last) => (last.visible ? last : failureAfter(last, text, false)));
    },
  };
}
