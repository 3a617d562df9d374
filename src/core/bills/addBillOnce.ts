import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import type { OpenRecord } from '@/store/types';

type Addition<Reply extends object> = {
  request: OpenRecord;
  /** An earlier save of the same bill that was never answered. */
  earlier: OpenRecord | undefined;
  /** Keeps the request, beyond a restart too, until it is answered. */
  remember: (request: OpenRecord | undefined) => void;
  add: (bill: OpenRecord) => Promise<APIResponse<Reply>>;
  /** The earlier save had arrived: the bill is changed to what it is by now. */
  change: (saved: Partial<Reply>) => Promise<APIResponse<Reply>>;
};

/**
 * Adds a new bill, once. After a save without an answer the bill may be among the saved ones already. The same save
 * sent again tells: the back end knows it by its key. What the user has changed since then follows as a change.
 */
export async function addBillOnce<Reply extends object>({ request, earlier, remember, add, change }: Addition<Reply>) {
  if (earlier && JSON.stringify(earlier) !== JSON.stringify(request)) {
    const fate = await add(earlier);
    if (isUnanswered(fate)) return fate;
    remember(undefined);
    if (fate.statusCode === 200) return change(fate.data);
  }
  remember(request);
  const reply = await add(request);
  if (!isUnanswered(reply)) remember(undefined);
  return reply;
}
