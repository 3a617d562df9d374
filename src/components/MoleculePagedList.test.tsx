import { render, screen } from '@testing-library/react-native';

import type { PagedList } from '@/core/hooks/usePagedList';

import { AtomText } from './AtomText';
import { MoleculePagedList } from './MoleculePagedList';

const list: PagedList<string> = {
  rows: [],
  loading: null,
  hasMore: false,
  failed: null,
  refresh: () => {},
  reload: () => {},
  loadNext: () => {},
  lookAt: () => {},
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

test('only a loaded list is called empty, and a row that moved to a later page is drawn once', async () => {
  await render(draw({ loading: 'first' }));
  expect(screen.queryByText('No Entries')).toBeNull();
  await screen.rerender(draw({ failed: 'first' }));
  expect(screen.queryByText('No Entries')).toBeNull();
  expect(screen.getByText('Try Again')).toBeOnTheScreen();
  await screen.rerender(draw({}));
  expect(screen.getByText('No Entries')).toBeOnTheScreen();
  await screen.rerender(draw({ rows: ['a', 'b', 'a'] }));
  expect(screen.getAllByText(/^[ab]$/).map((row) => row.props.children[0])).toEqual(['a', 'b']);
});
