/*
 * Shows the platform's date dialog as soon as it mounts and hands the confirmed day to its owner,
 * as a `Date` or as a `YYYY-MM-DD` string. Nothing sets the open state back to true, so another
 * pick needs a new mount.
 */
import { useState } from 'react';
import dayjs from 'dayjs';

import { useBrowserBack } from '@/core/hooks/useBrowserBack';
import { DateDialog } from '@/platform/datePicker';

import type { DateValue } from './inputs/dateRanges';
import { useDay } from './inputs/useDay';

type Props = {
  date?: DateValue;
  onClose?: () => void;
} & (
  | { give_raw_date?: false; onChangeDate: (date: string) => void }
  | { give_raw_date: true; onChangeDate: (date: Date) => void }
);

/** Opens as soon as it is drawn; its owner takes it away when it reports a date or closes. */
export function AtomDatePicker(props: Props) {
  const { onClose } = props;
  const [isOpen, setIsOpen] = useState(true);
  const date = useDay(props.date);
  const dismiss = () => {
    setIsOpen(false);
    onClose?.();
  };
  useBrowserBack(isOpen, dismiss);
  if (!isOpen) return null;
  return (
    <DateDialog
      date={date}
      onDismiss={dismiss}
      onConfirm={(picked) => {
        // Confirming does not call `onClose`: the owner must take `onChangeDate` as the end too.
        setIsOpen(false);
        if (props.give_raw_date) props.onChangeDate(picked);
        else props.onChangeDate(dayjs(picked).format('YYYY-MM-DD'));
      }}
    />
  );
}
