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

const isWish = ({ showExpired, showQtyLowToHigh }: Wanted) => Boolean(showExpired || showQtyLowToHigh);

/**
 * Search and filters of the stock list. They are gone at the next visit, unless `isKept`: a sheet is open over the list,
 * and its user comes back to the same rows. `params` are those of the route.
 */
export function useStockFilters(params: Wanted | undefined, isKept: boolean) {
  const { data, failure, tryAgain } = useLoaded(getStockFilters, null, { reloadsOnFocus: true });
  const [applied, setApplied] = useState<Filters>();
  const [applyCount, setApplyCount] = useState(0);
  const [searchText, setSearchText] = useState('');
  const reset = () => {
    setApplied(undefined);
    setSearchText('');
  };
  const isInFront = useScreenFocus();
  const [wasInFront, setWasInFront] = useState(isInFront);
  if (wasInFront !== isInFront) {
    setWasInFront(isInFront);
    if (!isInFront && !isKept) reset();
  }
  // A way back brings none: the list has been opened anew.
  const [opening, setOpening] = useState(params);
  if (opening !== params) {
    setOpening(params);
    reset();
  }
  const wanted = params ?? {};

  const filters = applied ?? preset({ ...NO_FILTERS, ...data }, wanted);
  const isFiltered = hasOption(filters);
  const sort = chosenSort(filters);
  // Without a wish for what is shown first the list need not wait for its filters. With one it must not show all instead.
  const isWaiting = isWish(wanted) && !data;
  return {
    searchText,
    setSearchText,
    filters,
    /** Loads the list anew, also where nothing has changed. Choices that are still to come must not be taken for none. */
    setFilters: (chosen: Filters) => {
      if (data) setApplied(chosen);
      setApplyCount(applyCount + 1);
    },
    loading: { isLoading: !data && failure === undefined, failure: data ? undefined : failure, onTryAgain: tryAgain },
    /** Why the wish cannot be met. */
    failure: isWaiting ? failure : undefined,
    isApplied: isFiltered || sort !== undefined,
    query: isWaiting ? null : { searchText, groups: isFiltered ? filters.groups : undefined, sort, applyCount },
  };
}
