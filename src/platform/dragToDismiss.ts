/** For a list below a field: dragging it closes the keyboard. */
export const dragToDismiss = { keyboardDismissMode: 'on-drag' } as const;
