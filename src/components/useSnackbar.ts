import { useState } from 'react';

import type { SnackbarState } from './AtomSnackbar';

const HIDDEN: SnackbarState = { text: '', failed: false, visible: false };

/** The message record of a screen or drawer: `<AtomSnackbar {...snackbar} />` draws it. */
export function useSnackbar() {
  const [state, setState] = useState(HIDDEN);
  // With a time of its own: in the last moment of another message it would be gone before it is read.
  const failureAfter = ({ showing = 0 }: SnackbarState, text: string) => ({
    text, failed: true, visible: text !== '', showing: showing + 1,
  });
  return {
    snackbar: { ...state, onHide: () => setState(HIDDEN) },
    showSuccess: (text: string) => setState({ text, failed: false, visible: true }),
    showFailure: (text: string) => setState((last) => failureAfter(last, text)),
    /** Of what goes on by itself: it does not cover the answer to what the user has done. */
    showOwnFailure: (text: string) => setState((last) => (last.visible ? last : failureAfter(last, text))),
  };
}
