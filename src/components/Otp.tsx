import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Platform, StyleSheet, TextInput, View, type GestureResponderEvent } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { AtomText } from './AtomText';

export const OTP_LENGTH = 6;
const CELL = 40;
const isBrowser = Platform.OS === 'web';

type Props = {
  /** Despite its name called with every change, and with "" at first: test the length yourself. */
  isOtpFilled: (code: string) => void;
};

/** Six cells for a one-time password. They are drawn below one invisible field that takes typing and pasting. */
export function Otp({ isOtpFilled }: Props) {
  const input = useRef<TextInput>(null);
  const [code, setCode] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  const { width } = useDrawArea();
  const gap = width < 360 ? 8 : 16;

  const report = useEffectEvent(() => isOtpFilled(code));
  useEffect(() => {
    report();
    if (code.length === OTP_LENGTH) input.current?.blur();
  }, [code]);

  const clearFrom = (place: number) => {
    setCode(code.slice(0, Math.max(0, Math.floor(place / (CELL + gap)))));
    input.current?.focus();
  };
  const press = isBrowser
    ? { onClick: (event: { nativeEvent: { offsetX: number } }) => clearFrom(event.nativeEvent.offsetX) }
    : { onPress: (event: GestureResponderEvent) => clearFrom(event.nativeEvent.locationX) };

  return (
    <View style={[styles.row, { gap }]}>
      {Array.from({ length: OTP_LENGTH }, (_, place) => {
        const isNext = isFocused && place === code.length;
        return (
          <View key={place} aria-hidden style={[styles.cell, isNext && styles.nextCell]}>
            <AtomText text={code[place]} fontProperty={{ customStyle: styles.digit }} />
            {isNext && <View style={styles.cursor} />}
          </View>
        );
      })}
      <TextInput
        ref={input}
        {...press}
        aria-label={ovStrings.enter_otp}
        value={code}
        // Copied out of a message, it can come as "123 456".
        onChangeText={(text) => setCode(text.replace(/\s/g, '').slice(0, OTP_LENGTH))}
        autoFocus
        inputMode="numeric"
        autoComplete="one-time-code"
        autoCorrect={false}
        caretHidden
        selectionColor={themeColors.transparent}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        style={styles.input}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignSelf: 'center' },
  cell: {
    width: CELL,
    height: CELL,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderColor: themeColors.gray3,
  },
  nextCell: { borderColor: themeColors.secondary },
  digit: { fontSize: themeFontSizes.larger, lineHeight: 34, fontFamily: themeFontFamily.regular },
  cursor: { width: 2, height: 24, borderRadius: 1, backgroundColor: themeColors.secondary },
  input: {
    position: 'absolute',
    inset: 0,
    padding: 0,
    color: themeColors.transparent,
    // On a phone a tap sets the caret between the characters under the finger; so small, they all lie left of it.
    // A browser that finds a field's text too small enlarges the whole page.
    fontSize: isBrowser ? 16 : 2,
    ...({ outlineStyle: 'none', caretColor: 'transparent' } as object),
  },
});
