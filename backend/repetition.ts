import { createHash } from 'node:crypto';
import { findLogin, findSession } from './endpoint.ts';
import type { Records } from './records.ts';
import { Refusal, Reply } from './reply.ts';

type Request = { back_end: string; path: string; body: Record<string, unknown>; idempotency_key?: string };

/** A session can be renewed and the application updated before a request is sent again. */
function digestOf({ back_end, path, body }: Request) {
  const rest = { ...body, access_token: undefined, auth_token: undefined, app_version: undefined };
  return createHash('sha256')
    .update(JSON.stringify([back_end, path, rest]))
    .digest('base64');
}

const changesSoFar = (records: Records) => records.row<{ changes: number }>('SELECT total_changes() AS changes')!.changes;

/**
 * Carries out a request once for its key: sent again, after its answer was lost, it gets the first reply. Only
 * successes that changed records are kept, a day longer than a phone tries again. A refusal is no reason not to try again, and a list must be read anew.
 *
 * Belongs inside the request's own transaction.
 */
export function answerOnce(request: Request, records: Records, answer: () => Reply): Reply {
  const { body, idempotency_key } = request;
  const session = findSession(body, records);
  const login = findLogin(body, records);
  // Whoever may not ask at all must not learn the first reply either.
  if (!idempotency_key || !session || login?.is_logged_out || (login && login.user_id !== session.user_id)) {
    return answer();
  }
  const owner = [session.user_id, login?.business_id ?? 0];
  const first = records.row<{ request_digest: string; reply: string }>(
    'SELECT * FROM answered_requests WHERE idempotency_key = ? AND user_id = ? AND business_id = ?',
    idempotency_key,
    ...owner,
  );
  if (first) {
    if (first.request_digest !== digestOf(request)) {
      throw new Refusal('Idempotency-Key must be a new one for another request');
    }
    const { statuscode, message, data } = JSON.parse(first.reply) as Reply;
    return new Reply(statuscode, message, data);
  }

  const changesBefore = changesSoFar(records);
  const reply = answer();
  const isSuccess = reply.statuscode >= 200 && reply.statuscode < 300;
  if (!isSuccess || changesSoFar(records) === changesBefore) return reply;
  records.run("DELETE FROM answered_requests WHERE answered_at < datetime('now', '-8 days')");
  const [user_id, business_id] = owner;
  records.insert('answered_requests', {
    idempotency_key,
    user_id,
    business_id,
    request_digest: digestOf(request),
    reply: JSON.stringify(reply),
  });
  return reply;
}
