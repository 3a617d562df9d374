import { themeColors, themeFontFamily } from '@/core/theme';

import type { FieldLook } from './fieldProps';

/** How a field's value is written: in its box as typed text, and on a button that looks like a field. */
export const valueStyle = (field: FieldLook, isEmpty: boolean, isNarrow: boolean) => ({
  fontSize: isNarrow ? 14 : 16,
  fontFamily: isEmpty ? themeFontFamily.regular : themeFontFamily.semi_bold,
  color: field.isDisabled ? themeColors.gray6 : (field.inputColor ?? themeColors.black),
});
