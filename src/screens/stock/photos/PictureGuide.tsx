import { useState } from 'react';

import { store } from '@/store';
import { setApplicationState } from '@/store/application';

import { DrawerQuizSuccess } from './DrawerQuizSuccess';
import { UploadModal } from './UploadModal';

const FULL_SCORE = 4;

type Props = {
  isOpen: boolean;
  onClose: () => void;
  /** On to the upload, from the result of a user who has passed. */
  onContinue?: () => void;
};

/** Teaches what a picture of a product should be like, and remembers when the user has passed. */
export const PictureGuide = ({ isOpen, ...props }: Props) => (isOpen ? <Guide {...props} /> : null);

function Guide({ onClose, onContinue }: Omit<Props, 'isOpen'>) {
  const [score, setScore] = useState<number>();
  return score === undefined ? (
    <UploadModal
      isModalVisible
      onCloseModal={onClose}
      onPress={(reached) => {
        setScore(reached);
        if (reached === FULL_SCORE) store.dispatch(setApplicationState({ productImageGuidePassed: true }));
      }}
    />
  ) : (
    <DrawerQuizSuccess
      isModalVisible
      score={score}
      total={FULL_SCORE}
      onCloseModal={onClose}
      onPress={() => setScore(undefined)}
      onContinue={onContinue}
    />
  );
}
