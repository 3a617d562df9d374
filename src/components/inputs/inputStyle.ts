import { Platform, type TextStyle } from 'react-native';

import { themeColors } from '@/core/theme';

// The box around an input shows its focus, so a browser's own ring is left out.
const inBrowser = { outlineStyle: 'none', caretColor: themeColors.secondary } as object;

export const bareInput: TextStyle = {
  minWidth: 0,
  paddingVertical: 0,
  // As in every other text: the font file asks for padding that sets it too low.
  ...(Platform.OS === 'web' ? inBrowser : { includeFontPadding: false }),
};
