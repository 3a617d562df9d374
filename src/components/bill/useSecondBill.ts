import { useState } from 'react';

/**
 * Asks before a bill is saved that another tab of the browser has saved already, with other lines: the same goods would
 * be booked twice.
 */
export function useSecondBill(isSavedElsewhere: boolean | undefined, save: () => void) {
  const [isAsking, setIsAsking] = useState(false);
  return {
    startSaving: () => (isSavedElsewhere ? setIsAsking(true) : save()),
    /** For `MoleculeConfirmationDrawer`. */
    drawer: {
      isModalVisible: isAsking,
      onCloseModal: () => setIsAsking(false),
      confirmationDescription:
        'Another tab has saved this bill already, with other products or quantities. Do you want to save this one as a second bill?',
      confirmationText: 'Yes, save',
      onDelete: () => {
        setIsAsking(false);
        save();
      },
    },
  };
}
