import { useRef } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { useReturn } from '@/core/hooks/useReturn';
import type { Amount } from '@/core/values';
import { Mode } from '@/store/modes';

import { LOADING_FAILED } from './useSavedBill';

type Options = {
  /** The open bill at this moment. */
  current: () => { begun_at?: number; view_mode: Mode };
  read: () => Promise<APIResponse<{ later_payment_amount?: Amount | null }>>;
  take: (paid: { later_payment_amount: Amount; paid_so_far: Amount }) => void;
};

/**
 * A saved bill can be left while it is changed, to record a payment of it or to delete one. The function given here
 * reads, before more is paid on it, what that has left to pay. It tells what is in the way.
 */
export function useLaterPayments({ current, read, take }: Options) {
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
    const paid = data.later_payment_amount ?? 0;
    take({ later_payment_amount: paid, paid_so_far: paid });
    return undefined;
  };
}
