import { memo, useDeferredValue, type ReactElement, type ReactNode, type Ref } from 'react';
import { FlatList, type FlatListProps, type ListRenderItemInfo } from 'react-native';

import { dragToDismiss } from '@/platform/dragToDismiss';

type Props<Row> = Omit<FlatListProps<Row>, 'renderItem'> & {
  ref?: Ref<FlatList<Row>>;
  renderItem: (info: ListRenderItemInfo<Row>) => ReactElement | null;
};

type CellProps = ListRenderItemInfo<unknown> & { renderItem: (info: ListRenderItemInfo<unknown>) => ReactNode };

/** `memo` by measurement: a list draws all its rows anew when its screen comes to the front or leaves it. */
const Cell = memo(function Cell({ renderItem, ...info }: CellProps) {
  return renderItem(info);
});

/**
 * A list of rows without limit. It draws few at a time, and few screens ahead: each batch is drawn in one piece, during
 * which a cheap phone answers no touch.
 */
export function RowList<Row>({ renderItem, ...list }: Props<Row>) {
  return (
    <FlatList
      maxToRenderPerBatch={4}
      updateCellsBatchingPeriod={10}
      windowSize={9}
      keyboardShouldPersistTaps="handled"
      {...dragToDismiss}
      {...list}
      renderItem={(info) => <Cell {...info} renderItem={renderItem as never} />}
    />
  );
}

/** For what a reply brings: it is drawn in slices, between which keys and touches are answered. */
export const DrawnLater = ({ children }: { children: ReactNode }) => useDeferredValue(children);
