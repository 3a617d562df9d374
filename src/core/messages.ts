/** Tells the user how a deed went. `useSnackbar` gives it. */
export type Messages = { showSuccess: (text: string) => void; showFailure: (text: string) => void };
