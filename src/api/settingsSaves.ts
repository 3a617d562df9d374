import { watchSignIn } from '@/core/signIn';
import { store } from '@/store';

import type { APIResponse } from './fetchAPI';

/** For the request of somebody who has gone before its turn came; empty while he is there. */
type Sender = { access_token?: string; auth_token?: string };

/** Of all matters. */
const underwayAnywhere = new Set<Promise<unknown>>();

/** For saves of one matter: they go one after the other, or the back end could keep what was chosen first. */
export function createTurn() {
  /** Ends with the last save that was sent or waits. */
  let underway: Promise<unknown> | undefined;
  return {
    saveInTurn: <Data extends object>(send: (sender: Sender) => Promise<APIResponse<Data>>): Promise<APIResponse<Data>> => {
      const isOpen = watchSignIn();
      const { access_token, auth_token } = store.getState().passport;
      const save = underway ? underway.then(() => send(isOpen() ? {} : { access_token, auth_token })) : send({});
      underway = save;
      underwayAnywhere.add(save);
      void save.then(() => {
        underwayAnywhere.delete(save);
        if (underway === save) underway = undefined;
      });
      return save;
    },
    /** Whoever goes back while something is still being saved must not go on with what was there before. */
    afterSaves: <Reply>(ask: () => Promise<Reply>): Promise<Reply> => underway?.then(ask) ?? ask(),
  };
}

/** Of the settings. */
export const { saveInTurn, afterSaves } = createTurn();

/** A log-out that comes later could end the next sign-in of the same user. */
const LONGEST_WAIT_MS = 10_000;

/** For what ends the session in which they are sent. */
export function afterAllSaves<Reply>(ask: () => Promise<Reply>): Promise<Reply> {
  if (underwayAnywhere.size === 0) return ask();
  const tooLong = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS));
  return Promise.race([Promise.all(underwayAnywhere), tooLong]).then(ask);
}
