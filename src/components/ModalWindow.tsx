import type { ReactNode } from 'react';
import { Modal } from 'react-native';

import { useBrowserBack } from '@/core/hooks/useBrowserBack';
import { useClosingNote } from '@/core/hooks/useClosingNote';
import { useFocusReturn } from '@/core/hooks/useFocusReturn';
import { useWindowKeyboard } from '@/platform/windowKeyboard';

import { useHeldPanels } from './MoleculeTabPanels';

type Props = { onBackKey?: () => void; 'aria-label'?: string; children: ReactNode };

/**
 * The browser's library gives the focus back, too, as the window goes, but of a window over another to the first
 * control of that one. What lies inside the window goes after it, and has the last word.
 */
function FocusReturn() {
  useFocusReturn();
  return null;
}

/** A layer over the whole window, system bars included. The back key asks its owner to close it. */
export function ModalWindow({ onBackKey = () => {}, children, ...props }: Props) {
  useBrowserBack(true, onBackKey);
  useWindowKeyboard();
  useClosingNote(true);
  useHeldPanels();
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
      <FocusReturn />
      {children}
    </Modal>
  );
}
