/*
 * Lets a user type a short row of digits into one text field while separate boxes show a dot for
 * each digit. The parent owns the value; typed text is cleaned here before it is reported. Focus
 * is the only state kept, and it decides whether a box is marked. Pressing a box removes the
 * digits from there on and brings the keyboard back.
 */
import { useRef, useState } from 'react';
import { Platform, StyleSheet, TextInput, View } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

export const MPIN_LENGTH = 4;
const isBrowser = Platform.OS === 'web';

type Props = {
  cellCount: number;
  value: string;
  onChangeText: (digits: string) => void;
  'aria-label': string;
};

/** Boxes that hide their digits. An invisible field below them takes the typing. */
export function MpinField({ cellCount, value, onChangeText, 'aria-label': label }: Props) {
  const input = useRef<TextInput>(null);
  const [isFocused, setIsFocused] = useState(false);
  // The next box to fill: with two digits it is the third, at index 2. When all four are typed it
  // stays on the last box instead of running past it.
  const marked = isFocused ? Math.min(value.length, cellCount - 1) : undefined;

  const type = (text: string) => {
    // Pasted text may hold other characters: "12a45" becomes "1245" for four cells.
    const digits = text.replace(/\D/g, '').slice(0, cellCount);
    // A rejected character leaves the digits as they were, so the parent hears of real changes
    // only.
    if (digits === value) return;
    // The last digit closes the keyboard before the parent learns of the full value.
    if (digits.length === cellCount) input.current?.blur();
    onChangeText(digits);
  };

  const clearFrom = (place: number) => {
    // A press on the second box of "1234" leaves "1". A press on an empty box deletes nothing and
    // just focuses.
    if (place < value.length) onChangeText(value.slice(0, place));
    // A field that kept the focus when the keyboard was closed would not open it again.
    input.current?.blur();
    input.current?.focus();
  };

  return (
    <View style={styles.row}>
      <TextInput
        ref={input}
        aria-label={label}
        value={value}
        onChangeText={type}
        maxLength={cellCount}
        autoFocus
        {...(isBrowser ? { inputMode: 'numeric' } : { keyboardType: 'number-pad' })}
        // A browser would offer to keep it among the user's passwords.
        secureTextEntry={!isBrowser}
        autoComplete="off"
        autoCorrect={false}
        importantForAutofill="no"
        contextMenuHidden
        caretHidden
        selectionColor={themeColors.transparent}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        style={styles.input}
      />
      {Array.from({ length: cellCount }, (_, place) => (
        <AtomPressable
          key={place}
          role="none"
          aria-hidden
          accessible={false}
          focusable={false}
          isPlain
          onPress={() => clearFrom(place)}
          style={[styles.box, place === marked && styles.markedBox]}
        >
          <AtomText text={place < value.length && '•'} fontProperty={{ customStyle: styles.dot }} />
        </AtomPressable>
      ))}
    </View>
  );
}

/**
 * The field fills the row but is rendered before the boxes, so they lie above it and receive the
 * presses. Its text and caret are transparent, which leaves only the dots visible.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignSelf: 'center', gap: 12 },
  box: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.gray3,
    borderRadius: 8,
    backgroundColor: themeColors.light,
  },
  markedBox: { borderWidth: 2, borderColor: themeColors.secondary },
  dot: { fontSize: 48, lineHeight: 56 },
  input: {
    position: 'absolute',
    inset: 0,
    padding: 0,
    color: themeColors.transparent,
    fontSize: 16,
    ...({ outlineStyle: 'none', caretColor: 'transparent' } as object),
  },
});
