/*
 * Draws a row of swatches that act as radio buttons. The selection belongs to the owner: a press
 * only reports the colour, and the mark moves once `selectedColor` changes.
 */
import { ScrollView, StyleSheet } from 'react-native';
import Ban from 'lucide-react-native/icons/ban';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';

/** Stands for no colour of one's own. */
export const NO_COLOR = '#FFFFFF';

type Props = {
  colorList?: string[];
  selectedColor?: string;
  /** Gets null for `NO_COLOR`. */
  onPress?: (color: string | null) => void;
};

/** A row of colours to choose from. */
export const StockChooseColors = ({ colorList = [], selectedColor, onPress }: Props) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
    {colorList.map((color, index) => {
      // Compared letter by letter, so '#ffffff' counts as an ordinary colour.
      const isNone = color === NO_COLOR;
      // A press on `NO_COLOR` reports null, but the swatch is marked only if `selectedColor` is
      // `NO_COLOR` itself, so the owner has to turn null back into it.
      const isSelected = color === selectedColor;
      return (
        <AtomPressable
          key={`${color} ${index}`}
          role="radio"
          aria-checked={isSelected}
          aria-label={isNone ? 'No colour' : color}
          onPress={onPress && (() => onPress(isNone ? null : color))}
          style={[styles.swatch, { backgroundColor: color }, isSelected && styles.selected]}
        >
          {isNone && <Ban size={24} color={themeColors.gray4} />}
        </AtomPressable>
      );
    })}
  </ScrollView>
);

/**
 * `selected` comes last in the swatch's style list, so its border replaces the thin one.
 */
const styles = StyleSheet.create({
  row: { gap: 12, padding: 16 },
  swatch: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    // Pale colours need an edge.
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
  },
  selected: { borderWidth: 3, borderColor: themeColors.secondary, boxShadow: `0 4px 16px ${themeColors.primaryAccent}` },
});
