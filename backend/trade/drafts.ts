import type { Records, Value } from '../records.ts';
import { Refusal, Reply } from '../reply.ts';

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

/** A bill that was sent before without an id: whoever got no answer takes his for the first draft of it. */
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

/** The bill that was saved from a draft. An expense has none, but is known by the same name. */
export const savedBill = (records: Records, kind: Kind | 'expense', business_id: number, begun_at: unknown) =>
  typeof begun_at === 'number'
    ? records.row<{ bill_id: number }>(
        `SELECT bill_id FROM saved_bills JOIN ${kind}s ON ${kind}_id = bill_id
         WHERE kind = ? AND saved_bills.business_id = ? AND begun_at = ?`,
        kind,
        business_id,
        begun_at,
      )
    : undefined;

/** When a saved bill was begun: a phone that got no answer knows by it that this is the one. */
export const begunAt = (records: Records, kind: Kind | 'expense', business_id: number, bill_id: number) =>
  records.row<{ begun_at: number }>(
    'SELECT begun_at FROM saved_bills WHERE kind = ? AND business_id = ? AND bill_id = ?',
    kind,
    business_id,
    bill_id,
  )?.begun_at;

/**
 * Saves a new bill and removes its draft with it: a phone that hears no answer cannot do it, and would offer the bill to be
 * sold again. Both are known by the moment at which the bill was begun.
 */
export function saveDrafted(
  records: Records,
  kind: Kind | 'expense',
  business_id: number,
  { draft_begun_at: begun_at, overwrite_warning }: { draft_begun_at: number | null; overwrite_warning: boolean | null },
  save: () => Reply | Record<string, unknown>,
) {
  if (!overwrite_warning && savedBill(records, kind, business_id, begun_at)) {
    return new Reply(501, 'Please check the bill', { warnings: [{ warning: 'This bill is saved already' }] });
  }
  const saved = save();
  if (!begun_at || saved instanceof Reply) return saved;
  if (kind !== 'expense') {
    records.run(
      `DELETE FROM ${kind}_drafts WHERE business_id = ? AND json_extract(${kind}_detail, '$.begun_at') = ?`,
      business_id,
      begun_at,
    );
  }
  const bill = [kind, business_id, begun_at, saved[`${kind}_id`] as number] as const;
  records.run('INSERT OR REPLACE INTO saved_bills (kind, business_id, begun_at, bill_id) VALUES (?, ?, ?, ?)', ...bill);
  return saved;
}

/** Writes the draft of this id, or the one draft of its bill, and returns its id. That of a saved bill is not written. */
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
  if (savedBill(records, kind, business_id, content.begun_at)) return id ?? undefined;
  if (id !== null && draftsOf(records, kind, business_id, id).length === 0) throw new Refusal('The draft is deleted already');
  const known = id ?? earlierDraft(records, kind, { business_id, business_user_id }, content.begun_at);
  if (known === undefined) return records.insert(`${kind}_drafts`, draft);
  records.update(`${kind}_drafts`, draft, `${kind}_draft_id`, known);
  return known;
}
