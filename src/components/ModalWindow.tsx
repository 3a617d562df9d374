import { useEffect, useSyncExternalStore, type ReactNode } from 'react';
import { Modal } from 'react-native';

import { useBrowserBack } from '@/core/hooks/useBrowserBack';
import { useClosingNote } from '@/core/hooks/useClosingNote';
import { useFocusReturn } from '@/core/hooks/useFocusReturn';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { byHand } from '@/core/messages';
import { createWatched } from '@/core/watched';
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

const areAway = createWatched(false);

/** For a screen that comes by itself: what was open over the others waits until it is gone. */
export function useWindowsAway() {
  useEffect(() => {
    areAway.set(true);
    return () => areAway.set(false);
  }, []);
}

/** A layer over the whole window, system bars included. The back key asks its owner to close it. */
export function ModalWindow(props: Props) {
  const isInFront = useScreenFocus();
  return useSyncExternalStore(areAway.subscribe, areAway.get) && !isInFront ? null : <OpenWindow {...props} />;
}

function OpenWindow({ onBackKey = () => {}, children, ...props }: Props) {
  const goBack = () => byHand(onBackKey);
  useBrowserBack(true, goBack);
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
      onRequestClose={goBack}
      {...props}
    >
      <FocusReturn />
      {children}
    </Modal>
  );
}
