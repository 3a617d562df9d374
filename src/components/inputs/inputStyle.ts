import { Platform, type TextStyle } from 'react-native';

import { themeColors } from '@/core/theme';

// The box around an input shows its focus, so a browser's own ring is left out. What is scrolled into view comes with
// its label above and its error below.
const inBrowser = {
  outlineStyle: 'none',
  textOverflow: 'ellipsis',
  caretColor: themeColors.secondary,
  scrollMarginTop: 32,
  scrollMarginBottom: 32,
} as object;

export const bareInput: TextStyle = {
  minWidth: 0,
  paddingVertical: 0,
  // As in every other text: the font file asks for padding that sets it too low.
  ...(Platform.OS === 'web' ? inBrowser : { includeFontPadding: false }),
};
