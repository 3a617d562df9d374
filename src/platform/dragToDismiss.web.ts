import { Keyboard } from 'react-native';

/** The library takes each scroll event for a drag, also a list's own: the field that was just opened lost the focus. */
export const dragToDismiss = { onTouchMove: () => Keyboard.dismiss() };
