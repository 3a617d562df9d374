import { useState } from 'react';

import { FilterSheet } from '@/components/lists/FilterSheet';
import { markOption, markSort, type Filters } from '@/core/filters';

type Props = {
  isModalVisible: boolean;
  /** As they are applied. */
  filters: Filters;
  /** While the choices are still to come, or could not be loaded. */
  isLoading: boolean;
  failure?: string;
  onTryAgain: () => void;
  onApplyFilter: (filters: Filters) => void;
  onCloseModal: () => void;
};

/** Narrows and orders the stock list. What is marked and not applied is forgotten. */
export const StockFiltersModal = ({ isModalVisible, ...props }: Props) => (isModalVisible ? <Choices {...props} /> : null);

function Choices({ filters, onApplyFilter, onCloseModal, ...loading }: Omit<Props, 'isModalVisible'>) {
  // Before the first mark the choices can still arrive.
  const [marked = filters, setMarked] = useState<Filters>();
  const apply = (chosen: Filters) => {
    onCloseModal();
    onApplyFilter(chosen);
  };
  return (
    <FilterSheet
      {...loading}
      isModalVisible
      onCloseModal={onCloseModal}
      filters={marked}
      onMark={setMarked}
      onApply={() => apply(marked)}
      onClear={() => apply({ groups: markOption(marked.groups), sorts: markSort(marked.sorts) })}
    />
  );
}
