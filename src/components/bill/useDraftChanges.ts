import { useState } from 'react';

/** What a draft says of the time since it was left. It can be about money: no message that goes by itself. */
export function useDraftChanges() {
  const [changes, setChanges] = useState<string[]>([]);
  const close = () => setChanges([]);
  return {
    tellChanges: (notices: string[] = []) => {
      if (notices.length > 0) setChanges(notices);
    },
    /** For `DrawerShowBillWarnings`. */
    changesDrawer: {
      modalTitle: 'Changed since this draft',
      isModalVisible: changes.length > 0,
      onCloseModal: close,
      onCheck: close,
      warnings: changes.map((title) => ({ title })),
    },
  };
}
