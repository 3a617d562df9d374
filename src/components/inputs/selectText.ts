import { Platform, type TextInput } from 'react-native';

/** Selects part of what stands in a text field, or places the caret where both ends meet. */
export function selectText(input: TextInput | null, start: number, end: number) {
  if (Platform.OS === 'web') (input as unknown as HTMLInputElement | null)?.setSelectionRange(start, end);
  else input?.setSelection?.(start, end); // missing from the text field of unit tests
}
