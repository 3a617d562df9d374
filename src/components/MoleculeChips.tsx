/*
 * Maps each choice to a pressable chip with the role of a radio button, in a sideways scrolling
 * radio group. The chosen id is held by the owner: a tap only reports an id through `onSelect`,
 * and the look changes once `selected` comes back with it.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';

type Props<Id> = {
  /**
   * The ids serve as React keys too, so they must be unique within the list.
   */
  chips: { id: Id; title: string }[];
  selected?: Id;
  /**
   * Called on a tap on the chosen chip as well, so the owner must bear the same id twice.
   */
  onSelect: (id: Id) => void;
  /** The chosen chip is filled, where a screen asks for it. */
  isFilled?: boolean;
};

/** A few choices in a line that scrolls sideways, one of them chosen. */
export const MoleculeChips = <Id extends string | number>({ chips, selected, onSelect, isFilled }: Props<Id>) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    role="radiogroup"
    style={styles.line}
    contentContainerStyle={styles.chips}
  >
    {chips.map(({ id, title }) => {
      // Strict equality: a `selected` of '1' does not match the id 1. With `selected` undefined no
      // chip is chosen.
      const isChosen = id === selected;
      // Later styles win, so a filled chip keeps the border of `chosen` and replaces only its
      // background; the text colour follows the same order.
      return (
        <AtomPressable
          key={id}
          role="radio"
          aria-checked={isChosen}
          onPress={() => onSelect(id)}
          style={[styles.chip, isChosen && styles.chosen, isChosen && isFilled && styles.filled]}
        >
          <AtomText
            text={title}
            maxGrowth={1.2}
            theme="headline_4"
            customStyles={[isChosen && styles.chosenText, isChosen && isFilled && styles.filledText]}
          />
        </AtomPressable>
      );
    })}
  </ScrollView>
);

/**
 * A ScrollView grows and shrinks by default, so `line` turns both off to keep the row at the
 * height of its chips.
 */
const styles = StyleSheet.create({
  line: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingHorizontal: 16, paddingVertical: 2 },
  chip: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 18,
    backgroundColor: themeColors.light,
  },
  chosen: { borderColor: themeColors.secondary, backgroundColor: themeColors.blueAccentBgSec },
  chosenText: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
  filled: { backgroundColor: themeColors.secondary },
  filledText: { color: themeColors.light },
});
