import type { View } from 'react-native';

/** What takes no touch on a phone cannot get the focus either. */
export const setInert = (_view: View | null, _isInert: boolean) => {};
