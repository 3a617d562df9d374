/*
 * Shows a modal in which the user picks one day or a range, on a calendar or by typing. More than
 * one label makes it a range. `days` holds the choice that both ways write to, while `typed` holds
 * the raw texts of the fields and, by being set or undefined, decides which of the two is on
 * screen. A typed text goes through `withSlashes` and `readDay` into `days`; the calendar sets
 * `days` directly. The caller gets the choice only when Save hands `days` to `onConfirm`.
 */
import { useState } from 'react';
import { Modal, Platform, Pressable, StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import dayjs from 'dayjs';
import { Appbar, Button, Divider, HelperText, IconButton, Text, TextInput } from 'react-native-paper';
import { Calendar } from 'react-native-paper-dates';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { themeColors } from '@/core/theme';

import { setInert } from './inert';
import { DAY_FORMAT, findTypingProblem, readDay, withSlashes } from './typedDays';

/** One day, or the first and the last of a range. */
type Days = (Date | undefined)[];

type Props = {
  title: string;
  /** A name for each day that is asked for. */
  labels: string[];
  /**
   * Read when the dialog mounts, and again when the user leaves the fields with a problem in them.
   * Another value passed in between does not change the choice on screen.
   */
  given: Days;
  /**
   * An entry can be undefined, since only a typing problem disables Save: a range with just its
   * first day chosen arrives as `[first, undefined]`.
   */
  onConfirm: (days: Days) => void;
  onDismiss: () => void;
};

/**
 * An unset day must become an empty text here, because `dayjs(undefined)` would give today.
 */
const textOf = (day: Date | undefined) => (day ? dayjs(day).format(DAY_FORMAT) : '');

/** In a browser keys would walk through the library's list of years, which is merely transparent until it is asked for. */
function passUnseenYears(calendar: View | null) {
  // React also calls a ref with null when the view goes away, and a phone has no DOM to look into.
  if (Platform.OS !== 'web' || !calendar) return;
  // The path, first child and then its last child, depends on the markup that the library renders,
  // so check it whenever the library is updated.
  const years = (calendar as unknown as HTMLElement).firstElementChild!.lastElementChild as HTMLElement;
  const follow = () => setInert(years as unknown as View, getComputedStyle(years).opacity === '0');
  // The observer reports later changes only, so the first state is set by hand.
  follow();
  new MutationObserver(follow).observe(years, { attributeFilter: ['class'] });
}

/**
 * The library's calendar in a dialog of our own: the fields of the library's dialog turn a day that does not exist into
 * another one, and take a range that ends before it begins.
 */
export function DayDialog({ title, labels, given, onConfirm, onDismiss }: Props) {
  const [days, setDays] = useState(given);
  const [typed, setTyped] = useState<string[]>();
  const insets = useSafeAreaInsets();
  const isWide = useWindowDimensions().width > 650;
  const isRange = labels.length > 1;
  // Undefined while the calendar shows, so that Save is then enabled.
  const problem = typed && findTypingProblem(typed);

  const type = (index: number, text: string) => {
    // Rebuilt from `labels`, so there is one text per label. Only the edited field passes through
    // `withSlashes`: with two labels and index 1 the result is `[typed[0], withSlashes(text)]`.
    const next = labels.map((_, at) => (at === index ? withSlashes(text) : (typed?.[at] ?? '')));
    setTyped(next);
    // `map` also passes the index and the array, so a second parameter added to `readDay` would
    // receive them.
    setDays(next.map(readDay));
  };
  const toggle = () => {
    setTyped(typed ? undefined : labels.map((_, index) => textOf(days[index])));
    // `problem` still belongs to the texts being left, although `setTyped` was called before.
    // Faulty texts bring back the given days; sound ones carry over to the calendar. On the way to
    // the fields it is undefined and nothing is reset.
    if (problem) setDays(given);
  };

  // `visible` is fixed, so the parent opens the dialog by mounting it and closes it by unmounting
  // it, and each opening starts with fresh state.
  return (
    <Modal
      visible
      transparent
      statusBarTranslucent
      animationType={isRange || Platform.OS !== 'web' ? 'slide' : 'none'}
      onRequestClose={onDismiss}
    >
      <View style={styles.frame}>
        <Pressable aria-hidden tabIndex={-1} style={[StyleSheet.absoluteFill, styles.backdrop]} onPress={onDismiss} />
        <View style={[styles.dialog, isWide ? styles.wide : { paddingTop: insets.top || StatusBar.currentHeight }]}>
          <Appbar style={styles.bar}>
            <Appbar.Action icon="close" accessibilityLabel="Close" onPress={onDismiss} />
            <Button disabled={Boolean(problem)} onPress={() => onConfirm(days)}>
              Save
            </Button>
          </Appbar>
          <View style={styles.head}>
            <View style={styles.chosen}>
              <Text variant="labelMedium" style={styles.title}>
                {title}
              </Text>
              <Text style={styles.days}>
                {labels.map((label, index) => (days[index] ? dayjs(days[index]).format('D MMM') : label)).join(' - ')}
              </Text>
            </View>
            <IconButton
              icon={typed ? 'calendar-blank' : 'pencil-outline'}
              accessibilityLabel={typed ? 'Pick date from calendar' : 'Type in date'}
              onPress={toggle}
            />
          </View>
          <Divider />
          {typed ? (
            <>
              <View style={styles.fields}>
                {labels.map((label, index) => (
                  <TextInput
                    key={label}
                    mode="outlined"
                    label={isRange ? `${label} (${DAY_FORMAT})` : DAY_FORMAT}
                    accessibilityLabel={label}
                    autoFocus={index === 0}
                    selectTextOnFocus
                    keyboardType="number-pad"
                    maxLength={DAY_FORMAT.length}
                    value={typed[index]}
                    onChangeText={(text) => type(index, text)}
                    style={styles.field}
                  />
                ))}
              </View>
              <HelperText type="error" visible={Boolean(problem)}>
                {problem}
              </HelperText>
            </>
          ) : isRange ? (
            <Calendar
              mode="range"
              locale="en"
              startDate={days[0]}
              endDate={days[1]}
              onChange={({ startDate, endDate }) => setDays([startDate, endDate])}
            />
          ) : (
            <View ref={passUnseenYears} style={styles.calendar}>
              <Calendar mode="single" locale="en" date={days[0]} onChange={({ date }) => setDays([date])} />
            </View>
          )}
        </View>
      </View>
    </Modal>
  );
}

/**
 * `wide` follows `dialog` in the style list and caps its full width and height at 400 by 600; its
 * `overflow` clips the content to the round corners.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  backdrop: { backgroundColor: themeColors.overlayNeutral },
  dialog: { flex: 1, width: '100%', backgroundColor: themeColors.light },
  wide: { maxWidth: 400, maxHeight: 600, borderRadius: 28, overflow: 'hidden' },
  bar: { justifyContent: 'space-between', backgroundColor: 'transparent' },
  head: { flexDirection: 'row', alignItems: 'center', height: 75, paddingLeft: 24, paddingRight: 12 },
  chosen: { flex: 1 },
  title: { color: themeColors.gray4 },
  days: { marginTop: 5, fontSize: 25, lineHeight: 32 },
  fields: { flexDirection: 'row', gap: 12, padding: 12, paddingBottom: 0 },
  calendar: { flex: 1 },
  field: { flex: 1, backgroundColor: themeColors.light },
});
