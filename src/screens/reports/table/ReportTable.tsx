import { useState } from 'react';
import { PixelRatio, ScrollView, StyleSheet, View } from 'react-native';
import { MAX_GROWTH } from '@/core/textGrowth';

import { useDrawArea } from '@/core/hooks/useDrawArea';

import { BusinessReportTableRow } from './BusinessReportTableRow';
import { CELL, LEAD, placeRows, rowAt, STAT, type PlacedRows } from './layout';
import type { DisplayRow } from './tableRows';

type Props = {
  rows: DisplayRow[];
  /** The first row stays while the others scroll below it. */
  isFirstPinned: boolean;
};

/** The last row must come out from under the floating button. */
const ROOM_BELOW = 152;
/** Rows and columns come and go in groups, so that most of the scrolling draws nothing. */
const ROWS = 6;
const COLUMNS = 2;

const widthOf = ({ stats, values }: DisplayRow, scale: number) =>
  stats ? stats.length * STAT * scale : LEAD + values.length * CELL * scale;
const groupOf = (index: number, size: number) => Math.max(0, Math.floor(index / size));

/** Scrolls sideways as a whole, and its rows up and down. Only the cells in view are drawn. */
export function ReportTable(props: Props) {
  const scale = Math.min(PixelRatio.getFontScale(), MAX_GROWTH);
  // Apart from the rest: placing thousands of rows takes time, and must not happen at every step of the scrolling.
  return <PlacedTable {...props} {...placeRows(props.rows, scale)} scale={scale} />;
}

function PlacedTable({ rows, isFirstPinned, places, height, scale }: Props & PlacedRows & { scale: number }) {
  const area = useDrawArea();
  const cell = CELL * scale;
  // Lines of one kind are of one width: the first of each tells.
  const width = Math.max(area.width, ...rows.slice(0, 8).map((row) => widthOf(row, scale)));
  const below = isFirstPinned ? places[0].height : 0;

  const [rowGroup, setRowGroup] = useState(0);
  const [columnGroup, setColumnGroup] = useState(0);
  const firstColumn = Math.max(0, columnGroup - 1) * COLUMNS;
  const columnEnd = (columnGroup + 1) * COLUMNS + Math.ceil(area.width / cell) + 1;
  const firstRow = Math.max(isFirstPinned ? 1 : 0, (rowGroup - 1) * ROWS);
  const lastTop = (places[rowGroup * ROWS]?.top ?? 0) + area.height;
  const rowEnd = Math.min(rows.length, rowAt(places, lastTop) + 2 * ROWS);

  const draw = (index: number) => (
    <BusinessReportTableRow
      key={index}
      dataRow={rows[index]}
      index={index}
      top={places[index].top - (index > 0 ? below : 0)}
      height={places[index].height}
      firstColumn={firstColumn}
      columnEnd={columnEnd}
      scale={scale}
    />
  );
  return (
    <ScrollView
      horizontal
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => setColumnGroup(groupOf(nativeEvent.contentOffset.x / cell, COLUMNS))}
      style={styles.space}
      contentContainerStyle={styles.whole}
    >
      <View role="table" aria-rowcount={rows.length} style={{ width }}>
        {isFirstPinned && <View style={{ height: below }}>{draw(0)}</View>}
        {/* Keys, too, move it in both directions. */}
        <ScrollView
          role="rowgroup"
          aria-label="Rows of the report"
          tabIndex={0}
          scrollEventThrottle={16}
          onScroll={({ nativeEvent }) => setRowGroup(groupOf(rowAt(places, nativeEvent.contentOffset.y + below), ROWS))}
          style={styles.space}
        >
          <View style={{ height: height - below + ROOM_BELOW }}>
            {Array.from({ length: Math.max(0, rowEnd - firstRow) }, (_, place) => draw(firstRow + place))}
          </View>
        </ScrollView>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  space: { flex: 1 },
  whole: { minHeight: '100%' },
});
