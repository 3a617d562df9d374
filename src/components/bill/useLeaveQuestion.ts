import { useState } from 'react';

import { heldByChange, heldBySave, leaveAnswers } from '@/components/HeldScreen';
import { billDeed, type BillKind } from '@/core/bills/billDeed';
import { useOpenDeed } from '@/core/deeds/openDeeds';
import { useBackKey } from '@/core/hooks/useBackKey';
import { goBack, openRoute, returnOr } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';

type Leaving = {
  kind: BillKind;
  /** By which it is known until it is saved. */
  begun_at: number;
  /** Whether the arrow and the phone's back key ask first. On a bill they differ. */
  arrowAsks: boolean;
  keyAsks: boolean;
  /** A saved bill is being changed. Unlike a new one it has no draft that would keep what is typed: both ask alike. */
  isCorrection: boolean;
  /** What was sent of it last got no answer. */
  isUnanswered: boolean;
  /** In place of the usual one, which says that the bill would be lost. */
  question?: string;
  /** A saved bill is only looked at, and maybe deleted. */
  isViewed: boolean;
  /** Where "Yes, go back" leads. One step back where the user may not see the list. */
  listScreen?: RouteName;
  /** Leaves without a question, by the arrow. One step back unless given. */
  leave?: () => void;
  /** The user gives the bill up. */
  onGivenUp?: () => void;
};

/** The ways back from an open bill. A new one that a quick action opened is left at once, by either. */
export function useLeaveQuestion(leaving: Leaving) {
  const { kind, begun_at, arrowAsks, keyAsks, isCorrection, question, isViewed, listScreen } = leaving;
  const { leave = goBack, onGivenUp } = leaving;
  const [isAsking, setIsAsking] = useState(false);
  // Its save was not answered. Whoever is told that the bill is lost enters it again, and has it twice.
  const isSent = useOpenDeed(billDeed(kind, begun_at)) !== undefined;
  const isPerhapsSaved = isSent || (isCorrection && leaving.isUnanswered);
  const step = (asks: boolean, go: () => void) => {
    if (isPerhapsSaved || (asks && isCorrection)) setIsAsking(true);
    else {
      returnOr(() => {
        if (asks) return setIsAsking(true);
        onGivenUp?.();
        go();
      });
    }
  };
  useBackKey(() => {
    step(isCorrection ? arrowAsks : keyAsks, goBack);
    return true;
  });

  const openList = () => returnOr(() => (listScreen ? openRoute(listScreen) : goBack()));
  const saving = heldBySave(kind);

  return {
    isPerhapsSaved,
    /** For `MoleculeScreen` while the bill is on its way to the back end. Its draft stays. */
    held: { ...(isViewed ? heldByChange(kind) : saving), leave: openList },
    onBackPress: () => step(arrowAsks, leave),
    /** For `MoleculeConfirmationDrawer`. */
    leaveDrawer: {
      isModalVisible: isAsking,
      confirmationDescription:
        question ??
        (isPerhapsSaved ? saving.question : 'Are you sure you want to go back? Please note that all progress would be lost'),
      ...leaveAnswers,
      onCloseModal: () => setIsAsking(false),
      onDelete: () => {
        setIsAsking(false);
        onGivenUp?.();
        openList();
      },
    },
  };
}
