import { useRef } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { useReturn } from '@/core/hooks/useReturn';
import type { SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';

import { LOADING_FAILED } from './useSavedBill';

type Paid = Pick<SaleState, 'initial_payment' | 'all_payments' | 'later_payment_amount' | 'paid_so_far'>;

type Options<Details> = {
  /** The open bill at this moment. */
  current: () => { begun_at?: number; view_mode: Mode };
  read: () => Promise<APIResponse<Details>>;
  /** What the back end says of it, as the open bill holds it. */
  toBill: (details: Partial<Details>) => Partial<Paid>;
  change: (paid: Partial<Paid>) => void;
};

/**
 * A saved bill can be left while it is changed, to record a payment of it or to delete one. The function given here
 * reads, before more is paid on it, what that has left to pay. It tells what is in the way.
 */
export function useLaterPayments<Details>({ current, read, toBill, change }: Options<Details>) {
  const isKnown = useRef(true);
  useReturn(() => {
    isKnown.current = current().view_mode !== Mode.edit;
  });
  return async () => {
    if (isKnown.current) return undefined;
    const { begun_at } = current();
    const { statusCode, data, message } = await read();
    if (statusCode !== 200) return message || LOADING_FAILED;
    if (current().begun_at !== begun_at) return undefined;
    isKnown.current = true;
    const { initial_payment, all_payments, later_payment_amount = 0, paid_so_far = 0 } = toBill(data);
    change({ initial_payment, all_payments, later_payment_amount, paid_so_far });
    return undefined;
  };
}
