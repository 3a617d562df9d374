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
  const [isOpen, setIsOpen] = useState(true);
  const dismiss = () => {
    setIsOpen(false);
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
        setIsOpen(false);
        onChangeTime(time.hours, time.minutes);
      }}
    />
  );
}
