import type { ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';

import { keepFocusInView } from '@/platform/focusInView';

type Props<Line> = {
  /** What stands above the lines and below them. It scrolls with them. */
  form: ReactElement;
  /** Only with lines. */
  amounts: ReactElement;
  lines: readonly Line[];
  /** Where no two lines are alike: a deleted one then leaves the cards below it as they are. */
  keyOf?: (line: Line) => string;
  /** The section of the lines. */
  isOpen: boolean;
  /** Its card must be a `memo` that gets the line and the index, or all of them are drawn again with every change. */
  renderLine: (line: Line, index: number) => ReactElement;
};

const NO_LINES: never[] = [];

/** The scrolling part of a bill. Of 300 lines it draws those near the window. */
export const BillList = <Line,>({ form, amounts, lines, keyOf, isOpen, renderLine }: Props<Line>) => (
  <FlatList
    style={styles.list}
    data={isOpen ? lines : NO_LINES}
    // Two lines may share a batch.
    keyExtractor={(line, index) => keyOf?.(line) ?? String(index)}
    renderItem={({ item, index }) => renderLine(item, index)}
    ListHeaderComponent={form}
    ListFooterComponent={lines.length > 0 ? amounts : null}
    // A slow phone draws two cards between two touches.
    initialNumToRender={2}
    maxToRenderPerBatch={2}
    updateCellsBatchingPeriod={20}
    windowSize={5}
    removeClippedSubviews={false}
    keyboardShouldPersistTaps="handled"
    onLayout={keepFocusInView}
  />
);

const styles = StyleSheet.create({ list: { flex: 1 } });
