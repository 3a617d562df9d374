import { useEffect, useEffectEvent, useRef, useState, type ReactElement } from 'react';
import { FlatList, StyleSheet, View, type LayoutChangeEvent } from 'react-native';

import { AtomLoader } from '@/components/AtomLoader';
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

/** As many lines are drawn by the time somebody has scrolled to them. */
const FEW_LINES = 10;

/** So much of the first line is brought into view. */
const FIRST_LINE = 120;
/** The room below a button may stay out of sight. */
const ROOM_BELOW = 16;

/**
 * A bill begins with its form, which fills the window: the button for the next product would come below it, out of sight, and so
 * would the first line. Until the user scrolls by himself both stay in view.
 */
function useFirstLineInView(count: number) {
  const list = useRef<FlatList>(null);
  const heights = useRef({ form: 0, window: 0, content: 0 });
  const former = useRef(count);
  const isNew = useRef(count === 0);
  /** How far it was brought, once it was long enough for that. */
  const shown = useRef(0);
  useEffect(() => {
    if (count !== former.current) {
      isNew.current = count === 1 && former.current === 0;
      shown.current = 0;
    }
    former.current = count;
  }, [count]);
  const show = () => {
    const { form, window, content } = heights.current;
    const offset = form + (count > 0 ? FIRST_LINE : 0) - window;
    // A browser does not tell of a drag: where a section was opened below, the user has gone there.
    const isShown = Math.abs(offset - shown.current) <= ROOM_BELOW;
    if (!isNew.current || isShown || offset <= ROOM_BELOW) return;
    list.current?.scrollToOffset({ offset, animated: false });
    if (content >= offset + window) shown.current = offset;
  };
  return {
    measure: (part: 'form' | 'window') => (event: LayoutChangeEvent) => {
      heights.current[part] = event.nativeEvent.layout.height;
      show();
    },
    scrolling: {
      ref: list,
      onContentSizeChange: (_: number, content: number) => {
        heights.current.content = content;
        show();
      },
      onScrollBeginDrag: () => {
        isNew.current = false;
      },
    },
  };
}

/** The scrolling part of a bill. Of 300 lines it draws those near the window. */
export function BillList<Line>({ form, amounts, lines, keyOf, isOpen, renderLine }: Props<Line>) {
  const count = lines.length;
  const [drawn, setDrawn] = useState(0);
  // The lines that come back are drawn anew.
  if (!isOpen && drawn > 0) setDrawn(0);
  // Whoever scrolls faster than the lines are drawn would take the amounts below them for the end of the bill.
  const isWhole = !isOpen || count <= drawn + FEW_LINES;
  const end = isWhole ? amounts : <MoreLines />;
  const { measure, scrolling } = useFirstLineInView(count);
  return (
    <FlatList
      {...scrolling}
      style={styles.list}
      data={isOpen ? lines : NO_LINES}
      // Two lines may share a batch.
      keyExtractor={(line, index) => keyOf?.(line) ?? String(index)}
      renderItem={({ item, index }) => (
        <>
          {renderLine(item, index)}
          {index === count - 1 && <LastLine count={count} onDrawn={setDrawn} />}
        </>
      )}
      ListHeaderComponent={<View onLayout={measure('form')}>{form}</View>}
      ListFooterComponent={count > 0 ? end : null}
      // A slow phone draws two cards between two touches. With fewer, or a smaller window, whoever scrolls fast never
      // gets to the end.
      initialNumToRender={3}
      maxToRenderPerBatch={2}
      updateCellsBatchingPeriod={20}
      windowSize={5}
      removeClippedSubviews={false}
      keyboardShouldPersistTaps="handled"
      onLayout={(event) => {
        measure('window')(event);
        keepFocusInView();
      }}
    />
  );
}

function LastLine({ count, onDrawn }: { count: number; onDrawn: (count: number) => void }) {
  const tell = useEffectEvent(onDrawn);
  useEffect(() => tell(count), [count]);
  return null;
}

const MoreLines = () => (
  <View style={styles.more}>
    <AtomLoader notFullScreen size="large" />
  </View>
);

const styles = StyleSheet.create({ list: { flex: 1 }, more: { alignItems: 'center', paddingVertical: 64 } });
