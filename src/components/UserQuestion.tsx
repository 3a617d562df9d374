import { useUserQuestion } from '@/core/userQuestion';

import { AtomText } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { questionDrawer, questionFont } from './MoleculeConfirmationDrawer';
import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';

/** What `askUser` asks, over whatever is on the screen. */
export function UserQuestion() {
  const question = useUserQuestion();
  if (!question) return null;
  const { title, text, left, right, answer } = question;
  return (
    <MoleculeBottomDrawer
      {...questionDrawer}
      isModalVisible
      modalTitle={title}
      onCloseModal={() => answer(undefined)}
      footer={
        <DrawerAnswers
          left={{ title: left, onPress: () => answer('left') }}
          right={{ title: right, onPress: () => answer('right') }}
        />
      }
    >
      <AtomText text={text} fontProperty={questionFont} />
    </MoleculeBottomDrawer>
  );
}
