import { useEffect, useEffectEvent, useRef, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { terminateCollection } from '@/api/payments';
import type { Identifier } from '@/store/types';

import { DrawerNewPosPaymentFlow } from './DrawerNewPosPaymentFlow';

type Collected<Reply> = { id: Identifier; what: string; reply: Partial<Reply> };

type Props<Reply> = { onCollected: (reply: Partial<Reply>) => void; showFailure: (message: string) => void };

/**
 * Collects a payment by card terminal, once: while a collection is neither failed nor cancelled, the next try for the same
 * payment opens its window again, and for another one ends it first. It ends with the screen too: nobody would know of it
 * any more when the same bill is paid again.
 */
export function useTerminalCollection<Reply extends { credit_transaction_id: Identifier }>(props: Props<Reply>) {
  const { onCollected, showFailure } = props;
  const [running, setRunning] = useState<Collected<Reply>>();
  const [isOpen, setIsOpen] = useState(false);

  // Known at once: a success can take the screen away before it is drawn again.
  const unpaid = useRef<Identifier>(undefined);
  const follow = (collection: Collected<Reply> | undefined) => {
    unpaid.current = collection?.id;
    setRunning(collection);
  };
  const endLeft = useEffectEvent(() => {
    if (unpaid.current !== undefined) void terminateCollection(unpaid.current);
  });
  useEffect(() => () => endLeft(), []);

  /** Before the bill is paid another way. The answer tells why it must not be. */
  const end = async () => {
    if (!running) return undefined;
    const refusal = await terminateCollection(running.id);
    if (refusal.statusCode === 200) return follow(undefined);
    // It may have been paid meanwhile, which its window tells.
    setIsOpen(true);
    return refusal;
  };

  /** `what` names the payment; `record` tells the back end of it. */
  const collect = async (what: string, record: () => Promise<APIResponse<Reply>>) => {
    if (running?.what === what) return setIsOpen(true);
    const refusal = await end();
    if (refusal) return showFailure(refusal.message);
    const { statusCode, data, message } = await record();
    const id = data.credit_transaction_id;
    if (statusCode !== 200 || id === undefined) return showFailure(message);
    follow({ id, what, reply: data });
    setIsOpen(true);
  };

  const window = running && isOpen && (
    <DrawerNewPosPaymentFlow
      key={running.id}
      isModalVisible
      credit_transaction_id={running.id}
      is_deep_link_initiated={false}
      is_quick_pos
      onCloseModal={({ isOver, message }) => {
        setIsOpen(false);
        if (isOver) follow(undefined);
        if (message) showFailure(message);
      }}
      navigateToInvoice={() => {
        setIsOpen(false);
        follow(undefined);
        onCollected(running.reply);
      }}
    />
  );
  return { collect, end, window };
}
