import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';

type Kind = 'sale' | 'purchase';

/** The drafts of a business that are still kept, or one of them; the newest first. */
export const draftsOf = <Draft>(records: Records, kind: Kind, business_id: number, id?: number) =>
  records.rows<Draft>(
    `SELECT * FROM ${kind}_drafts WHERE business_id = ? AND (?2 IS NULL OR ${kind}_draft_id = ?2)
     AND modified_at > strftime('%Y-%m-%dT%H:%M:%fZ', 'now', '-7 days') ORDER BY ${kind}_draft_id DESC`,
    business_id,
    id,
  );

type Owner = { business_id: number; business_user_id: number };

/** A bill that was sent before without an id: two browser tabs can both take theirs for the first draft of it. */
function earlierDraft(records: Records, kind: Kind, { business_id, business_user_id }: Owner, begun_at: unknown) {
  if (typeof begun_at !== 'number' || begun_at === 0) return undefined;
  return records.row<{ id: number }>(
    `SELECT ${kind}_draft_id AS id FROM ${kind}_drafts
     WHERE business_id = ? AND business_user_id = ? AND json_extract(${kind}_detail, '$.begun_at') = ?`,
    business_id,
    business_user_id,
    begun_at,
  )?.id;
}

/** Writes the draft of this id, or the one draft of its bill, and returns its id. */
export function keepDraft(
  records: Records,
  kind: Kind,
  { business_id, business_user_id }: Owner,
  { id, content, ...others }: { id: number | null; content: Record<string, unknown>; record_id?: Value },
) {
  const draft = {
    ...others,
    business_id,
    business_user_id,
    [`${kind}_detail`]: JSON.stringify(content),
    modified_at: new Date().toJSON(),
  };
  if (id !== null && draftsOf(records, kind, business_id, id).length === 0) throw new Refusal('The draft is deleted already');
  const known = id ?? earlierDraft(records, kind, { business_id, business_user_id }, content.begun_at);
  if (known === undefined) return records.insert(`${kind}_drafts`, draft);
  records.update(`${kind}_drafts`, draft, `${kind}_draft_id`, known);
  return known;
}
