import { useState } from 'react';

import { isUnanswered, type APIResponse } from '@/api/fetchAPI';

const SAVED_UNCHANGED = 'Saved already, without your last change. Please change it from its list';

/** What is known of the saves of one new record. */
export class Addition<Request extends object, Reply extends object> {
  #unanswered?: Request;
  #found?: Partial<Reply>;

  async save(
    request: Request,
    save: (record: Request, isSaved: boolean) => Promise<APIResponse<Reply>>,
    idsOf: (saved: Partial<Reply>) => Partial<Request>,
  ): Promise<APIResponse<Reply>> {
    if (this.#unanswered && JSON.stringify(this.#unanswered) !== JSON.stringify(request)) {
      const fate = await save(this.#unanswered, false);
      if (isUnanswered(fate)) return fate;
      this.#unanswered = undefined;
      if (fate.statusCode === 200) this.#found = fate.data;
    }
    const saved = this.#found;
    if (saved) {
      const ids = idsOf(saved);
      if (!Object.values(ids).some(Boolean)) return { statusCode: 500, message: SAVED_UNCHANGED, data: {} };
      const reply = await save({ ...request, ...ids }, true);
      if (reply.statusCode !== 200) return reply;
      this.#found = undefined;
      return { ...reply, data: { ...saved, ...reply.data } };
    }
    const reply = await save(request, false);
    this.#unanswered = isUnanswered(reply) ? request : undefined;
    return reply;
  }
}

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
  const [addition] = useState(() => new Addition<Request, Reply>());
  return (request: Request) => addition.save(request, save, idsOf);
}
