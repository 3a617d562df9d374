import { Platform, type FocusEvent, type TextInput } from 'react-native';

const isBrowser = Platform.OS === 'web';

/** Selects part of what stands in a text field, or places the caret where both ends meet. */
export function selectText(input: TextInput | null, start: number, end: number) {
  if (isBrowser) (input as unknown as HTMLInputElement | null)?.setSelectionRange(start, end);
  else input?.setSelection?.(start, end); // missing from the text field of unit tests
}

/**
 * Call it with each text typed: where the field then shows another one, say in capitals, a browser would put the caret
 * at its end, and the next letter of a correction in the middle with it.
 */
export function keepCaret(input: TextInput | null, typed: string) {
  const field = input as unknown as HTMLInputElement | null;
  if (!isBrowser || !field) return;
  const behind = typed.length - (field.selectionStart ?? typed.length);
  // By then the new text is drawn, or the old one put back.
  queueMicrotask(() => {
    if (field.value === typed || document.activeElement !== field) return;
    const place = Math.max(0, field.value.length - behind);
    field.setSelectionRange(place, place);
  });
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
