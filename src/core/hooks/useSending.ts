import { useState } from 'react';

import { isUnanswered, type APIResponse } from '@/api/fetchAPI';

import { showFailure, showSuccess, told } from '../messages';
import { watchUser } from '../signIn';
import { useBusy } from './useBusy';
import { useIsShown } from './useIsShown';

/** A deed on something saved: its save, its deletion and the like. */
export type Sending<Reply extends object = object> = {
  send: () => Promise<APIResponse<Reply>>;
  /** What a success leads to. Nothing can be sent before it has ended: keep the wait for the next screen in it. */
  finish: (reply: APIResponse<Reply>) => Promise<void> | void;
  /** The same for status 201, which is a failure without it. */
  finishWithNote?: (reply: APIResponse<Reply>) => Promise<void> | void;
  /**
   * Somebody has changed it since it was read, and the user wants to look at that first: shows it as it is now. The reply names
   * it where it was new, and an earlier answer lost.
   */
  openAgain?: (reply: Partial<Reply>) => void;
  /** A deletion or the like: nothing that was typed hangs on its answer. */
  isNoSave?: true;
};

/** Sends one deed at a time, and tells why it failed. `isPerhapsDone` says that the last save got no answer. */
export function useSending(onRefused?: () => void) {
  const [isBusy, run] = useBusy((deed: () => Promise<void>) => deed());
  const [isPerhapsDone, setIsPerhapsDone] = useState(false);
  const isShown = useIsShown();
  const send = <Reply extends object>({ finish, finishWithNote, openAgain, isNoSave, ...deed }: Sending<Reply>) =>
    run(async () => {
      const isHere = watchUser();
      const reply = await deed.send();
      if (!isNoSave) setIsPerhapsDone(isUnanswered(reply));
      if (reply.statusCode === 200) {
        const following = finish(reply);
        // In place of the usual word of success, which is told at once.
        if (reply.asSent && isShown() && !told()?.failed) showSuccess(reply.asSent.word);
        await following;
      } else if (reply.statusCode === 201 && finishWithNote) await finishWithNote(reply);
      else if (!reply.answer) {
        // A log-out has said why it came, and for whoever comes next this is no news.
        if (isHere()) showFailure(reply.message || 'Internal Error');
        onRefused?.();
      } else if (reply.answer === 'check' && 'as_read' in reply.data) openAgain?.(reply.data);
    });
  return { isBusy, isPerhapsDone, send };
}
