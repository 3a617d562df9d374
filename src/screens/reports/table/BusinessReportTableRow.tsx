/*
 * Draws one row of the report table, either as a strip of figures or as a line of cells. Its top
 * and height are worked out before it is drawn, from the same sizes and insets that the styles
 * here use, so the two must change together. Flags on the row choose its colours and fonts. Cells
 * are drawn for a range of columns, while figures are drawn whole.
 */
import { StyleSheet, Text, View } from 'react-native';

import { fontStyle } from '@/components/AtomText';
import { MAX_GROWTH } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';

import { CELL, INSET, LEAD, LINE, SIZE, STAT, STAT_INSET } from './layout';
import type { DisplayRow } from './tableRows';

type Props = {
  dataRow: DisplayRow;
  /** In the whole table: every second row is shaded. */
  index: number;
  /**
   * Counted from the view that holds the row: the table takes off the height of what stands above
   * that view.
   */
  top: number;
  /**
   * Fixed in advance. The cells are positioned absolutely, so a text with more lines than were
   * counted does not stretch the row.
   */
  height: number;
  /** Only the columns from here to there are drawn. */
  firstColumn: number;
  columnEnd: number;
  /** The phone's text size. */
  scale: number;
};

/**
 * `scale` has to be capped at `MAX_GROWTH`, as the texts are, or columns and letters would grow
 * apart.
 */
export function BusinessReportTableRow({ dataRow, index, top, height, firstColumn, columnEnd, scale }: Props) {
  const { values, stats, isTableHeader, isAccordianHeader, isAccordianTableHeader } = dataRow;
  const isHeader = isTableHeader || isAccordianTableHeader;
  // Later styles win, so their order matters: titles below a row of figures have index 1 and would
  // be shaded if `header` did not follow. A figure of 0 is shown as it is; only a missing or empty
  // one becomes a dash.
  return (
    <View
      role="row"
      style={[
        styles.row,
        { top, height },
        index % 2 === 1 && styles.shaded,
        stats && styles.stats,
        isHeader && styles.header,
        isAccordianHeader && styles.section,
        dataRow.isBottomRow && styles.bottom,
      ]}
    >
      {stats
        ? stats.map(({ l, v }) => (
            <View key={l} role="cell" style={[styles.stat, { width: STAT * scale }]}>
              <Text maxFontSizeMultiplier={MAX_GROWTH} style={styles.caption}>
                {l}
              </Text>
              <Text maxFontSizeMultiplier={MAX_GROWTH} style={styles.figure}>
                {v === undefined || v === null || v === '' ? '-' : v}
              </Text>
            </View>
          ))
        : values.slice(firstColumn, columnEnd).map((value, place) => {
            // Back from the place in the slice to the column in the whole row, which keeps key and
            // position steady while scrolling. With `firstColumn` 4, place 1 is column 5, at 12 +
            // 5 × 120 = 612 for a scale of 1.
            const column = firstColumn + place;
            return (
              <Text
                key={column}
                role={isHeader || isAccordianHeader ? 'columnheader' : 'cell'}
                maxFontSizeMultiplier={MAX_GROWTH}
                style={[
                  styles.cell,
                  { left: LEAD + column * CELL * scale, width: CELL * scale },
                  column === 0 && styles.firstCell,
                  isHeader && styles.title,
                  isAccordianHeader && styles.sectionTitle,
                ]}
              >
                {value}
              </Text>
            );
          })}
    </View>
  );
}

/**
 * Flattened into a plain object, so that it can be spread into the styles below.
 */
const text = StyleSheet.flatten(fontStyle({ customStyle: { fontSize: SIZE, lineHeight: LINE } }));

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: themeColors.light,
  },
  shaded: { backgroundColor: themeColors.grayBackground },
  stats: { backgroundColor: themeColors.yellowLight },
  header: { borderTopWidth: 1, borderTopColor: themeColors.dark, backgroundColor: themeColors.light },
  section: { backgroundColor: themeColors.primary },
  bottom: { borderBottomWidth: 1, borderBottomColor: themeColors.dark },
  cell: { ...text, position: 'absolute', paddingHorizontal: INSET, textAlign: 'center' },
  firstCell: { textAlign: 'left' },
  title: { fontFamily: themeFontFamily.semi_bold },
  sectionTitle: { fontFamily: themeFontFamily.semi_bold, color: themeColors.light },
  stat: { paddingHorizontal: STAT_INSET },
  caption: { ...text, color: themeColors.gray4 },
  figure: { ...text, fontFamily: themeFontFamily.semi_bold },
});
