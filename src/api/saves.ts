import { waitAtMost } from '@/core/pause';
import { watchSignIn } from '@/core/signIn';

import type { APIResponse } from './fetchAPI';

type Save = { isOpen: () => boolean; save: Promise<unknown> };

/** Of all matters, those that were sent or wait. */
const underway = new Set<Save>();

/** For a save whose screen can be left before it is answered: a log-out, which would end it, waits for it. */
export function beforeLogOut<Reply>(save: Promise<Reply>): Promise<Reply> {
  const own = { isOpen: watchSignIn(), save };
  underway.add(own);
  void save.then(() => underway.delete(own));
  return save;
}

/** For saves of one matter: they go one after the other, or the back end could keep what was chosen first. */
export function createTurn() {
  /** Nobody waits for somebody who has gone, nor reads what became of it. */
  let last: Save | undefined;
  const before = () => (last?.isOpen() ? last.save : undefined);
  return {
    saveInTurn: <Data extends object>(send: () => Promise<APIResponse<Data>>): Promise<APIResponse<Data>> => {
      const isOpen = watchSignIn();
      const sent = before()?.then(() => (isOpen() ? send() : { data: {}, statusCode: 500, message: '' })) ?? send();
      const save = beforeLogOut(sent.then((reply) => (isOpen() ? reply : { ...reply, message: '' })));
      const own = { isOpen, save };
      last = own;
      void save.then(() => {
        if (last === own) last = undefined;
      });
      return save;
    },
    /** Whoever goes back while something is still being saved must not go on with what was there before. */
    afterSaves: <Reply>(ask: () => Promise<Reply>): Promise<Reply> => before()?.then(ask) ?? ask(),
  };
}

/** Of the settings. */
export const { saveInTurn, afterSaves } = createTurn();

const LONGEST_WAIT_MS = 10_000;

/** Before a log-out, which would end them. On a dead line nobody waits for long. */
export async function allSaved() {
  const own = [...underway].filter(({ isOpen }) => isOpen()).map(({ save }) => save);
  if (own.length === 0) return;
  await waitAtMost(LONGEST_WAIT_MS, Promise.all(own));
}
