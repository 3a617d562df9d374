import { useState } from 'react';

import { getTicketFilters, type TicketChoices } from '@/api/tickets';
import { FilterSheet } from '@/components/lists/FilterSheet';
import {
  chosenOption,
  chosenSort,
  presetOption,
  presetSort,
  type FilterOption,
  type Filters,
  type SortEntry,
} from '@/core/filters';
import { useLoaded } from '@/core/hooks/useLoaded';

type Props = {
  /** As applied now. */
  applied: TicketChoices;
  onApply: (choices: TicketChoices) => void;
  onCloseModal: () => void;
};

/** Its owner creates it anew for each opening: choices that were not applied are gone then. */
export function TicketingFilterDrawer({ applied, onApply, onCloseModal }: Props) {
  const { data, failure, isSlow, tryAgain } = useLoaded(getTicketFilters, null);
  const [marked, setMarked] = useState<Filters>();
  const apply = (choices: TicketChoices) => {
    onApply(choices);
    onCloseModal();
  };
  const shown = marked ?? {
    // The choices come as one flat list, which the sheet takes for a group without a name.
    groups: presetOption(
      [{ filter_alias: '', filter_options: data?.generic_filters ?? [] }],
      (applied.ticket_filter as FilterOption).filter_id,
    ),
    sorts: presetSort(data?.sort_filters ?? [], (applied.sort_filter as SortEntry).sort_alias),
  };
  return (
    <FilterSheet
      isModalVisible
      onCloseModal={onCloseModal}
      filters={shown}
      onMark={setMarked}
      isLoading={isSlow && !data}
      failure={data ? undefined : failure}
      onTryAgain={tryAgain}
      onApply={() => apply({ ticket_filter: chosenOption(shown) ?? {}, sort_filter: chosenSort(shown) ?? {} })}
      onClear={() => apply({ ticket_filter: {}, sort_filter: {} })}
    />
  );
}
