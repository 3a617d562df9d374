import { useState } from 'react';

import { useBackKey } from '@/core/hooks/useBackKey';
import { goBack, openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';

type Leaving = {
  /** Whether the arrow and the phone's back key ask first. On a bill they differ. */
  arrowAsks: boolean;
  keyAsks: boolean;
  /** In place of the usual one, which says that the bill would be lost. */
  question?: string;
  /** A bill on its way to the back end is not left: nobody would see what became of it. */
  isBusy: boolean;
  /** Where "Yes, go back" leads. One step back for who may not see the list. */
  listScreen?: string;
  /** Leaves without a question, by the arrow. One step back unless given. */
  leave?: () => void;
};

/** The ways back from an open bill. A bill opened by a quick action is left at once, by either. */
export function useLeaveQuestion({ arrowAsks, keyAsks, question, isBusy, listScreen, leave = goBack }: Leaving) {
  const [isAsking, setIsAsking] = useState(false);
  const step = (asks: boolean, go: () => void) => {
    if (isBusy) return;
    if (asks) setIsAsking(true);
    else go();
  };

  const answerKey = quickActionBackNavigationSuper(() => {
    step(keyAsks, goBack);
    return true;
  });
  useBackKey(() => isBusy || answerKey());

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
        if (listScreen) openRoute(listScreen);
        else goBack();
      },
    },
  };
}
