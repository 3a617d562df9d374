/*
 * Keeps the typed note in a form and sends it when the save button is pressed. `noteProblem` looks
 * at the form first; then a new note goes through `addOnce`, while an edited one goes straight to
 * `saveNote`. `send` gets the request together with what follows it: a pause with a message, the
 * rereading by `onSave` and the closing. Both kinds of party share these steps, and `noteSides`
 * gives the word by which titles, labels and messages differ.
 */
import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateField } from '@/components/DateField';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { deedParty } from '@/core/deeds/openDeeds';
import { useDeed } from '@/core/deeds/useDeed';
import { useForm } from '@/core/hooks/useForm';
import { useSending } from '@/core/hooks/useSending';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import type { Identifier } from '@/store/types';

import { noteProblem, noteSides, readNote, saveNote, startNoteForm, type Note, type NoteForm, type NoteParty } from './notes';

type Props = Omit<DrawerProps, 'isModalVisible'> & {
  entity_type: NoteParty;
  entity_id: Identifier;
  mode: 'add' | 'edit';
  /** The note to edit. */
  debit_credit_note_info?: Note;
  /** Reads the notes anew. Called a moment after the save, before `onCloseModal`. */
  onSave: () => void;
};

/**
 * `stay` gets this as its length, and `onSave` waits until it is over.
 */
const SAVED_PAUSE = 400;

/** Records what a customer or the business has sent back. Draw it only while it is open. */
export function DrawerAddCreditDebitNote(props: Props) {
  // In add mode there is no note, and the empty object lets the form start without one. `onSave`
  // is taken out so that `drawer` holds just what the bottom drawer understands.
  const { entity_type, entity_id, mode, debit_credit_note_info: note = {}, onSave, ...drawer } = props;
  const { word } = noteSides[entity_type];
  const { form, change, field } = useForm(startNoteForm(entity_type, note));
  const { isBusy, send } = useSending();
  const stay = useStay();

  // Called in edit mode too, because React needs the same hooks in the same order at each draw;
  // `save` uses the result for a new note alone. `add` starts from an empty note and hands `sent`
  // on, while `change` saves over the note that `add` has brought, as an edit.
  const addOnce = useDeed({
    kind: `${word} note`,
    isWhole: true,
    party: deedParty(entity_type, entity_id),
    lineOf: ({ number }: NoteForm) => `${word} note ${number}`,
    add: (typed, sent) => saveNote(entity_type, entity_id, {}, 'add', typed, sent),
    read: (saved: Note) => readNote(entity_type, entity_id, saved),
    change: (saved, typed) => saveNote(entity_type, entity_id, saved, 'edit', typed),
  });

  // A problem ends it before anything is sent, and the form stays as typed.
  const save = () => {
    const problem = noteProblem(form, word);
    if (problem) return showFailure(problem);
    send({
      send: () => (mode === 'add' ? addOnce(form) : saveNote(entity_type, entity_id, note, mode, form)),
      openAgain: () => {
        onSave();
        drawer.onCloseModal?.();
      },
      // `stay` gives undefined for a drawer that has gone in the meantime. The notes are read anew
      // even then, since the save has happened, but a second closing would reach whatever the
      // owner shows by now.
      finish: async () => {
        const isHere = await stay(SAVED_PAUSE, `Successfully ${mode === 'add' ? 'Added' : 'Edited'} ${word} Note`);
        onSave();
        if (isHere !== undefined) drawer.onCloseModal?.();
      },
    });
  };

  return (
    <MoleculeBottomDrawer
      {...drawer}
      isModalVisible
      hasOwnScroll
      modalTitle={`${mode === 'add' ? 'Create' : 'Edit'} a ${word} Note`}
    >
      <DrawerForm action={ovStrings.btn_save} isLoading={isBusy} onPress={save}>
        <DateField
          title="Return Date"
          isTodayPreset
          isRequired
          placeholder="DD-MM-YYYY"
          value={form.date}
          onChange={(date) => change({ date })}
        />
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle={`${word} Note No`}
              inpPlaceholder={`${word} Note No`}
              inpKeyboardType="default"
              isRequired
              {...field('number')}
            />
          </View>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle="Return amount"
              inpPlaceholder="Return amount"
              decimals={2}
              isRequired
              {...field('amount')}
            />
          </View>
        </View>
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
