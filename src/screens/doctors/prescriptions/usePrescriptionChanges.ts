import { deletePrescription, getPrescriptionPages, savePrescription, type PrescriptionPage } from '@/api/prescriptions';
import { saveDeed, type Deed } from '@/core/deeds/saveDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { keepUnsent, ownerOf, personOf } from '@/core/sales/unsentPrescriptions';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { attachPrescription, detachPrescription } from './openBill';

type Options = {
  /** The open bill as it was when the drawer opened. */
  bill: SaleState;
  showFailure: (message: string) => void;
  /** `isOver`: it was about the bill's own prescription. */
  onDone: (isOver: boolean) => void;
};

/** Saves and deletes the prescriptions of the person whom the bill was for. */
export function usePrescriptionChanges({ bill, showFailure, onDone }: Options) {
  const person = personOf(bill);
  const newPrescription = `prescription ${ownerOf(bill)}`;
  const addition: Deed<Parameters<typeof savePrescription>[0], { record_id: Identifier }> = {
    // Another bill has another one: nobody has to be asked.
    kind: newPrescription,
    lineOf: () => 'Prescription',
    add: savePrescription,
    read: (saved) => getPrescriptionPages(saved.record_id ?? 0),
    change: (saved, request) => savePrescription({ ...request, record_id: saved.record_id }),
  };

  const [isSaving, save] = useBusy(async (pages: PrescriptionPage[], record_id?: Identifier) => {
    // Until the answer is there the pages exist nowhere else.
    keepUnsent(bill, record_id, { pages, isSending: true });
    const request = { ...person, record_id, records: pages };
    const { statusCode, data, message } = await (record_id === undefined
      ? saveDeed(newPrescription, addition, request)
      : savePrescription(request));
    keepUnsent(bill, record_id, statusCode === 200 ? undefined : { isSending: false });
    if (statusCode !== 200) return showFailure(message);
    if (record_id === undefined) attachPrescription(data.record_id, bill);
    onDone(record_id === undefined || Number(record_id) === Number(bill.record_id));
  });

  const [isDeleting, remove] = useBusy(async (record_id: Identifier) => {
    if (!Number(record_id)) return;
    const { statusCode, message } = await deletePrescription({ ...person, record_id });
    if (statusCode !== 200) return showFailure(message);
    keepUnsent(bill, record_id);
    onDone(detachPrescription(record_id));
  });

  return { isBusy: isSaving || isDeleting, save, remove };
}
