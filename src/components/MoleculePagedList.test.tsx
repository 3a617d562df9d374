/*
 * Feeds the list hand-made states in place of those from `usePagedList` and checks which message
 * or rows are drawn. One mounted list is redrawn from step to step, so the order of the steps
 * matters.
 */
import { render, screen } from '@testing-library/react-native';

import type { PagedList } from '@/core/hooks/usePagedList';

import { AtomText } from './AtomText';
import { MoleculePagedList } from './MoleculePagedList';

/**
 * A list that has loaded and found nothing; `draw` lays the changes of a step over it. The zero
 * place means there is no earlier scroll position to return to.
 */
const list: PagedList<string> = {
  rows: [],
  newness: [],
  loading: null,
  hasMore: false,
  failed: null,
  refresh: () => {},
  reload: () => {},
  loadNext: () => {},
  lookAt: () => {},
  lastPlace: () => ({ offset: 0, first: 0, last: 0 }),
  keepPlace: () => {},
  tryAgain: () => {},
};
const draw = (changes: Partial<PagedList<string>>) => (
  <MoleculePagedList
    list={{ ...list, ...changes }}
    keyOf={(row) => row}
    renderRow={(row) => <AtomText text={row} />}
    emptyText="No Entries"
  />
);

test('only a loaded list is called empty, and a row that moved to another page is drawn once, where it was loaded last', async () => {
  await render(draw({ loading: 'first' }));
  expect(screen.queryByText('No Entries')).toBeNull();
  await screen.rerender(draw({ failed: 'first' }));
  expect(screen.queryByText('No Entries')).toBeNull();
  expect(screen.getByText('Try Again')).toBeOnTheScreen();
  await screen.rerender(draw({}));
  expect(screen.getByText('No Entries')).toBeOnTheScreen();
  // The row "a" stands at places 0 and 2. With equal newness the first copy stays; with 2 against
  // 1 place 2 wins, which leaves places 1, 2, 3 and so "b a c"; with 3 against 2 place 0 wins.
  for (const [newness, drawn] of [
    [[1, 1, 1, 1], 'a b c'],
    [[1, 1, 2, 2], 'b a c'],
    [[3, 3, 2, 2], 'a b c'],
  ] as [number[], string][]) {
    await screen.rerender(draw({ rows: ['a', 'b', 'a', 'c'], newness }));
    expect(
      screen
        .getAllByText(/^[abc]$/)
        .map((row) => row.props.children[0])
        .join(' '),
    ).toBe(drawn);
  }
});
