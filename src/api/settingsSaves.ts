import { store } from '@/store';

import type { APIResponse } from './fetchAPI';

const businessId = () => store.getState().business.business.business_id;

/** For saves of one matter: they go one after the other, or the back end could keep what was chosen first. */
export function createTurn() {
  /** Ends with the last save that was sent or waits. */
  let underway: Promise<unknown> | undefined;
  return {
    saveInTurn: <Data extends object>(send: () => Promise<APIResponse<Data>>): Promise<APIResponse<Data>> => {
      const business_id = businessId();
      const before = underway;
      const save = before
        ? before.then(() => (businessId() === business_id ? send() : { data: {}, statusCode: 500, message: '' }))
        : send();
      underway = save;
      void save.then(() => {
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
