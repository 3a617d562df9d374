/*
 * Draws a report as a table that scrolls both ways. A horizontal scroll view holds the optional
 * pinned row and a vertical list of the rest, so the header moves sideways with its columns but
 * stays put when the rows move up. One width is worked out for the whole table, and each line is
 * drawn by BusinessReportTableRow, whose look follows from the flags of the row and its index.
 */
import { FlatList, ScrollView, StyleSheet, Text, View } from 'react-native';

import { fontStyle, MAX_GROWTH } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily } from '@/core/theme';

import type { DisplayRow } from './tableRows';

type Props = {
  rows: DisplayRow[];
  /** The first row stays while the others scroll below it. */
  isFirstPinned: boolean;
};

/**
 * Each column is this wide, the first one too, which keeps cells aligned from row to row.
 */
const CELL = 120;
const STAT = 140;
/**
 * Bottom padding of the list, so that its end can be scrolled clear of the button.
 */
const FLOATING_BUTTON = 152;

/**
 * Three stats take 420 and five values take 600. Stats win when a row has both, as they do when
 * the row is drawn.
 */
const widthOf = ({ stats, values }: DisplayRow) => (stats ? stats.length * STAT : values.length * CELL);

/** Scrolls sideways as a whole, and its rows up and down. Only the rows in view are drawn. */
export function ReportTable({ rows, isFirstPinned }: Props) {
  // The least width of the table. In a window of 400, rows of five values make it 600 wide, while
  // rows of two, being 240, leave it at 400.
  const window = useDrawArea().width;
  // The lines of one kind are of one width: the first of each tells.
  const width = Math.max(window, ...rows.slice(0, 10).map(widthOf));
  // With no rows this is undefined, so nothing is pinned and the list is simply empty.
  const pinned = isFirstPinned ? rows[0] : undefined;
  // The list counts from 0 again after the pinned row is cut off. Adding 1 restores the place in
  // the whole table, so the first scrolling row has index 1 and is shaded as it would be without
  // pinning.
  const firstScrolling = pinned ? 1 : 0;
  return (
    <ScrollView horizontal style={styles.space} contentContainerStyle={styles.whole}>
      <View role="table" style={{ width }}>
        {pinned && <BusinessReportTableRow dataRow={pinned} index={0} />}
        <FlatList
          data={pinned ? rows.slice(1) : rows}
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item, index }) => <BusinessReportTableRow dataRow={item} index={index + firstScrolling} />}
          initialNumToRender={20}
          windowSize={5}
          style={styles.space}
          contentContainerStyle={styles.rows}
        />
      </View>
    </ScrollView>
  );
}

type RowProps = { dataRow: DisplayRow; index: number };

/**
 * A row with stats shows caption and figure pairs in place of its values; the captions are the
 * keys, so they must differ within a row.
 */
export function BusinessReportTableRow({ dataRow, index }: RowProps) {
  const { values, stats, isTableHeader, isAccordianHeader, isAccordianTableHeader } = dataRow;
  const isHeader = isTableHeader || isAccordianTableHeader;
  // Later styles win: a header at an odd index is shaded first and then made light again. A table
  // header gets its gap above only past index 0, so the table does not start with a margin. Among
  // the figures, a 0 is shown as it is; only absent or empty ones become a dash.
  return (
    <View
      role="row"
      style={[
        styles.row,
        index % 2 === 1 && styles.shaded,
        stats && styles.stats,
        isHeader && styles.header,
        isTableHeader && index > 0 && styles.flatHeader,
        isAccordianTableHeader && styles.sectionHeader,
        isAccordianHeader && styles.section,
        dataRow.isBottomRow && styles.bottom,
      ]}
    >
      {stats
        ? stats.map(({ l, v }) => (
            <View key={l} role="cell" style={styles.stat}>
              <Text maxFontSizeMultiplier={MAX_GROWTH} style={styles.caption}>{l}</Text>
              <Text maxFontSizeMultiplier={MAX_GROWTH} style={styles.figure}>{v === undefined || v === null || v === '' ? '-' : v}</Text>
            </View>
          ))
        : values.map((value, place) => (
            <Text
              key={place}
              role={isHeader || isAccordianHeader ? 'columnheader' : 'cell'}
              maxFontSizeMultiplier={MAX_GROWTH}
              style={[
                place === 0 ? styles.firstCell : styles.cell,
                isHeader && styles.title,
                isAccordianHeader && styles.sectionTitle,
              ]}
            >
              {value}
            </Text>
          ))}
    </View>
  );
}

const text = fontStyle({ fontTheme: 'headline_5', customStyle: { color: themeColors.dark } });
/**
 * The const assertion keeps 'center' a literal type, which the style sheet requires of textAlign.
 */
const cell = { ...text, width: CELL, paddingHorizontal: 8, textAlign: 'center' } as const;

/**
 * firstCell builds on cell and changes only the left padding and alignment, so its width stays the
 * same.
 */
const styles = StyleSheet.create({
  space: { flex: 1 },
  whole: { minHeight: '100%' },
  // The last row must come out from under the button.
  rows: { paddingBottom: FLOATING_BUTTON },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 40, paddingVertical: 8, backgroundColor: themeColors.light },
  shaded: { backgroundColor: themeColors.grayBackground },
  stats: { backgroundColor: themeColors.yellowLight },
  header: { borderTopWidth: 1, borderTopColor: themeColors.dark, backgroundColor: themeColors.light },
  flatHeader: { marginTop: 16 },
  sectionHeader: { marginTop: 2 },
  section: { marginTop: 24, backgroundColor: themeColors.primary },
  bottom: { borderBottomWidth: 1, borderBottomColor: themeColors.dark },
  cell,
  firstCell: { ...cell, paddingLeft: 16, textAlign: 'left' },
  title: { fontFamily: themeFontFamily.semi_bold },
  sectionTitle: { fontFamily: themeFontFamily.semi_bold, color: themeColors.light },
  stat: { width: STAT, paddingHorizontal: 16 },
  caption: fontStyle({ fontTheme: 'headline_5' }),
  figure: { ...text, fontFamily: themeFontFamily.semi_bold },
});
