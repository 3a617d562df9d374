import { themeColors } from '@/core/theme';

/** A row of a list, for a `StyleSheet`: the texts stand one below the other, and a line parts it from the next. */
export const listRow = {
  paddingHorizontal: 16,
  paddingVertical: 12,
  borderBottomWidth: 1,
  borderBottomColor: themeColors.gray8,
} as const;

/** The same with its parts side by side. */
export const listLine = { ...listRow, flexDirection: 'row', alignItems: 'center', gap: 12 } as const;
