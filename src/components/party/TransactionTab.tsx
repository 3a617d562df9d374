import { useEffect, useEffectEvent, useState, type Dispatch, type ReactElement, type SetStateAction } from 'react';

import { usePagedList, type PageReply } from '@/core/hooks/usePagedList';
import { showFailure } from '@/core/messages';
import type { Identifier } from '@/store/types';

import { NoteDrawers } from './NoteDrawers';
import type { Note, NoteParty } from './notes';
import { TransactionList } from './TransactionList';

/** The lists of bills, returns and payments are 1, 2 and 3 for customers and distributors alike. */
export type TransactionCounts = Partial<Record<number, number>>;
export type TransactionPage<Row> = PageReply<Row, TransactionCounts>;

export type TransactionTabProps = {
  /** Gets the counts of the tabs, as far as a reply has them. */
  updateCounts: Dispatch<SetStateAction<TransactionCounts>>;
};

type Props<Row, Scope> = TransactionTabProps & {
  tab: number;
  /** Whose transactions, or of which day; null while that is still to come. */
  scope: Scope | null;
  loadPage: (query: Scope & { search_text: string }, page_no: number) => Promise<TransactionPage<Row>>;
  placeholder: string;
  keyOf: (row: Row) => string | number;
  renderCard: (row: Row, openNote: () => void) => ReactElement;
  notesOf: NoteParty;
  /** Whose note it is. */
  ownerOf: (row: Row) => Identifier | undefined;
  /** Said of a note that came from the desktop application. */
  desktopText: string;
  /** A note was changed or deleted, so that the party's balance is another. */
  onNoteChange?: () => void;
};

/** The bills, returns or payments of one party or of one day. */
export function TransactionTab<Row extends object, Scope extends object>(props: Props<Row, Scope>) {
  const { tab, scope, updateCounts } = props;
  const [search_text, setSearchText] = useState('');
  const [noted, setNoted] = useState<Row>();
  const list = usePagedList(props.loadPage, scope && { ...scope, search_text });

  const { head } = list;
  const report = useEffectEvent((counts: TransactionCounts) => {
    const known = Object.entries(counts).filter(([, count]) => count !== undefined);
    updateCounts((old) => ({ ...old, ...Object.fromEntries(known) }));
  });
  useEffect(() => {
    if (head) report(head);
  }, [head]);

  const openNote = (row: Row) => {
    if ((row as Note).is_external_entry) setNoted(row);
    else showFailure(props.desktopText);
  };
  return (
    <TransactionList
      placeholder={props.placeholder}
      searchText={search_text}
      onSearch={setSearchText}
      list={list}
      keyOf={props.keyOf}
      renderCard={(row) => props.renderCard(row, () => openNote(row))}
    >
      {noted ? (
        <NoteDrawers
          entity_type={props.notesOf}
          entity_id={props.ownerOf(noted) ?? 0}
          note={noted as Note}
          onChange={(isDeleted) => {
            if (isDeleted) updateCounts((old) => ({ ...old, [tab]: Math.max((old[tab] ?? 1) - 1, 0) }));
            props.onNoteChange?.();
            list.reload();
          }}
          onClose={() => setNoted(undefined)}
        />
      ) : null}
    </TransactionList>
  );
}
