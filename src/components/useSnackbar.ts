import { useState } from 'react';

import type { SnackbarState } from './AtomSnackbar';

const HIDDEN: SnackbarState = { text: '', failed: false, visible: false };

/** The message record of a screen or drawer: `<AtomSnackbar {...snackbar} />` draws it. */
export function useSnackbar() {
  const [state, setState] = useState(HIDDEN);
  return {
    snackbar: { ...state, onHide: () => setState(HIDDEN) },
    showSuccess: (text: string) => setState({ text, failed: false, visible: true }),
    showFailure: (text: string) => setState({ text, failed: true, visible: text !== '' }),
  };
}
