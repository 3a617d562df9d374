import { useState } from 'react';

import {
  deletePrescription,
  getPrescriptionPages,
  savePrescription,
  type PrescriptionPage,
  type ReadPrescription,
} from '@/api/prescriptions';
import { saveDeed, type Deed } from '@/core/deeds/saveDeed';
import { useSending } from '@/core/hooks/useSending';
import { keepUnsent, ownerOf, personOf } from '@/core/sales/unsentPrescriptions';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { attachPrescription, detachPrescription } from './openBill';

type Options = {
  /** The open bill as it was when the drawer opened. */
  bill: SaleState;
  /** `isOver`: it was about the bill's own prescription. */
  onDone: (isOver: boolean) => void;
};

/** Saves and deletes the prescriptions of the person whom the bill was for. */
export function usePrescriptionChanges({ bill, onDone }: Options) {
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
  const { isBusy, send } = useSending();
  const [opening, setOpening] = useState(0);
  const openAgain = (record_id?: Identifier) => () => {
    keepUnsent(bill, record_id);
    setOpening((count) => count + 1);
  };

  const save = (records: PrescriptionPage[], stored?: ReadPrescription) => {
    const record_id = stored?.record_id;
    const request = { ...person, ...stored, records };
    send({
      send: async () => {
        // Until the answer is there the pages exist nowhere else.
        keepUnsent(bill, record_id, { pages: records, isSending: true });
        const reply = await (stored ? savePrescription(request) : saveDeed(newPrescription, addition, request));
        keepUnsent(bill, record_id, reply.statusCode === 200 ? undefined : { isSending: false });
        return reply;
      },
      openAgain: () => {
        openAgain(record_id)();
        // The new one stands in the list by now.
        if (!stored) onDone(false);
      },
      finish: ({ data }) => {
        if (!stored) attachPrescription(data.record_id, bill);
        onDone(!stored || Number(record_id) === Number(bill.record_id));
      },
    });
  };

  const remove = (stored: ReadPrescription) => {
    const { record_id } = stored;
    if (!Number(record_id)) return;
    send({
      send: () => deletePrescription({ ...person, ...stored }),
      openAgain: openAgain(record_id),
      finish: () => {
        keepUnsent(bill, record_id);
        onDone(detachPrescription(record_id));
      },
    });
  };

  /** `opening` counts how often a stored one was to be read again. */
  return { isBusy, opening, save, remove };
}
