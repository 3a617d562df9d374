import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { EOvPosTrxnStatus, getCollectionStatus, type PosPayment } from '@/api/payments';
import { showFailure } from '@/core/messages';
import type { Identifier } from '@/store/types';

const STANDARD_GAP = 5;
const isRunning = (status?: string) => status === EOvPosTrxnStatus.unattempted || status === EOvPosTrxnStatus.status_awaited;

/**
 * Follows a collection until its status is final. It is lost where the back end has given up on it or cannot be reached, or
 * nothing is known that could be shown.
 */
export function useCollectionStatus(id: Identifier | undefined, onLost: (message: string) => void) {
  const [collection, setCollection] = useState<{ payment: PosPayment; gap: number; qrCode?: string }>();
  const asking = useRef<Identifier>(undefined);

  const take = useEffectEvent(({ statusCode, data, message }: Awaited<ReturnType<typeof getCollectionStatus>>) => {
    if (statusCode === 500 || (statusCode !== 200 && !collection)) onLost(message);
    else if (statusCode !== 200) showFailure(message);
    else {
      setCollection((old) => ({
        payment: data.pos_modal ?? {},
        gap: data.next_status_check_gap_in_secs || STANDARD_GAP,
        qrCode: data.qr_code || old?.qrCode,
      }));
    }
  });

  const ask = useEffectEvent((pos_modal: PosPayment) => {
    // One request at a time, or a slow line would fill up with them.
    if (!id || asking.current === id) return;
    asking.current = id;
    void getCollectionStatus({ credit_transaction_id: id, pos_modal, is_accepted: true }).then((reply) => {
      if (asking.current !== id) return;
      asking.current = undefined;
      take(reply);
    });
  });
  useEffect(() => {
    ask({});
    return () => {
      asking.current = undefined;
    };
  }, [id]);

  const { payment, gap = STANDARD_GAP } = collection ?? {};
  const status = payment?.transaction_status;
  const currentPayment = useEffectEvent(() => payment ?? {});
  useEffect(() => {
    if (!isRunning(status)) return;
    const paymentAtStart = currentPayment();
    const timer = setInterval(() => ask(paymentAtStart), gap * 1000);
    return () => clearInterval(timer);
  }, [id, status, gap]);

  return { payment, status, qrCode: collection?.qrCode };
}
