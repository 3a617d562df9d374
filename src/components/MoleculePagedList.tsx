import { useDeferredValue, useEffect, useLayoutEffect, useRef, useState, type ReactElement } from 'react';
import {
  RefreshControl,
  StyleSheet,
  View,
  type CellRendererProps,
  type FlatList,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ViewToken,
} from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import type { PagedList } from '@/core/hooks/usePagedList';
import { themeColors } from '@/core/theme';

import { AtomButton } from './AtomButton';
import { AtomSkeletonLoader } from './AtomSkeletonLoader';
import { MoleculeEmptyList } from './MoleculeEmptyList';
import { RowList } from './RowList';

type Props<Row> = {
  /** From `usePagedList`. */
  list: Omit<PagedList<Row, unknown>, 'head'>;
  keyOf: (row: Row) => string | number;
  /** Written above the screen's drawing: inside a condition there it is a new function at each change, which draws all rows anew. */
  renderRow: (row: Row, index: number) => ReactElement | null;
  emptyText: string;
  emptyIcon?: LucideIcon;
  /** A floating button stands over the list's end: the last row can be scrolled out from under it. */
  hasFloatingButton?: boolean;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
};

/** For a message at the lower edge, which would cover "Try Again" there, and for the button itself. */
const NEXT_PAGE_HEIGHT = 240;
const FLOATING_BUTTON_ROOM = 88;
/** A screen of them on either side of the view is renewed with it, so that a row is new before it comes into view. */
const ROWS_AROUND = 8;
/** With so many below the view the next page is asked for. */
const ROWS_LEFT = 20;

/** Where the rows to be drawn stand in the list. One that has moved to another page comes twice: the newer copy counts. */
function placesToDraw<Row>(rows: Row[], newness: number[], keyOf: Props<Row>['keyOf']) {
  const places = new Map<string | number, number>();
  for (const [place, row] of rows.entries()) {
    const key = keyOf(row);
    const other = places.get(key);
    if (other === undefined || newness[place] > newness[other]) places.set(key, place);
  }
  return [...places.values()].sort((a, b) => a - b);
}

/** How high each row was when it was drawn. One that has changed is another object. */
const heights = new WeakMap<object, number>();

function MeasuredCell<Row>({ item, onLayout, onFocusCapture, children, style }: CellRendererProps<Row>) {
  const measure = (event: LayoutChangeEvent) => {
    if (typeof item === 'object' && item) heights.set(item, event.nativeEvent.layout.height);
    onLayout?.(event);
  };
  return (
    <View style={style} onLayout={measure} {...{ onFocusCapture }}>
      {children}
    </View>
  );
}

/** The rows of a paged list with all that belongs to them: placeholders, empty text, next page, pull to refresh. */
export function MoleculePagedList<Row>(props: Props<Row>) {
  const { keyOf, renderRow, onScroll } = props;
  // A page that arrives while the user types or scrolls is drawn between his keys and touches.
  const list = useDeferredValue(props.list);
  const places = placesToDraw(list.rows, list.newness, keyOf);
  const { lookAt, keepPlace, lastPlace, loadNext } = props.list;

  // The placeholders of another search can be as long as the rows, and would keep the list scrolled past its first hits.
  const rows = useRef<FlatList<Row>>(null);
  const isNew = list.loading === 'first';
  useEffect(() => {
    if (isNew) rows.current?.scrollToOffset({ offset: 0, animated: false });
  }, [isNew]);

  const askAtEnd = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    onScroll?.(event);
    const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
    keepPlace({ offset: contentOffset.y });
    // The height is that of the rows drawn so far. Whoever scrolls fast comes to its end with dozens of rows still to be drawn.
    const isAtEnd = contentOffset.y + 2 * layoutMeasurement.height >= contentSize.height;
    if (isAtEnd && places.length - lastPlace().last <= ROWS_LEFT) loadNext();
  };

  const [start] = useState(lastPlace);
  useLayoutEffect(() => {
    if (start.offset > 0) rows.current?.scrollToOffset({ offset: start.offset, animated: false });
  }, [start]);
  // What lies above that place only takes its room at first: dozens of rows in one piece would hold up the return.
  const isWhole = useDeferredValue(true, start.first === 0);
  const draw = (row: Row, index: number) => {
    const height = isWhole || index >= start.first || typeof row !== 'object' ? undefined : heights.get(row as object);
    return height === undefined ? renderRow(row, index) : <View style={{ height }} />;
  };

  const look = useRef(lookAt);
  useEffect(() => {
    look.current = (first, last) => {
      keepPlace({ first, last });
      lookAt((places[first] ?? first) - ROWS_AROUND, (places[last] ?? last) + ROWS_AROUND);
    };
  }, [lookAt, keepPlace, places]);
  // A list takes no other function later on.
  const [tellView] = useState(() => ({ viewableItems }: { viewableItems: ViewToken<Row>[] }) => {
    const indexes = viewableItems.flatMap(({ index }) => index ?? []);
    if (indexes.length > 0) look.current(Math.min(...indexes), Math.max(...indexes));
  });

  return (
    <RowList
      ref={rows}
      onViewableItemsChanged={tellView}
      initialNumToRender={Math.max(10, start.last + 1)}
      CellRendererComponent={MeasuredCell}
      style={styles.list}
      contentContainerStyle={[styles.content, props.hasFloatingButton && styles.aboveButton]}
      data={places.map((place) => list.rows[place])}
      keyExtractor={(row) => String(keyOf(row))}
      renderItem={({ item, index }) => draw(item, index)}
      ListEmptyComponent={
        list.loading === 'first' ? (
          <AtomSkeletonLoader length={8} />
        ) : list.failed === 'first' ? (
          <View style={styles.failed}>
            <AtomButton title="Try Again" state="outline" isLoading={list.loading === 'refresh'} onPress={props.list.tryAgain} />
          </View>
        ) : (
          <MoleculeEmptyList text={props.emptyText} icon={props.emptyIcon} />
        )
      }
      ListFooterComponent={
        // Of one height, loading or not: a list that shrinks after a failed page would report its end again, and
        // ask for that page without end.
        list.hasMore ? (
          <View style={[styles.nextPage, props.hasFloatingButton && styles.nextAboveButton]}>
            {list.loading === 'next' && <AtomSkeletonLoader length={3} />}
            {list.failed === 'next' && (
              <View style={styles.nextFailed}>
                <AtomButton title="Try Again" state="outline" onPress={props.list.tryAgain} />
              </View>
            )}
          </View>
        ) : null
      }
      onEndReached={loadNext}
      onEndReachedThreshold={1}
      onScroll={askAtEnd}
      scrollEventThrottle={100}
      refreshControl={
        <RefreshControl refreshing={list.loading === 'refresh'} onRefresh={props.list.refresh} colors={[themeColors.secondary]} />
      }
    />
  );
}

const styles = StyleSheet.create({
  failed: { flex: 1, justifyContent: 'center', padding: 16 },
  list: { flex: 1 },
  content: { flexGrow: 1 },
  aboveButton: { paddingBottom: FLOATING_BUTTON_ROOM },
  nextPage: { height: NEXT_PAGE_HEIGHT },
  nextAboveButton: { height: NEXT_PAGE_HEIGHT - FLOATING_BUTTON_ROOM },
  nextFailed: { padding: 16 },
});
