import { themeColors, themeFontFamily } from '@/core/theme';

import type { FieldLook } from './fieldProps';

/** How a field's value is written: in its box as typed text, and on a button that looks like a field. */
export const valueStyle = (field: FieldLook, value: string, isNarrow: boolean) => ({
  // In a narrow field nobody could scroll to the end of a fixed value: that of a bill's number tells most.
  fontSize: !isNarrow ? 16 : field.isDisabled && value.length > 13 ? 12 : 14,
  fontFamily: value === '' ? themeFontFamily.regular : themeFontFamily.semi_bold,
  color: field.isDisabled ? themeColors.gray6 : (field.inputColor ?? themeColors.black),
});
