import { Platform, type FocusEvent, type TextInput } from 'react-native';

const isBrowser = Platform.OS === 'web';

/** Selects part of what stands in a text field, or places the caret where both ends meet. */
export function selectText(input: TextInput | null, start: number, end: number) {
  if (isBrowser) (input as unknown as HTMLInputElement | null)?.setSelectionRange(start, end);
  else input?.setSelection?.(start, end); // missing from the text field of unit tests
}

/**
 * For `selectTextOnFocus`, beside `selectFocused`. The browser's library would select a moment after the focus came, and
 * the next character would replace what was typed meanwhile.
 */
export const selectsOnFocus = !isBrowser;

/** Selects the whole text of the field that the focus has come to. */
export function selectFocused(event: FocusEvent) {
  if (!isBrowser) return;
  const field = event.target as unknown as HTMLInputElement;
  field.select();
  // The press that brought the focus goes on to place the caret.
  const again = setTimeout(() => {
    if (document.activeElement === field) field.select();
  });
  field.addEventListener('beforeinput', () => clearTimeout(again), { once: true });
}
