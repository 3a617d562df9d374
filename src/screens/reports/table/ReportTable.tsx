import { useRef, useState } from 'react';
import { PixelRatio, ScrollView, StyleSheet, View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { MAX_GROWTH } from '@/core/textGrowth';

import { BusinessReportTableRow } from './BusinessReportTableRow';
import { CELL, LEAD, placeRows, rowAt, STAT, type PlacedRows } from './layout';
import type { DisplayRow } from './tableRows';

type Props = { rows: DisplayRow[] };

/** The last row must come out from under the floating button. */
const ROOM_BELOW = 152;
/** Rows and columns come and go in groups, so that most of the scrolling draws nothing. */
const ROWS = 6;
const COLUMNS = 2;

const widthOf = ({ stats, values }: DisplayRow, scale: number) =>
  stats ? stats.length * STAT * scale : LEAD + values.length * CELL * scale;
const groupOf = (index: number, size: number) => Math.max(0, Math.floor(index / size));

/**
 * Scrolls sideways as a whole, and its rows up and down. The summary and the titles of a single table stay above them. Only
 * the cells in view are drawn.
 */
export function ReportTable(props: Props) {
  const scale = Math.min(PixelRatio.getFontScale(), MAX_GROWTH);
  // Apart from the rest: placing thousands of rows takes time, and must not happen at every step of the scrolling.
  return <PlacedTable {...props} {...placeRows(props.rows, scale)} scale={scale} />;
}

function PlacedTable({ rows, places, height, scale }: Props & PlacedRows & { scale: number }) {
  const area = useDrawArea();
  const cell = CELL * scale;
  const summary = useRef<ScrollView>(null);
  // Sections have theirs among the rows.
  const titles = rows.slice(0, 2).findIndex(({ isTableHeader }) => isTableHeader);
  const summaryEnd = titles > 0 ? places[0].height : 0;
  const titlesEnd = titles < 0 ? 0 : places[titles].top + places[titles].height;
  // Lines of one kind are of one width: the first of each tells.
  const width = Math.max(area.width, ...rows.slice(0, 8).map((row) => widthOf(row, scale)));

  const [rowGroup, setRowGroup] = useState(0);
  const [columnGroup, setColumnGroup] = useState(0);
  const firstColumn = Math.max(0, columnGroup - 1) * COLUMNS;
  const columnEnd = (columnGroup + 1) * COLUMNS + Math.ceil(area.width / cell) + 1;
  const firstRow = Math.max(titles + 1, (rowGroup - 1) * ROWS);
  const lastTop = (places[rowGroup * ROWS]?.top ?? 0) + area.height;
  const rowEnd = Math.min(rows.length, rowAt(places, lastTop) + 2 * ROWS);

  const draw = (index: number, above: number) => (
    <BusinessReportTableRow
      key={index}
      dataRow={rows[index]}
      index={index}
      top={places[index].top - above}
      height={places[index].height}
      firstColumn={firstColumn}
      columnEnd={columnEnd}
      scale={scale}
    />
  );
  return (
    <View role="table" aria-rowcount={rows.length} style={styles.space}>
      {titles > 0 && (
        <ScrollView ref={summary} horizontal showsHorizontalScrollIndicator={false} style={styles.summary}>
          <View style={{ width: Math.max(area.width, widthOf(rows[0], scale)), height: summaryEnd }}>{draw(0, 0)}</View>
        </ScrollView>
      )}
      <ScrollView
        horizontal
        scrollEventThrottle={16}
        onScroll={({ nativeEvent: { contentOffset } }) => {
          // It goes along as far as it reaches: beside a wide table its last figures stay.
          summary.current?.scrollTo({ x: contentOffset.x, animated: false });
          setColumnGroup(groupOf(contentOffset.x / cell, COLUMNS));
        }}
        style={styles.space}
        contentContainerStyle={styles.whole}
      >
        <View style={{ width }}>
          {titles >= 0 && <View style={{ height: titlesEnd - summaryEnd }}>{draw(titles, summaryEnd)}</View>}
          {/* Keys, too, move it in both directions. */}
          <ScrollView
            role="rowgroup"
            aria-label="Rows of the report"
            tabIndex={0}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => setRowGroup(groupOf(rowAt(places, nativeEvent.contentOffset.y + titlesEnd), ROWS))}
            style={styles.space}
          >
            <View style={{ height: height - titlesEnd + ROOM_BELOW }}>
              {Array.from({ length: Math.max(0, rowEnd - firstRow) }, (_, place) => draw(firstRow + place, titlesEnd))}
            </View>
          </ScrollView>
        </View>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  space: { flex: 1 },
  summary: { flexGrow: 0, flexShrink: 0 },
  whole: { minHeight: '100%' },
});
