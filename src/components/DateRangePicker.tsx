import { useState } from 'react';

import { useBrowserBack } from '@/core/hooks/useBrowserBack';
import { RangeDialog, type DateRange } from '@/platform/datePicker';

import { endOfDay, type DateValue } from './inputs/dateRanges';
import { useDay } from './inputs/useDay';

type Props = {
  /** Read once, when the control is created. */
  visible?: boolean;
  selectedDateRange?: { from_date?: DateValue; to_date?: DateValue } | null;
  onChangeDate: (range: DateRange) => void;
  onClose?: () => void;
};

/** The range dialog alone; its owner takes it away when it reports a range or closes. */
export function DateRangePicker({ visible = false, selectedDateRange, onChangeDate, onClose }: Props) {
  const [isOpen, setIsOpen] = useState(visible);
  const startDate = useDay(selectedDateRange?.from_date);
  const endDate = useDay(selectedDateRange?.to_date);
  const isWhole = Boolean(startDate && endDate);
  const dismiss = () => {
    onClose?.();
    setIsOpen(false);
  };
  useBrowserBack(isOpen, dismiss);
  if (!isOpen) return null;
  return (
    <RangeDialog
      startDate={isWhole ? startDate : undefined}
      endDate={isWhole ? endDate : undefined}
      onDismiss={dismiss}
      onConfirm={({ startDate: from, endDate: to }) => {
        setIsOpen(false);
        // The dialog gives a single tapped day, or a range left as it was, without the hours of its last day.
        onChangeDate({ startDate: from, endDate: endOfDay(to) });
      }}
    />
  );
}
