import { store } from '@/store';
import { keepUnanswered } from '@/store/unansweredRequests';

import type { APIRequest } from './fetchAPI';

/** Kept beside the unanswered requests, as long as they are. A bill that names a batch or an account is no such record. */
const nameOf = (path: string, member: string, id: unknown) =>
  `deleted ${path.slice(0, path.lastIndexOf('/'))} ${member} ${String(id)}`;

/** A batch typed again after its correction is another delivery of it. */
const DELETION = /\/delete_(\w+)|\/update_(batch)$/;

/**
 * A record can have arrived though its answer was lost. Who then finds and deletes it, and adds the same again, gets the
 * first reply again, from a back end that knows the request by its key: "saved", and nothing is there. So deletions are
 * remembered while a request is unanswered.
 */
export function noteDeletion(path: string, request: APIRequest) {
  const deletion = DELETION.exec(path);
  if (!deletion && request.is_delete !== true && !Object.values(request).includes('delete')) return;
  if (Object.keys(store.getState().unansweredRequests).length === 0) return;
  const ids = Object.entries(request).filter(([name, id]) => name.endsWith('_id') && id);
  // A patient is deleted together with the name of his customer.
  const own = ids.filter(([name]) => name.endsWith(`${deletion?.[1] ?? deletion?.[2]}_id`));
  for (const [member, id] of own.length > 0 ? own : ids) {
    store.dispatch(keepUnanswered({ name: nameOf(path, member, id), key: '', sent_at: Date.now() }));
  }
}

/** Whether a repeated reply speaks of a record that was deleted since. Some replies hold the whole record. */
export const isOfDeleted = (path: string, data: object): boolean =>
  Object.entries(data).some(([member, value]) =>
    typeof value === 'object' && value
      ? isOfDeleted(path, value as object)
      : nameOf(path, member, value) in store.getState().unansweredRequests,
  );
