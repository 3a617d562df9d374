/*
 * Asks before a saved entry is deleted, then tells the success and leaves the screen after a
 * pause. The question shows in the `drawers` that come back with the rest of `deletion`, so the
 * screen has to render them.
 */
import { deleteAccountTransaction, type EntryIds } from '@/api/accountEntries';
import { useAskedDeed } from '@/components/useAskedDeed';
import { useStay } from '@/core/hooks/useStay';
import type { Messages } from '@/core/messages';
import { goBack } from '@/navigation/navigation';

import { entryIds } from './transferRules';

type Options = Messages & {
  question: string;
  done: string;
  /** Before the screen goes, in milliseconds. */
  pause: number;
};

/** The deletion of a saved entry: `remove` for its `EntryScreen`, `drawers` within it. */
export function useEntryDeletion(entry: EntryIds = {}, { question, done, pause, showSuccess, showFailure }: Options) {
  // Failures are told through the caller's `showFailure`; success is told in `finish`.
  const { ask, ...deletion } = useAskedDeed(showFailure);
  const stay = useStay();
  const remove = () =>
    ask({
      question,
      send: () => deleteAccountTransaction(entryIds(entry)),
      finish: async () => {
        showSuccess(done);
        // The message comes before the wait, so that it can be read while the screen still stands.
        if (await stay(pause)) goBack();
      },
    });
  return { ...deletion, remove: { title: 'Delete', onPress: remove } };
}
