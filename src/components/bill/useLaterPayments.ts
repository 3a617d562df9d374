import { useRef } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import type { BillKind } from '@/core/bills/billDeed';
import { useReturn } from '@/core/hooks/useReturn';
import type { SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import type { OpenRecord } from '@/store/types';

import { LOADING_FAILED } from './useSavedBill';

type Paid = Pick<SaleState, 'initial_payment' | 'added_payments' | 'all_payments' | 'later_payment_amount'>;

type Options<Details> = {
  kind: Exclude<BillKind, 'payment' | 'expense'>;
  /** The open bill at this moment. */
  current: () => { begun_at?: number; view_mode: Mode };
  read: () => Promise<APIResponse<Details>>;
  /** What the back end says of it, as the open bill holds it. */
  toBill: (details: Partial<Details>) => Partial<Paid>;
  change: (paid: Partial<Paid>) => void;
  /** Its last change got no answer. */
  isPerhapsSaved: boolean;
};

/**
 * A saved bill can be left while it is changed, to record a payment of it or to delete one, and somebody else can record one:
 * a save is refused then. The function given here reads, before more is paid on it, what that has left to pay. It tells what is
 * in the way.
 */
export function useLaterPayments<Details>({ kind, current, read, toBill, change, isPerhapsSaved }: Options<Details>) {
  /** That holds for one save: whoever comes back was refused, or has waited. */
  const isKnown = useRef(true);
  const renew = async () => {
    const { begun_at, view_mode } = current();
    if (view_mode !== Mode.edit) return undefined;
    const { statusCode, data, message } = await read();
    if (statusCode !== 200) return message || LOADING_FAILED;
    if (current().begun_at !== begun_at) return undefined;
    const saved = toBill(data);
    const { initial_payment, added_payments, all_payments, later_payment_amount = 0 } = saved;
    // What it comes to is known anew, too: a colleague may have changed and paid it.
    const [detail, before] = [saved, current()].map((bill) => (bill as OpenRecord)[`${kind}_detail`] as OpenRecord);
    const { payable_amount, payable_due } = detail;
    const come = { [`${kind}_detail`]: { ...before, payable_amount, payable_due } };
    // What the user has entered with a change without an answer may be among these. It is sent again in the same place.
    change({ all_payments, later_payment_amount, ...(!isPerhapsSaved && { ...come, initial_payment, added_payments }) });
    isKnown.current = true;
    return undefined;
  };
  useReturn(() => {
    isKnown.current = false;
    void renew();
  });
  return async () => {
    const failure = isKnown.current ? undefined : await renew();
    isKnown.current = false;
    return failure;
  };
}
