/*
 * Offers to edit or delete a note, and asks once more before it deletes. Editing is left to the
 * owner through `onUpdate(true)`, whereas deleting happens here: `isAsking` swaps the options for
 * the question, and `remove` sends the request. After a pause with a message the owner hears
 * `onUpdate(false)`, and the drawer closes if it is still there.
 */
import { useState } from 'react';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { AtomText } from '@/components/AtomText';
import { DrawerOptions } from '@/components/bill/DrawerOptions';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { questionDrawer, questionFont } from '@/components/MoleculeConfirmationDrawer';
import { useSending } from '@/core/hooks/useSending';
import { useStay } from '@/core/hooks/useStay';
import { ovStrings } from '@/core/strings';
import type { Identifier } from '@/store/types';

import { noteSides, saveNote, type Note, type NoteParty } from './notes';

type Props = Omit<DrawerProps, 'isModalVisible'> & {
  heading?: string;
  entity_type: NoteParty;
  entity_id: Identifier;
  note_info: Note;
  /** True to edit the note, false once it is deleted. */
  onUpdate: (isEdit: boolean) => void;
  /** Shows the note as it is by now. */
  openAgain: () => void;
};

/**
 * The message of the deletion gets this long before the owner is told and the drawer goes.
 */
const DELETED_PAUSE = 1000;

/** What to do with a credit or debit note. Draw it only while it is open. */
export function DrawerEditDeleteDebitCreditNote(props: Props) {
  const { heading = 'Select an Action', entity_type, entity_id, note_info, onUpdate, openAgain, ...drawer } = props;
  const { word } = noteSides[entity_type];
  // For the option texts, which are in capitals; the message after the deletion uses `word` as it
  // is.
  const type = word.toUpperCase();
  const [isAsking, setIsAsking] = useState(false);
  const { isBusy, send } = useSending();
  const stay = useStay();

  // Shared by the button of the question and nothing else, so no note is deleted without a yes.
  // The order in `finish` matters: the owner learns of the deletion first and can still act on it
  // before `onCloseModal` takes the drawer away.
  const remove = () =>
    send({
      send: () => saveNote(entity_type, entity_id, note_info, 'delete'),
      openAgain,
      finish: async () => {
        // Also for a drawer that is closed by then: the list must lose the note.
        const isHere = await stay(DELETED_PAUSE, `Successfully Deleted ${word} Note`);
        onUpdate(false);
        // Undefined means that the drawer has gone already, and there is nothing left to close.
        if (isHere !== undefined) drawer.onCloseModal?.();
      },
    });

  // A separate drawer takes the place of the options. While the request runs, its cancel button
  // does nothing, because going back to the options would offer to edit a note that is just being
  // deleted.
  if (isAsking) {
    return (
      <MoleculeBottomDrawer
        {...questionDrawer}
        {...drawer}
        isModalVisible
        modalTitle={heading}
        footer={
          <DrawerAnswers
            left={{ title: ovStrings.parties.yes_delete, isLoading: isBusy, onPress: remove }}
            right={{ title: ovStrings.btn_cancel, onPress: () => !isBusy && setIsAsking(false) }}
          />
        }
      >
        <AtomText text={ovStrings.parties.are_you_sure} fontProperty={questionFont} />
      </MoleculeBottomDrawer>
    );
  }
  return (
    <DrawerOptions
      {...drawer}
      isModalVisible
      modalTitle={heading}
      theme="primary"
      options={[
        {
          title: `EDIT ${type} NOTE`,
          details: `Will Open this ${type} Note in Edit Mode`,
          icon: Pencil,
          // Closes nothing here: the owner decides what to show for editing.
          onPress: () => onUpdate(true),
        },
        {
          title: `DELETE ${type} NOTE`,
          details: `Will Delete this ${type} Note from the List`,
          icon: Trash2,
          // Sends nothing yet, it just brings up the question.
          onPress: () => setIsAsking(true),
        },
      ]}
    />
  );
}
