import type { ReactNode } from 'react';
import { Modal } from 'react-native';

import { useBrowserBack } from '@/core/hooks/useBrowserBack';

type Props = { onBackKey?: () => void; 'aria-label'?: string; children: ReactNode };

/** A layer over the whole window, system bars included. The back key asks its owner to close it. */
export function ModalWindow({ onBackKey = () => {}, children, ...props }: Props) {
  useBrowserBack(true, onBackKey);
  return (
    <Modal
      visible
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onBackKey}
      {...props}
    >
      {children}
    </Modal>
  );
}
