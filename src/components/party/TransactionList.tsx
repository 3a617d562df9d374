import type { ComponentProps, ReactElement, ReactNode } from 'react';

import { MoleculePagedList } from '@/components/MoleculePagedList';
import { SearchBand } from '@/components/search/SearchBand';
import type { PagedList } from '@/core/hooks/usePagedList';
import { ovStrings } from '@/core/strings';

type Props<Row, Head> = {
  placeholder: string;
  searchText: string;
  onSearch: (text: string) => void;
  list: PagedList<Row, Head>;
  keyOf: ComponentProps<typeof MoleculePagedList<Row>>['keyOf'];
  renderCard: (row: Row) => ReactElement;
  /** The drawers of the cards: a card is gone as soon as its list loads again. */
  children?: ReactNode;
};

/** One tab of transactions: a search by number over the cards. */
export const TransactionList = <Row, Head>(props: Props<Row, Head>) => (
  <>
    <SearchBand
      isOverRows
      placeholder={props.placeholder}
      value={props.searchText}
      onTypeComplete={props.onSearch}
      focusOnClear={false}
    />
    <MoleculePagedList
      list={props.list}
      keyOf={props.keyOf}
      renderRow={props.renderCard}
      emptyText={ovStrings.parties.no_entries}
    />
    {props.children}
  </>
);
