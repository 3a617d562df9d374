import { useEffect, useEffectEvent, useState, type ReactElement, type ReactNode } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import type { APIResponse } from '@/api/fetchAPI';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import type { FilterGroup, Filters, SortEntry } from '@/core/filters';
import { useLateFocus } from '@/core/hooks/useLateFocus';
import { usePagedList, type PageReply } from '@/core/hooks/usePagedList';
import { ovStrings } from '@/core/strings';

import { NOTHING_APPLIED, PartiesFiltersModal, type AppliedFilters } from './PartiesFiltersModal';
import { SearchWithFilter } from './SearchWithFilter';

type PartyQuery = { search_text: string; filters: FilterGroup[]; sort_filter: SortEntry | object };

type Props<Party> = {
  /** Above the search. */
  header?: ReactNode;
  placeholder: string;
  loadPage: (query: PartyQuery, page_no: number) => Promise<PageReply<Party>>;
  loadFilters: () => Promise<APIResponse<Filters>>;
  /** Filters that were marked and not applied are forgotten as their drawer closes. */
  forgetsMarks?: boolean;
  /** The order with which the list was opened. */
  initialSort?: SortEntry;
  /** Whether the screen around is in front; the tab itself may be hidden. */
  parentFocused: boolean;
  keyOf: (party: Party) => string | number;
  renderRow: (party: Party) => ReactElement;
  emptyText?: string;
  emptyIcon?: LucideIcon;
  /** How many are loaded, after each load. */
  onCount?: (count: number) => void;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
};

/**
 * The parties of the business, or what belongs to one of them. The search begins afresh each time the list comes to the
 * front, filters with each visit of the screen.
 */
export function PartyList<Party>({ initialSort, parentFocused, ...props }: Props<Party>) {
  const isInFront = useLateFocus();
  const startWith = (sort?: SortEntry): AppliedFilters => (sort ? { groups: [], sort, isApplied: true } : NOTHING_APPLIED);
  const [searchText, setSearchText] = useState('');
  const [applied, setApplied] = useState(() => startWith(initialSort));
  const [isFilterOpen, setIsFilterOpen] = useState(false);

  const [visit, setVisit] = useState({ isInFront, parentFocused, initialSort });
  const hasMoved = visit.parentFocused !== parentFocused || visit.initialSort !== initialSort;
  if (hasMoved || visit.isInFront !== isInFront) {
    setVisit({ isInFront, parentFocused, initialSort });
    // At the way out, so that the plain list is back at once and keeps its place for the return.
    if (!isInFront) setSearchText('');
    if (!parentFocused) {
      setApplied(NOTHING_APPLIED);
      setIsFilterOpen(false);
    } else if (hasMoved && initialSort) {
      setSearchText('');
      setApplied(startWith(initialSort));
    }
  }

  const query: PartyQuery = { search_text: searchText, filters: applied.groups, sort_filter: applied.sort };
  const list = usePagedList(props.loadPage, query);
  const count = list.loading === 'first' || list.failed === 'first' ? undefined : list.rows.length;
  const tellCount = useEffectEvent((loaded: number) => props.onCount?.(loaded));
  useEffect(() => {
    if (count !== undefined) tellCount(count);
  }, [count]);
  return (
    <>
      {props.header}
      <SearchWithFilter
        key={String(isInFront)}
        placeholder={props.placeholder}
        value={searchText}
        onTypeComplete={setSearchText}
        isFiltered={applied.isApplied}
        onOpenFilter={() => setIsFilterOpen(true)}
      />
      <MoleculePagedList
        list={list}
        keyOf={props.keyOf}
        renderRow={props.renderRow}
        emptyText={props.emptyText ?? ovStrings.parties.no_entries}
        emptyIcon={props.emptyIcon}
        hasFloatingButton
        onScroll={props.onScroll}
      />
      <PartiesFiltersModal
        isModalVisible={isFilterOpen && isInFront}
        onCloseModal={() => setIsFilterOpen(false)}
        load={props.loadFilters}
        initialSort={initialSort}
        parentFocused={parentFocused}
        forgetsMarks={props.forgetsMarks}
        onApply={setApplied}
      />
    </>
  );
}
