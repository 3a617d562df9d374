import { useEffect, useRef, useState } from 'react';

import { isOfDeed, tellAnywhere } from '@/core/messages';

import type { SnackbarState } from './AtomSnackbar';

type State = SnackbarState & {
  /** A failure that came up just now, and the success that waits until it could be read. */
  isUnread?: boolean;
  next?: string;
};

const HIDDEN: State = { text: '', failed: false, visible: false };
const READING_TIME = 2000;

const success = (text: string): State => ({ text, failed: false, visible: true });
/** With a time of its own: in the last moment of another message it would be gone before it is read. */
const failureAfter = ({ showing = 0 }: State, text: string, isOnTop: boolean): State => ({
  text, failed: true, visible: text !== '', showing: showing + 1, isUnread: text !== '', isOnTop,
});

/** The message record of a screen or drawer: `<AtomSnackbar {...snackbar} />` draws it. */
export function useSnackbar() {
  const [state, setState] = useState(HIDDEN);
  const { isUnread, showing } = state;
  useEffect(() => {
    if (!isUnread) return;
    const timer = setTimeout(
      () => setState((last) => (last.next ? success(last.next) : { ...last, isUnread: false })),
      READING_TIME,
    );
    return () => clearTimeout(timer);
  }, [isUnread, showing]);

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
    snackbar: {
      ...state,
      onDrawn,
      onHide: () => setState((last) => (last.next ? success(last.next) : HIDDEN)),
    },
    showSuccess: (text: string) => setState((last) => (last.isUnread ? { ...last, next: text } : success(text))),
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
