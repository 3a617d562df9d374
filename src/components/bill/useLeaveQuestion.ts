import { useState } from 'react';

import { useBackKey } from '@/core/hooks/useBackKey';
import { goBack, openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';

/** Back to where a quick action came from; from any other bill as given. */
const returnOr = (go: () => void) =>
  quickActionBackNavigationSuper(() => {
    go();
    return true;
  })();

type Leaving = {
  /** Whether the arrow and the phone's back key ask first. On a bill they differ. */
  arrowAsks: boolean;
  keyAsks: boolean;
  /** A saved bill is being changed. Unlike a new one it has no draft that would keep what is typed. */
  isCorrection: boolean;
  /** In place of the usual one, which says that the bill would be lost. */
  question?: string;
  /** A bill on its way to the back end is not left: nobody would see what became of it. */
  isBusy: boolean;
  /** Where "Yes, go back" leads. One step back for who may not see the list. */
  listScreen?: string;
  /** Leaves without a question, by the arrow. One step back unless given. */
  leave?: () => void;
};

/** The ways back from an open bill. A new one that a quick action opened is left at once, by either. */
export function useLeaveQuestion(leaving: Leaving) {
  const { arrowAsks, keyAsks, isCorrection, question, isBusy, listScreen, leave = goBack } = leaving;
  const [isAsking, setIsAsking] = useState(false);
  const step = (asks: boolean, go: () => void) => {
    if (isBusy) return;
    if (asks && isCorrection) setIsAsking(true);
    else returnOr(() => (asks ? setIsAsking(true) : go()));
  };
  useBackKey(() => {
    step(keyAsks, goBack);
    return true;
  });

  return {
    onBackPress: () => step(arrowAsks, leave),
    /** For `MoleculeConfirmationDrawer`. */
    leaveDrawer: {
      isModalVisible: isAsking,
      confirmationDescription:
        question ?? 'Are you sure you want to go back? Please note that all progress would be lost',
      cancelText: 'No, wait here',
      confirmationText: 'Yes, go back',
      onCloseModal: () => setIsAsking(false),
      onDelete: () => {
        setIsAsking(false);
        returnOr(() => (listScreen ? openRoute(listScreen) : goBack()));
      },
    },
  };
}
