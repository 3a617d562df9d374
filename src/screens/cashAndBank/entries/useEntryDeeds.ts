/*
 * Joins the sending, the asked deletion and the reopening of an entry for its screen. Saving and
 * deleting run through the same `useAskedDeed`, so they share one sending state and one
 * `openAgain`, which shows the entry in view mode.
 */
import { deleteAccountTransaction, type AccountTransaction, type EntryIds } from '@/api/accountEntries';
import { useAskedDeed } from '@/components/useAskedDeed';
import { useOpenAgain } from '@/core/hooks/useOpenAgain';
import type { Sending } from '@/core/hooks/useSending';
import { useStay } from '@/core/hooks/useStay';
import { goBack } from '@/navigation/navigation';
import { Mode } from '@/store/modes';

import { entryIds } from './transferRules';

type Options = {
  question: string;
  done: string;
  /** Before the screen goes, in milliseconds. */
  pause: number;
  entry?: AccountTransaction;
};

/** Sends an entry, and deletes a saved one: `remove` is for its `EntryScreen`, `drawers` within it. */
export function useEntryDeeds(ids: EntryIds = {}, { question, done, pause, entry }: Options) {
  const { send, ask, drawers, ...sending } = useAskedDeed();
  const openForm = useOpenAgain();
  const openAgain = (saved: EntryIds) => {
    // Ids from the answer win over those given at the start; empty ones are dropped.
    openForm({ mode: Mode.view, details: entryIds({ ...ids, ...saved }) });
  };
  const stay = useStay();
  const remove = () =>
    ask({
      question,
      send: () => deleteAccountTransaction({ ...entryIds(ids), as_read: entry?.as_read }),
      openAgain,
      finish: async () => {
        // Goes back only if `stay` resolves to a truthy value after the pause.
        if (await stay(pause, done)) goBack();
      },
    });
  return {
    sending,
    // `openAgain` stands last and so replaces one that the deed brings along.
    save: (deed: Sending) => send({ ...deed, openAgain }),
    remove: { title: 'Delete', onPress: remove },
    drawers,
  };
}
