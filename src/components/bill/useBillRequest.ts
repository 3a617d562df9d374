import { useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { toBillWarnings, type BillWarning } from '@/components/DrawerShowBillWarnings';
import { useBusy } from '@/core/hooks/useBusy';
import { useIsDrawn } from '@/core/hooks/useIsShown';

type Warnings = { warnings: { warning: string }[] };

/** A deed on a saved bill: its save, its deletion and the like. */
export type BillRequest<Reply extends Warnings = Warnings> = {
  /** Sends the same each time, but for the user's word that the back end's warnings do not count. */
  send: (overwrite_warning: boolean) => Promise<APIResponse<Reply>>;
  /** What a success leads to. Nothing can be sent before it has ended: keep the wait for the next screen in it. */
  finish: (reply: APIResponse<Reply>) => Promise<void> | void;
  /** The same for status 201, which is a failure without it. */
  finishWithNote?: (reply: APIResponse<Reply>) => Promise<void> | void;
};

/**
 * Sends one deed at a time. One that the back end has doubts about (status 501) waits for the user's answer to them;
 * "Continue" repeats that very deed, and the consent ends with the repetition. What it refuses for several reasons lists
 * them in the same way, and has no "Continue".
 */
export function useBillRequest(showFailure: (message: string) => void) {
  const [refused, setRefused] = useState<{ sendAnyway?: () => void; warnings: BillWarning[] } | null>(null);

  const close = () => setRefused(null);

  const isDrawn = useIsDrawn();
  const [isBusy, run] = useBusy((deed: () => Promise<void>) => deed());
  const send = <Reply extends Warnings>(request: BillRequest<Reply>, overwrites: boolean) =>
    run(async () => {
      const reply = await request.send(overwrites);
      if (reply.statusCode === 200) await request.finish(reply);
      else if (reply.statusCode === 201 && request.finishWithNote) await request.finishWithNote(reply);
      else if ((reply.statusCode === 501 || reply.data.warnings) && isDrawn()) {
        const sendAnyway = () => {
          close();
          send(request, true);
        };
        setRefused({
          sendAnyway: reply.statusCode === 501 ? sendAnyway : undefined,
          warnings: toBillWarnings(reply.data.warnings),
        });
      } else showFailure(reply.statusCode === 501 ? `Not done yet. ${reply.message}` : reply.message);
    });

  return {
    isBusy,
    send: <Reply extends Warnings>(request: BillRequest<Reply>) => send(request, false),
    /** For `DrawerShowBillWarnings`. */
    warningsDrawer: {
      isModalVisible: refused !== null,
      warnings: refused?.warnings,
      onCheck: close,
      onCloseModal: close,
      onContinue: refused?.sendAnyway,
    },
  };
}
