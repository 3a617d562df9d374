/*
 * Draws the paper sizes as one row of chips that work as a radio group. The choice is held by the
 * caller: a press only reports the size through onChoose, and the chip is marked once chosen comes
 * back changed.
 */
import { StyleSheet, View } from 'react-native';

import type { PageSize } from '@/api/saleInvoices';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';

type Props = {
  sizes: { size: PageSize; label: string }[];
  /**
   * The empty string matches no size in the list, so no chip is marked.
   */
  chosen: PageSize | '';
  onChoose: (size: PageSize) => void;
};

export function PaperSizes({ sizes, chosen, onChoose }: Props) {
  // Equal chips would cut long labels on a narrow area or with enlarged text, so both cases switch
  // to widths that follow the words.
  const isNarrow = useDrawArea().isNarrow || textGrowth > 1;
  return (
    <View role="radiogroup" aria-label="Paper Size" style={styles.row}>
      <AtomText text="Paper Size" maxGrowth={1} fontProperty={titleFont} customStyles={styles.title} />
      {sizes.map(({ size, label }) => {
        const isChosen = size === chosen;
        return (
          <AtomPressable
            key={size}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onChoose(size)}
            style={[styles.chip, isNarrow && styles.asWideAsItsWords, isChosen && styles.chosen]}
          >
            <AtomText text={label} ellipsis maxGrowth={1.2} fontProperty={isChosen ? LINK_FONT : chipFont} />
          </AtomPressable>
        );
      })}
    </View>
  );
}

/**
 * These constants may stand below the component because it reads them when it renders, after the
 * module has been evaluated.
 */
const titleFont = { fontTheme: 'headline_4' as const, customStyle: { fontFamily: themeFontFamily.semi_bold } };
const chipFont = { fontTheme: 'headline_4' as const };

/**
 * In a chip flex: 1 shares the row equally from a basis of zero. The later flexBasis 'auto' starts
 * from the width of the label and shares only what is left, so the order in the style array
 * matters.
 */
const styles = StyleSheet.create({
  row: { height: 60, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  title: { marginRight: 4 },
  chip: {
    flex: 1,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 18,
  },
  asWideAsItsWords: { flexBasis: 'auto', paddingHorizontal: 4 },
  chosen: { borderColor: themeColors.secondary, backgroundColor: themeColors.blueAccentBgSec },
});
