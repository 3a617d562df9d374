/*
 * Lets the user pick a preset or custom date range in a drawer and hands it over on confirming.
 * The outer component holds the draft selection and resets it to the given range when that range
 * or the drawer's visibility changes. `Choices` draws the options, and `currentOption` turns the
 * draft into the option to highlight and confirm. A preset goes straight into the draft; the
 * custom option first opens a picker, whose dates then go the same way.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useToday } from '@/core/hooks/useToday';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomButton } from './AtomButton';
import { AtomCheckbox, CheckboxInRow } from './AtomCheckbox';
import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';
import { DateRangePicker } from './DateRangePicker';
import {
  CUSTOM_OPTION,
  dateRangeOptions,
  dayOf,
  endOfDay,
  rangeText,
  type DateRangeOption,
  type DateValue,
} from './inputs/dateRanges';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

export type { DateRangeOption } from './inputs/dateRanges';

/**
 * Partial, because nothing may be chosen yet and a caller may know only the two dates.
 */
type Selection = Partial<DateRangeOption>;
type GivenRange = Omit<Selection, 'from_date' | 'to_date'> & { from_date?: DateValue; to_date?: DateValue };
type Props = DrawerProps & {
  /** A whole option, or only its two dates. */
  selectedRange?: GivenRange | null;
  /**
   * Receives the resolved option, not the raw draft, and an empty object if nothing was chosen.
   */
  onPress: (option: Selection) => void;
};

/**
 * The end becomes the last moment of its day, so 2026-03-09 reads as 9 March, 23:59:59.999.
 * Missing dates stay undefined, as `dayjs(undefined)` would mean the present moment.
 */
const readRange = ({ from_date, to_date, ...option }: GivenRange): Selection => ({
  ...option,
  from_date: from_date ? dayjs(from_date).toDate() : undefined,
  to_date: to_date ? endOfDay(to_date) : undefined,
});

/** The preset ranges of lists and reports, with one of the user's own. */
export function MoleculeDateRangeSelector({ selectedRange, onPress, ...drawer }: Props) {
  const [selection, setSelection] = useState<Selection>(selectedRange ? readRange(selectedRange) : {});
  // A choice that was not confirmed does not outlast the drawer.
  const { option_id, from_date, to_date } = selectedRange ?? {};
  // One string stands for all that should reset the draft, such as "true,,2026-03-05,2026-03-09".
  // Comparing text lets a caller pass a fresh but equal object on each render without losing the
  // user's choice.
  const given = [drawer.isModalVisible, option_id, from_date, to_date].join();
  const [seen, setSeen] = useState(given);
  // State is set during rendering, so React renders again at once and the old draft is not shown
  // first. `setSeen` makes the condition false on that second pass; without it the rendering would
  // loop.
  if (seen !== given) {
    setSeen(given);
    if (selectedRange) setSelection(readRange(selectedRange));
  }
  return (
    <MoleculeBottomDrawer {...drawer}>
      <Choices selection={selection} onSelect={setSelection} onConfirm={onPress} />
    </MoleculeBottomDrawer>
  );
}

const titleFont = (isSelected: boolean): FontProperty => ({
  fontTheme: 'headline_4',
  customStyle: {
    fontFamily: themeFontFamily.medium,
    color: isSelected ? themeColors.secondary : themeColors.dark,
  },
});
const rangeFont = (isLinked: boolean): FontProperty => ({
  fontTheme: 'headline_4',
  customStyle: isLinked ? { fontFamily: themeFontFamily.semi_bold, color: themeColors.secondary } : {},
});

/**
 * Compares time numbers, since two Date objects for the same day are not equal under `===`.
 */
const sameDay = (one?: Date, other?: Date) => dayOf(one)?.getTime() === dayOf(other)?.getTime();

/** The option that a selection stands for, with today's dates: a preset may have been chosen days ago. */
function currentOption(selection: Selection, options: DateRangeOption[]): Selection {
  const { option_id, from_date, to_date } = selection;
  // Without a start date there is nothing to match, so an empty draft stays empty.
  if (!from_date) return selection;
  // A preset is looked up by its id, and its dates are taken from today's options instead of the
  // stored ones. The custom option is skipped here, so its chosen dates survive.
  if (option_id) return options.find((option) => option.option_id === option_id && !option.isCustom) ?? selection;
  const isSame = (option: DateRangeOption) => sameDay(option.from_date, from_date) && sameDay(option.to_date, to_date);
  // Bare dates that fall on the same days as a preset are shown as that preset.
  const preset = options.find((option) => !option.isCustom && isSame(option));
  // Otherwise they become the custom option, which must stand last in `options`: 5 to 9 March
  // takes its id and title but keeps its own dates.
  return preset ?? { ...options.at(-1), from_date, to_date };
}

type ChoicesProps = {
  selection: Selection;
  /**
   * Changes only the draft in the parent; the owner of the drawer hears nothing until `onConfirm`.
   */
  onSelect: (option: Selection) => void;
  onConfirm: (option: Selection) => void;
};

function Choices({ selection, onSelect, onConfirm }: ChoicesProps) {
  const options = dateRangeOptions(useToday());
  const [isPicking, setIsPicking] = useState(false);
  // Where both dates do not fit beside the title, they stand below it.
  const textsStyle = [styles.texts, useDrawArea().width < 360 && styles.stacked];
  // Used for the highlight and for confirming alike, so what is handed over is what the user sees
  // marked.
  const selected = currentOption(selection, options);

  // Presets show their dates in brackets. The custom row shows a prompt while nothing is chosen,
  // its own dates when it is selected, and a dash while a preset is.
  const rangeOf = (option: DateRangeOption) => {
    if (!option.isCustom) return `(${rangeText(option)})`;
    if (!selected.from_date) return 'Click here to Select';
    return selected.option_id === CUSTOM_OPTION ? rangeText(selected) : '-';
  };

  return (
    <View style={styles.body}>
      <View role="radiogroup">
        {options.map((option) => {
          const isSelected = selected.option_id === option.option_id;
          // The prompt in the custom row is coloured like a link even though that row is not
          // selected.
          const isLinked = isSelected || (option.isCustom && !selected.from_date);
          // The custom option leaves the draft alone until the picker returns dates, so dismissing
          // the picker keeps the earlier choice.
          const choose = () => (option.isCustom ? setIsPicking(true) : onSelect(option));
          const title = <AtomText text={option.title} fontProperty={titleFont(isSelected)} />;
          const range = <AtomText text={rangeOf(option)} fontProperty={rangeFont(isLinked)} />;
          // Here the radio button and the range text are pressed separately. The text repeats the
          // radio button's action, so it is kept out of the focus order and away from screen
          // readers, which would otherwise meet the same control twice.
          if (option.isCustom) {
            return (
              <View key={option.option_id} style={styles.row}>
                <AtomCheckbox isRadio isChecked={isSelected} aria-label={option.title} onPress={choose} />
                <View style={textsStyle}>
                  {title}
                  <AtomPressable role="none" accessible={false} focusable={false} onPress={choose}>
                    {range}
                  </AtomPressable>
                </View>
              </View>
            );
          }
          // A preset row is a single radio button, so a tap anywhere on it chooses, and
          // `CheckboxInRow` supplies the mark.
          return (
            <AtomPressable key={option.option_id} role="radio" aria-checked={isSelected} onPress={choose} style={styles.row}>
              <CheckboxInRow isRadio isChecked={isSelected} />
              <View style={textsStyle}>
                {title}
                {range}
              </View>
            </AtomPressable>
          );
        })}
      </View>
      <AtomButton state="primary" title={ovStrings.btn_confirm} marginTop={16} onPress={() => onConfirm(selected)} />
      {isPicking && (
        <DateRangePicker
          visible
          onClose={() => setIsPicking(false)}
          onChangeDate={({ startDate, endDate }) => {
            setIsPicking(false);
            // Carrying the custom option's id makes `currentOption` keep these dates even if they
            // happen to equal a preset.
            onSelect({ ...options.at(-1), from_date: startDate, to_date: endDate });
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { padding: 16, paddingTop: 4 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 48 },
  texts: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  stacked: { flexDirection: 'column', alignItems: 'flex-start', gap: 0 },
});
