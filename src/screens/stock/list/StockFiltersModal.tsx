import { useState } from 'react';

import { FilterSheet } from '@/components/lists/FilterSheet';
import { markOption, markSort, type Filters } from '@/core/filters';

type Props = {
  isModalVisible: boolean;
  /** As they are applied. */
  filters: Filters;
  onApplyFilter: (filters: Filters) => void;
  onCloseModal: () => void;
};

/** Narrows and orders the stock list. What is marked and not applied is forgotten. */
export const StockFiltersModal = ({ isModalVisible, ...props }: Props) => (isModalVisible ? <Choices {...props} /> : null);

function Choices({ filters, onApplyFilter, onCloseModal }: Omit<Props, 'isModalVisible'>) {
  const [marked, setMarked] = useState(filters);
  const apply = (chosen: Filters) => {
    onCloseModal();
    onApplyFilter(chosen);
  };
  return (
    <FilterSheet
      isModalVisible
      onCloseModal={onCloseModal}
      filters={marked}
      onMark={setMarked}
      onApply={() => apply(marked)}
      onClear={() => apply({ groups: markOption(marked.groups), sorts: markSort(marked.sorts) })}
    />
  );
}
