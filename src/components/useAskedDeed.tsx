import { useState } from 'react';

import { useBillRequest, type BillRequest } from './bill/useBillRequest';
import { DrawerShowBillWarnings } from './DrawerShowBillWarnings';
import { MoleculeConfirmationDrawer } from './MoleculeConfirmationDrawer';

type Deed = BillRequest & {
  question: string;
  /** In place of "Yes, Delete". */
  answer?: string;
};

/**
 * A deletion or the like: asked about first, and again if the back end has doubts. `drawers` belong to the screen, not
 * to a row that a reload replaces. `isBusy` lasts until the next screen.
 */
export function useAskedDeed(showFailure: (message: string) => void) {
  const [asked, setAsked] = useState<Deed | null>(null);
  const { isBusy, send, warningsDrawer } = useBillRequest((message) => showFailure(message || 'Internal Error'));
  const drawers = (
    <>
      <MoleculeConfirmationDrawer
        isModalVisible={asked !== null}
        onCloseModal={() => setAsked(null)}
        confirmationDescription={asked?.question}
        confirmationText={asked?.answer}
        onDelete={() => {
          setAsked(null);
          if (asked) send(asked);
        }}
      />
      <DrawerShowBillWarnings modalTitle="Warnings" {...warningsDrawer} />
    </>
  );
  return { isBusy, ask: setAsked, drawers };
}
