import { Platform, type TextStyle } from 'react-native';

import { themeColors } from '@/core/theme';

/** The box around an input shows its focus, so a browser's own ring is left out. */
export const bareInput: TextStyle = {
  minWidth: 0,
  paddingVertical: 0,
  ...(Platform.OS === 'web' ? ({ outlineStyle: 'none', caretColor: themeColors.secondary } as object) : {}),
};
