import { useEffect, useEffectEvent, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import {
  chosenSort,
  hasOption,
  markOption,
  markSort,
  NO_FILTERS,
  presetSort,
  type FilterGroup,
  type Filters,
  type SortEntry,
} from '@/core/filters';
import { useNewestReply } from '@/core/hooks/useNewestReply';

import { FilterSheet } from './FilterSheet';

/** What a list sends along: all groups with their marks, and the chosen order. */
export type AppliedFilters = { groups: FilterGroup[]; sort: SortEntry | object; isApplied: boolean };

export const NOTHING_APPLIED: AppliedFilters = { groups: [], sort: {}, isApplied: false };

type Props = {
  isModalVisible: boolean;
  onCloseModal: () => void;
  load: () => Promise<APIResponse<Filters>>;
  /** Shown as chosen from the start. */
  initialSort?: SortEntry;
  /** Marks that were not applied outlast a closing, but not a visit to another screen. */
  parentFocused: boolean;
  /** Nor a closing. */
  forgetsMarks?: boolean;
  onApply: (applied: AppliedFilters) => void;
};

/** The filters of a list whose choices the back end names. */
export function PartiesFiltersModal(props: Props) {
  const { isModalVisible, onCloseModal, load, initialSort, parentFocused, onApply } = props;
  const [filters, setFilters] = useState<Filters>();
  const [marked, setMarked] = useState<Filters>();
  const [failure, setFailure] = useState<string>();
  const { isSlow, ask } = useNewestReply();

  const preset = (loaded: Filters): Filters =>
    initialSort ? { groups: markOption(loaded.groups), sorts: presetSort(loaded.sorts, initialSort.sort_alias) } : loaded;
  const settle = (settled: Filters) => {
    setFilters(settled);
    setMarked(undefined);
  };
  const loadChoices = () =>
    void ask(load(), ({ data, statusCode, message }) => {
      setFailure(statusCode === 200 ? undefined : message);
      if (statusCode === 200) settle(preset({ groups: data.groups ?? [], sorts: data.sorts ?? [] }));
    });
  // Asked for when they are first wanted, and again as long as they have not come.
  const start = useEffectEvent(() => {
    if (!filters) loadChoices();
  });
  useEffect(() => {
    if (isModalVisible) start();
  }, [isModalVisible]);

  const [wasFocused, setWasFocused] = useState(parentFocused);
  if (wasFocused !== parentFocused) {
    setWasFocused(parentFocused);
    if (!parentFocused && filters) settle({ groups: markOption(filters.groups), sorts: markSort(filters.sorts) });
  }

  const shown = marked ?? filters ?? NO_FILTERS;
  return (
    <FilterSheet
      isModalVisible={isModalVisible}
      onCloseModal={() => {
        if (props.forgetsMarks) setMarked(undefined);
        onCloseModal();
      }}
      filters={shown}
      onMark={setMarked}
      isLoading={isSlow}
      failure={failure}
      onTryAgain={loadChoices}
      onApply={() => {
        const sort = chosenSort(shown);
        if (marked) settle(marked);
        onApply({ groups: shown.groups, sort: sort ?? {}, isApplied: sort !== undefined || hasOption(shown) });
        onCloseModal();
      }}
      onClear={() => {
        settle({ groups: markOption(shown.groups), sorts: markSort(shown.sorts) });
        onApply(NOTHING_APPLIED);
        onCloseModal();
      }}
    />
  );
}
