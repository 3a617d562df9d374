/*
 * Shows one of two drawers for a note, first the choice of action and, once editing is chosen, the
 * form in its place.
 */
import { useState } from 'react';

import type { Identifier } from '@/store/types';

import { DrawerAddCreditDebitNote } from './DrawerAddCreditDebitNote';
import { DrawerEditDeleteDebitCreditNote } from './DrawerEditDeleteDebitCreditNote';
import type { Note, NoteParty } from './notes';

type Props = {
  entity_type: NoteParty;
  entity_id: Identifier;
  note: Note;
  onChange: (isDeleted: boolean) => void;
  onClose: () => void;
};

/** Edits or deletes one note of a list. */
export function NoteDrawers({ note, onChange, onClose, ...party }: Props) {
  // Never goes back to false: closing the form ends in `onClose`, not in the choice. A new note
  // therefore needs a fresh mount to begin with the choice.
  const [isEditing, setIsEditing] = useState(false);
  return isEditing ? (
    <DrawerAddCreditDebitNote
      {...party}
      mode="edit"
      debit_credit_note_info={note}
      onSave={() => onChange(false)}
      onCloseModal={onClose}
    />
  ) : (
    <DrawerEditDeleteDebitCreditNote
      {...party}
      note_info={note}
      onUpdate={(isEdit) => (isEdit ? setIsEditing(true) : onChange(true))}
      openAgain={() => {
        // False, because a reread is wanted here and no deletion is reported; the closing comes
        // after it.
        onChange(false);
        onClose();
      }}
      onCloseModal={onClose}
    />
  );
}
