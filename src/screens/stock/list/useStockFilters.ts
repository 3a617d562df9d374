import { useState } from 'react';

import { getStockFilters } from '@/api/stock';
import { chosenSort, hasOption, markOption, NO_FILTERS, presetSort, type Filters } from '@/core/filters';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';

/** What the opener of the list wants to see first. */
export type Wanted = { showExpired?: boolean; showQtyLowToHigh?: boolean };

export function preset({ groups, sorts }: Filters, { showExpired, showQtyLowToHigh }: Wanted): Filters {
  if (!showExpired) return { groups, sorts: showQtyLowToHigh ? presetSort(sorts, 'Stock Qty - Low to High') : sorts };
  // A press on what came marked would take the mark away.
  const unmarked = markOption(groups);
  const group = unmarked.find(({ filter_id }) => filter_id === 1);
  const expired = group?.filter_options?.find(({ filter_id }) => filter_id === 'expired');
  return preset({ groups: markOption(unmarked, group, expired), sorts }, { showQtyLowToHigh });
}

/**
 * Search and filters of the stock list. They are gone at the next visit, unless `isKept`: a sheet is open over the list,
 * and its user comes back to the same rows.
 */
export function useStockFilters(wanted: Wanted, isKept: boolean) {
  const { data, failure } = useLoaded(getStockFilters, null, { reloadsOnFocus: true });
  const [applied, setApplied] = useState<Filters>();
  const [searchText, setSearchText] = useState('');
  const isInFront = useScreenFocus();
  const [wasInFront, setWasInFront] = useState(isInFront);
  if (wasInFront !== isInFront) {
    setWasInFront(isInFront);
    if (!isInFront && !isKept) {
      setApplied(undefined);
      setSearchText('');
    }
  }

  const filters = applied ?? preset({ ...NO_FILTERS, ...data }, wanted);
  const isFiltered = hasOption(filters);
  const sort = chosenSort(filters);
  // Without a wish for what is shown first the list need not wait for its filters.
  const isWaiting = Boolean(wanted.showExpired || wanted.showQtyLowToHigh) && !data && failure === undefined;
  return {
    searchText,
    setSearchText,
    filters,
    setFilters: setApplied,
    isApplied: isFiltered || sort !== undefined,
    query: isWaiting ? null : { searchText, groups: isFiltered ? filters.groups : undefined, sort },
  };
}
