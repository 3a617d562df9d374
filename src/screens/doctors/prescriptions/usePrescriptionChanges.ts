import { useEffect, useRef } from 'react';

import { deletePrescription, savePrescription, type PrescriptionPage } from '@/api/prescriptions';
import { useBusy } from '@/core/hooks/useBusy';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { attachPrescription, detachPrescription, personOf, type Unsent } from './openBill';

type Options = {
  /** The open bill as it was when the drawer opened. */
  bill: SaleState;
  showFailure: (message: string) => void;
  /** Tells it on the bill, once the drawer is closed. */
  onLateFailure: (message: string) => void;
  keepUnsent: (unsent: Unsent | undefined) => void;
  /** `isOver`: it was about the bill's own prescription. */
  onDone: (isOver: boolean) => void;
};

/** Saves and deletes the prescriptions of the person whom the bill was for. */
export function usePrescriptionChanges({ bill, showFailure, onLateFailure, keepUnsent, onDone }: Options) {
  const person = personOf(bill);
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  const tell = (message: string) => (isOpen.current ? showFailure : onLateFailure)(message);

  const [isSaving, save] = useBusy(async (pages: PrescriptionPage[], record_id?: Identifier) => {
    const { statusCode, data, message } = await savePrescription({ ...person, record_id, records: pages });
    if (statusCode !== 200) {
      if (record_id === undefined) keepUnsent({ person, pages });
      return tell(message);
    }
    if (record_id === undefined) {
      keepUnsent(undefined);
      attachPrescription(data.record_id, bill);
    }
    onDone(record_id === undefined || Number(record_id) === Number(bill.record_id));
  });

  const [isDeleting, remove] = useBusy(async (record_id: Identifier) => {
    if (!Number(record_id)) return;
    const { statusCode, message } = await deletePrescription({ ...person, record_id });
    if (statusCode !== 200) return tell(message);
    onDone(detachPrescription(record_id));
  });

  return { isBusy: isSaving || isDeleting, save, remove };
}
