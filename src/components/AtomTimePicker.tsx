import { useState } from 'react';

import { useBrowserBack } from '@/core/hooks/useBrowserBack';
import { TimeDialog } from '@/platform/datePicker';

type Props = {
  hours?: number | null;
  minutes?: number | null;
  onChangeTime: (hours: number, minutes: number) => void;
  onClose?: () => void;
};

/** Opens as soon as it is drawn; its owner takes it away when it reports a time or closes. */
export function AtomTimePicker({ hours, minutes, onChangeTime, onClose }: Props) {
  const [isOpen, setOpen] = useState(true);
  const dismiss = () => {
    setOpen(false);
    onClose?.();
  };
  useBrowserBack(isOpen, dismiss);
  if (!isOpen) return null;
  return (
    <TimeDialog
      hours={hours || 0}
      minutes={minutes || 0}
      onDismiss={dismiss}
      onConfirm={(time) => {
        setOpen(false);
        onChangeTime(time.hours, time.minutes);
      }}
    />
  );
}
