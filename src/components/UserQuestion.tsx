/*
 * Shows the pending question from `useUserQuestion` as a drawer and hands the choice back through
 * the question's own `answer`. It keeps no state of its own: the drawer is open as long as the
 * hook returns a question.
 */
import { useUserQuestion } from '@/core/userQuestion';

import { AtomText } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { DrawerShowBillWarnings } from './DrawerShowBillWarnings';
import { questionDrawer, questionFont } from './MoleculeConfirmationDrawer';
import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';

/** What `askUser` asks and `tellUser` lists, over whatever is on the screen. */
export function UserQuestion() {
  const question = useUserQuestion();
  if (!question) return null;
  const { title, answer } = question;
  // Closing without a choice answers `undefined`, which keeps it apart from "left" and "right".
  const drawer = { isModalVisible: true, modalTitle: title, onCloseModal: () => answer(undefined) };
  // The presence of `rows` tells a list of warnings from a plain question. There `onContinue`
  // stays undefined unless `mayGoOn` is set.
  return 'rows' in question ? (
    <DrawerShowBillWarnings
      {...drawer}
      warnings={question.rows}
      onCheck={() => answer('left')}
      onContinue={question.mayGoOn ? () => answer('right') : undefined}
    />
  ) : (
    <MoleculeBottomDrawer
      {...questionDrawer}
      {...drawer}
      footer={
        <DrawerAnswers
          left={{ title: question.left, onPress: () => answer('left') }}
          right={{ title: question.right, onPress: () => answer('right') }}
        />
      }
    >
      <AtomText text={question.text} fontProperty={questionFont} />
    </MoleculeBottomDrawer>
  );
}
