import { useState } from 'react';

import type { SnackbarState } from './AtomSnackbar';

const HIDDEN: SnackbarState = { text: '', failed: false, visible: false };

/** The message record of a screen or drawer: `<AtomSnackbar {...snackbar} />` draws it. */
export function useSnackbar() {
  const [state, setState] = useState(HIDDEN);
  return {
    snackbar: { ...state, onHide: () => setState(HIDDEN) },
    showSuccess: (text: string) => setState({ text, failed: false, visible: true }),
    // With a time of its own: in the last moment of another message it would be gone before it is read.
    showFailure: (text: string) =>
      setState(({ showing = 0 }) => ({ text, failed: true, visible: text !== '', showing: showing + 1 })),
  };
}
