import { useState } from 'react';

import { useSending, type Sending } from '@/core/hooks/useSending';

import { MoleculeConfirmationDrawer } from './MoleculeConfirmationDrawer';

type Deed = Sending & {
  question: string;
  /** In place of "Yes, Delete". */
  answer?: string;
};

/**
 * A deletion or the like, asked about first. `drawers` belong to the screen, not to a row that a reload replaces. `isBusy`
 * lasts until the next screen. What needs no question goes by `send`, and so never at the same time.
 */
export function useAskedDeed(onRefused?: () => void) {
  const [asked, setAsked] = useState<Deed | null>(null);
  const { isBusy, isPerhapsDone, send } = useSending(onRefused);
  const drawers = (
    <MoleculeConfirmationDrawer
      isModalVisible={asked !== null}
      onCloseModal={() => setAsked(null)}
      confirmationDescription={asked?.question}
      confirmationText={asked?.answer}
      onDelete={() => {
        setAsked(null);
        if (asked) send({ ...asked, isNoSave: true });
      }}
    />
  );
  return { isBusy, isPerhapsDone, send, ask: setAsked, drawers };
}
