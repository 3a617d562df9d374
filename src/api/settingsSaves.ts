import { store } from '@/store';

import type { APIResponse } from './fetchAPI';

/** Ends with the last save of settings that was sent or waits. */
let underway: Promise<unknown> | undefined;

const businessId = () => store.getState().business.business.business_id;

/** Saves of settings go one after the other, or the back end could keep what was chosen first. */
export function saveInTurn<Data extends object>(send: () => Promise<APIResponse<Data>>): Promise<APIResponse<Data>> {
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
}

/** Who goes back while settings are still being saved must not go on with the old ones. */
export const afterSaves = <Reply>(ask: () => Promise<Reply>): Promise<Reply> => underway?.then(ask) ?? ask();
