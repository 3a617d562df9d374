import { useRef } from 'react';

import { isUnanswered, type APIResponse } from '@/api/fetchAPI';

const SAVED_UNCHANGED = 'This was saved already, without your last change. Please open it from its list to change it';

/**
 * Adds the record of a form once, also where the answer to a save is lost and the user changes a field before the next
 * one. The first save sent again tells whether it had arrived: the back end knows it by its key. The change then follows
 * as one of the saved record: `save` then gets the ids that `idsOf` reads from the reply, and true. Where it cannot be
 * changed `idsOf` returns none, and the user is told.
 *
 * One form, one record: the component must start afresh with each opening. A form that edits a saved record calls `save`
 * itself.
 */
export function useAddOnce<Request extends object, Reply extends object>(
  save: (record: Request, isSaved: boolean) => Promise<APIResponse<Reply>>,
  idsOf: (saved: Partial<Reply>) => Partial<Request>,
) {
  const unanswered = useRef<Request>(undefined);
  const found = useRef<Partial<Reply>>(undefined);

  return async (request: Request): Promise<APIResponse<Reply>> => {
    const earlier = unanswered.current;
    if (earlier && JSON.stringify(earlier) !== JSON.stringify(request)) {
      const fate = await save(earlier, false);
      if (isUnanswered(fate)) return fate;
      unanswered.current = undefined;
      if (fate.statusCode === 200) found.current = fate.data;
    }
    const saved = found.current;
    if (saved) {
      const ids = idsOf(saved);
      if (!Object.values(ids).some(Boolean)) return { statusCode: 500, message: SAVED_UNCHANGED, data: {} };
      const reply = await save({ ...request, ...ids }, true);
      if (reply.statusCode !== 200) return reply;
      found.current = undefined;
      return { ...reply, data: { ...saved, ...reply.data } };
    }
    const reply = await save(request, false);
    unanswered.current = isUnanswered(reply) ? request : undefined;
    return reply;
  };
}
