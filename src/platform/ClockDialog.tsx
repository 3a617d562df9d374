/*
 * Lets the user set a time of day on a clock face or by typing, and hands it over only with Ok.
 * Both views work on one `time`, counted in 24 hours, so changing between them loses nothing. A
 * typed key goes through `withDigit`, which decides what the field holds, then through `onChange`
 * of `Figure`, and for the hour through `hourOf`, which puts it in the right half of the day.
 * Cancel, a press beside the dialog and the system's back all end in `onDismiss` and drop the
 * changes.
 */
import { useState } from 'react';
import { KeyboardAvoidingView, Modal, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { Button, IconButton, Text } from 'react-native-paper';
import { TimePicker } from 'react-native-paper-dates';

import { themeColors, themeFontFamily } from '@/core/theme';

/**
 * What a field of two digits holds after a key. A digit that makes the number too large, the third one, or one before
 * `typed` or within it begins anew.
 */
function withDigit(text: string, typed: string, most: number) {
  const digits = text.replace(/\D/g, '');
  // The first place where the text no longer begins with what was typed before, or -1 if the new
  // digit stands at the end or nothing was typed yet.
  const place = Array.from(typed).findIndex((digit, index) => digit !== digits[index]);
  // A longer text means that a digit was put in: "10" that becomes "180" differs at place 1 and
  // gives "8". A shorter one is a deletion, which goes on to the next line and keeps what is left.
  if (place >= 0 && digits.length > typed.length) return digits[place];
  // With `most` at 23, "2" and then 4 makes 24, so "4" remains. An empty text counts as 0 here and
  // stays empty.
  return digits.length > 2 || Number(digits) > most ? digits.slice(-1) : digits;
}

/** A typed hour on the clock of 24: up to 12 it stays in its half of the day. */
const hourOf = (typed: number, isAfternoon: boolean) => (typed > 12 ? typed : (typed % 12) + (isAfternoon ? 12 : 0));

type Time = { hours: number; minutes: number };
type Props = Time & { onConfirm: (time: Time) => void; onDismiss: () => void };

/**
 * The library's clock in a dialog of our own: the library's fields add a digit to the hour that they show, and take 24 for
 * one, which is the next day.
 */
export function ClockDialog({ onConfirm, onDismiss, ...given }: Props) {
  // The given time is read on the first render only. Other hours or minutes passed in while the
  // dialog is open change nothing.
  const [time, setTime] = useState<Time>(given);
  const [isTyping, setIsTyping] = useState(false);
  const [focused, setFocused] = useState<'hours' | 'minutes'>('hours');
  // Derived from the hour and not kept beside it, so the two cannot disagree. Typing 14 in the
  // morning moves the time to the afternoon, and a 3 typed after that means 15.
  const isAfternoon = time.hours >= 12;
  return (
    <Modal visible transparent statusBarTranslucent animationType="none" onRequestClose={onDismiss}>
      <KeyboardAvoidingView behavior="padding" style={styles.frame}>
        <Pressable aria-hidden tabIndex={-1} style={[StyleSheet.absoluteFill, styles.backdrop]} onPress={onDismiss} />
        <View style={styles.dialog}>
          <Text variant="labelMedium" style={styles.title}>
            Select time
          </Text>
          {isTyping ? (
            <View style={styles.fields}>
              <Figure
                label="Hour"
                value={time.hours % 12 || 12}
                most={23}
                onChange={(hour) => setTime({ ...time, hours: hourOf(hour, isAfternoon) })}
              />
              <Text style={styles.colon}>:</Text>
              <Figure label="Minute" value={time.minutes} most={59} onChange={(minutes) => setTime({ ...time, minutes })} />
              <View>
                {['AM', 'PM'].map((half, index) => (
                  <Button
                    key={half}
                    compact
                    mode={isAfternoon === (index === 1) ? 'contained-tonal' : 'text'}
                    aria-selected={isAfternoon === (index === 1)}
                    onPress={() => setTime({ ...time, hours: (time.hours % 12) + 12 * index })}
                  >
                    {half}
                  </Button>
                ))}
              </View>
            </View>
          ) : (
            <TimePicker
              locale="en"
              inputType="picker"
              focused={focused}
              {...time}
              onFocusInput={setFocused}
              onChange={({ focused: next, ...changed }) => {
                // A change that names no hand leaves the same one in focus.
                if (next) setFocused(next);
                // Without `focused`: `time` is spread over the clock's properties after `focused`
                // and would override it, and it goes to `onConfirm` as it is.
                setTime(changed);
              }}
            />
          )}
          <View style={styles.buttons}>
            <IconButton
              icon={isTyping ? 'clock-outline' : 'keyboard-outline'}
              accessibilityLabel={isTyping ? 'Pick time from clock' : 'Type in time'}
              onPress={() => setIsTyping(!isTyping)}
            />
            <View style={styles.space} />
            <Button onPress={onDismiss}>Cancel</Button>
            <Button onPress={() => onConfirm(time)}>Ok</Button>
          </View>
        </View>
      </KeyboardAvoidingView>
    </Modal>
  );
}

type FigureProps = { label: string; value: number; most: number; onChange: (value: number) => void };

/** Under the finger the number becomes a hint: what is typed takes its place, and without that it stays. */
function Figure({ label, value, most, onChange }: FigureProps) {
  // Undefined while the field is not being edited, when it shows `value`; empty after a tap, when
  // the hint shows through; otherwise the digits as typed. After 14 the field reads "14" until it
  // loses the focus, then "02" with PM marked.
  const [typed, setTyped] = useState<string>();
  const shown = String(value).padStart(2, '0');
  return (
    <View>
      <TextInput
        aria-label={label}
        keyboardType="number-pad"
        maxFontSizeMultiplier={1.2}
        value={typed ?? shown}
        placeholder={shown}
        placeholderTextColor={themeColors.gray4}
        onChangeText={(text) => {
          const next = withDigit(text, typed ?? '', most);
          // Kept as text, since a leading zero counts: "0" has to be there for "08" to follow.
          setTyped(next);
          // An emptied field would otherwise count as 0. The last number stays and returns as the
          // hint, while a typed "0" is a text that is not empty and does set 0.
          if (next) onChange(Number(next));
        }}
        onFocus={() => setTyped('')}
        onBlur={() => setTyped(undefined)}
        style={[styles.figure, typed === undefined ? null : styles.focused]}
      />
      <Text variant="bodySmall">{label}</Text>
    </View>
  );
}

/**
 * The line height of the colon equals the height of a figure, which keeps it level with the digits
 * although a label hangs below them. `space` takes the free width and pushes Cancel and Ok to the
 * far end.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  backdrop: { backgroundColor: themeColors.overlayNeutral },
  dialog: { minWidth: 328, padding: 24, paddingBottom: 8, borderRadius: 28, backgroundColor: themeColors.light },
  title: { marginBottom: 20, color: themeColors.gray4 },
  fields: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between' },
  figure: {
    width: 96,
    height: 72,
    borderRadius: 8,
    backgroundColor: themeColors.gray2,
    color: themeColors.dark,
    fontFamily: themeFontFamily.regular,
    fontSize: 48,
    textAlign: 'center',
  },
  focused: { backgroundColor: themeColors.blueAccentBgSec },
  colon: { fontSize: 48, lineHeight: 72 },
  buttons: { flexDirection: 'row', alignItems: 'center', marginTop: 12 },
  space: { flex: 1 },
});
