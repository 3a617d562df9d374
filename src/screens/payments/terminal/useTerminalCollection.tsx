import { useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { terminateCollection } from '@/api/payments';
import type { Identifier } from '@/store/types';

import { DrawerNewPosPaymentFlow } from './DrawerNewPosPaymentFlow';

type Collected<Reply> = { id: Identifier; what: string; reply: Partial<Reply> };

type Props<Reply> = { onCollected: (reply: Partial<Reply>) => void; showFailure: (message: string) => void };

/**
 * Collects a payment by card terminal, once: while a collection is neither failed nor cancelled, the next try for the same
 * payment opens its window again, and for another one ends it first.
 */
export function useTerminalCollection<Reply extends { credit_transaction_id: Identifier }>(props: Props<Reply>) {
  const { onCollected, showFailure } = props;
  const [running, setRunning] = useState<Collected<Reply>>();
  const [isOpen, setIsOpen] = useState(false);

  /** `what` names the payment; `record` tells the back end of it. */
  const collect = async (what: string, record: () => Promise<APIResponse<Reply>>) => {
    if (running?.what === what) return setIsOpen(true);
    if (running) {
      const { statusCode, message } = await terminateCollection(running.id);
      if (statusCode !== 200) {
        // It may have been paid meanwhile, which its window tells.
        showFailure(message);
        return setIsOpen(true);
      }
      setRunning(undefined);
    }
    const { statusCode, data, message } = await record();
    const id = data.credit_transaction_id;
    if (statusCode !== 200 || id === undefined) return showFailure(message);
    setRunning({ id, what, reply: data });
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
        if (isOver) setRunning(undefined);
        if (message) showFailure(message);
      }}
      navigateToInvoice={() => {
        setIsOpen(false);
        setRunning(undefined);
        onCollected(running.reply);
      }}
    />
  );
  return { collect, window };
}
