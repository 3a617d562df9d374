import { useEffect, useRef, useState } from 'react';

import { EOvPosTrxnStatus, type NewPayment, type SavedPaymentReply } from '@/api/payments';
import { findDeed, forgetDeed, settleDeed } from '@/core/deeds/openDeeds';

import { begin, endCollection, endCollections, findSame, newCollection, type Collection, type Payer } from './collections';
import { DrawerNewPosPaymentFlow } from './DrawerNewPosPaymentFlow';

type Props = {
  onCollected: (payment: Partial<SavedPaymentReply>) => void;
  /** Whether the amounts on the screen count this payment in already. */
  isCounted?: (payment: Partial<SavedPaymentReply>) => boolean;
  showFailure: (message: string) => void;
  /** The payment itself was refused. */
  onRefused?: () => void;
};

/**
 * Collects a payment by card terminal, once: while a collection is neither failed nor cancelled, the next try for the same
 * payment opens its window again, and for another one ends it first. One that this screen has begun ends with it.
 */
export function useTerminalCollection({ onCollected, isCounted = () => false, showFailure, onRefused }: Props) {
  const [shown, setShown] = useState<Collection>();

  const begun = useRef<string>(undefined);
  const isLeft = useRef(false);
  useEffect(() => {
    isLeft.current = false;
    return () => {
      isLeft.current = true;
      const unpaid = begun.current && findDeed(begun.current);
      if (unpaid) void endCollection(unpaid as Collection);
    };
  }, []);

  /** Before this money is taken another way. The answer tells why it must not be. */
  const end = async (payer: Payer) => {
    const left = await endCollections(payer, ({ saved = {} }) => isCounted(saved));
    // Paid meanwhile, or just now being paid: its window tells.
    if (left?.status) setShown(left.collection);
    return left && { ...left.refusal, isPaid: left.status === EOvPosTrxnStatus.success };
  };

  const collect = async (payer: Payer, request: NewPayment) => {
    const same = await findSame(payer, request);
    const refusal = same ? undefined : await end(payer);
    if (refusal) return showFailure(refusal.message);
    if (isLeft.current) return;
    const collection = same ?? newCollection(request);
    begun.current = collection.id;
    const { statusCode, data, message } = await begin(collection);
    if (statusCode !== 200) {
      if (!findDeed(collection.id)) onRefused?.();
      return showFailure(message);
    }
    setShown({ ...collection, saved: data });
  };

  const window = shown && (
    <DrawerNewPosPaymentFlow
      key={shown.id}
      isModalVisible
      credit_transaction_id={shown.saved?.credit_transaction_id}
      is_deep_link_initiated={false}
      is_quick_pos
      onCloseModal={({ isOver, message }) => {
        setShown(undefined);
        if (isOver) void forgetDeed(shown.id);
        if (message) showFailure(message);
      }}
      navigateToInvoice={() => {
        setShown(undefined);
        settleDeed(shown.id);
        onCollected(shown.saved ?? {});
      }}
    />
  );
  return { collect, end, window };
}
