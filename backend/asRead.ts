import { createHash } from 'node:crypto';

import { forBusiness, type Login } from './endpoint.ts';
import { labelOf, readFields, readGiven, type Read, type Shape } from './fields.ts';
import { withKeptAddresses } from './files.ts';
import { withoutEmpty, type Records } from './records.ts';
import { Refusal, Reply } from './reply.ts';
import { changerOf, changesOf, idOf, isEqual, noteChange, stateOf, type State, type WholeKind } from './trade/changes.ts';

/**
 * A form sends its record back whole, as it was read hours ago. So each record comes with a member `as_read`, which goes back
 * with what is saved, and tells what its user has seen.
 */
type Row = Record<string, unknown>;
export type Context = { records: Records; login: Login; body: Row };

const only = (record: Row, names: string[]): Row => Object.fromEntries(names.map((name) => [name, record[name]]));
/** A new picture is megabytes long, and stands in its form still when that is saved again. */
const shortened = (value: unknown) =>
  typeof value === 'string' && value.startsWith('data:') ? createHash('sha256').update(value).digest('base64') : value;
const asRead = ({ fields }: Form, record: Row) =>
  withoutEmpty(Object.fromEntries(Object.keys(fields).map((name) => [name, shortened(record[name])])));

/** A record of single fields, as its form sends it back. */
export type Form<Fields extends Shape = Shape> = {
  fields: Fields;
  /** Without one there is one such record for each business or user. */
  id?: string;
  /** The record as it is now. */
  find: (context: Context, id: number) => Row;
  /** Fields that mean something only beside each other: typed in one of them, all are as they were typed. */
  together?: string[][];
  /** What is left out stays as it is, and is not emptied. */
  isPartial?: true;
};

export const withAsRead = <Record extends Row>(form: Form, record: Record) => ({ ...record, as_read: asRead(form, record) });

/** Also a refusal is an answer. */
function attempt(save: () => Reply) {
  try {
    return save();
  } catch (error) {
    if (error instanceof Refusal) return error.reply;
    throw error;
  }
}

/** Whether both mean the same to whoever reads the field: typed figures are texts, and an empty text is nothing. */
function isSame(fields: Shape, name: string, one: unknown, other: unknown) {
  const [first, second] = [one, other].map((value) => {
    try {
      const read = fields[name](value);
      return JSON.stringify(read === '' || read === false ? null : (read ?? null));
    } catch {
      return JSON.stringify(value);
    }
  });
  return first === second;
}

/** The fields that were typed in the form, and those of them that somebody else has changed since it was read: one of each group. */
function typedIn({ fields, together = [], isPartial }: Form, body: Row, as_read: Row, now: Row) {
  // What belongs to the request alone is in no record.
  const names = Object.keys(fields).filter((name) => name in now && (!isPartial || name in body));
  const groupOf = (name: string) => (together.find((group) => group.includes(name)) ?? [name]).filter((of) => names.includes(of));
  const typed = names.filter((name) => groupOf(name).some((of) => !isSame(fields, of, shortened(body[of]), as_read[of])));
  const known = withKeptAddresses({ ...as_read, ...(as_read.kept as Row) });
  const isChanged = (name: string) => [known, body].every((other) => !isSame(fields, name, now[name], other[name]));
  return {
    typed,
    unseen: names.filter((name) => !typed.includes(name)),
    changed: typed.filter((name) => groupOf(name).find(isChanged) === name),
  };
}

const told = (value: unknown) => (typeof value === 'boolean' ? (value ? 'yes' : 'no') : (value as string | null) || 'nothing');
/** Ids and pictures tell nobody anything. */
const conflict = (name: string, now: unknown, typed: unknown) =>
  /_(id|url)$/.test(name)
    ? `${labelOf(name.replace(/_(id|url)$/, ''))} was changed meanwhile. Continue saves yours instead`
    : `${labelOf(name)} was changed to ${told(now)} meanwhile. Continue makes it ${told(typed)}`;

/**
 * A save of single fields. What was not typed is as somebody else has made it since: two users who change different ones lose
 * nothing. Where both have changed the same one, he is asked.
 */
export const savesFields = <Fields extends Shape>(
  form: Form<Fields>,
  handle: (request: Read<Fields>, context: Context) => object,
) =>
  forBusiness({}, (_, { body, ...context }) => {
    const { fields, id = '', find, isPartial } = form;
    const as_read = body.as_read as Row | undefined;
    // A new record has none, and that of another one says nothing of this.
    const isOwn = as_read && (!id || (body[id] && Number(as_read[id] ?? body[id]) === Number(body[id])));
    const now: Row = isOwn ? find({ ...context, body }, Number(body[id])) : {};
    const all = Object.keys(fields).filter((name) => !isPartial || name in body);
    const { typed, unseen, changed } = isOwn ? typedIn(form, body, as_read, now) : { typed: all, unseen: [], changed: [] };
    const merged = isOwn ? { ...body, ...only(now, unseen) } : { ...body, as_read: undefined };
    const save = () => {
      const request = isPartial ? (readGiven(fields, merged) as Read<Fields>) : readFields(fields, merged);
      const reply = handle(request, { ...context, body: merged });
      if (reply instanceof Reply) return reply;
      // What the user still sees in his form: the next save tells by it what he has typed since. It can be kept otherwise.
      const shown = asRead(form, { ...(isPartial && as_read), ...body, ...reply });
      const saved = [reply as Row, ...(Object.values(reply) as Row[])].find((row) => !id || row?.[id]);
      const kept = saved && only(find({ ...context, body }, Number(saved[id])), typed);
      return new Reply(200, 'Success', { ...reply, as_read: { ...shown, kept: { ...(as_read?.kept as Row), ...kept } } });
    };
    if (changed.length === 0) return save();

    // Tried first, to ask about all that speaks against it at once.
    const { statuscode, message, data } = context.records.undone(() => attempt(save));
    const asked = data as Doubts & { as_read?: Row };
    if (statuscode !== 200 && !asked?.warnings) return new Reply(statuscode, message, data);
    const doubts = changed.map((name) => ({ warning: conflict(name, now[name], body[name]) }));
    return new Reply(501, 'Please check what was changed meanwhile', {
      warnings: [...doubts, ...(asked.warnings ?? [])],
      as_read: { ...as_read, ...(asked.warnings && asked.as_read), kept: { ...(as_read!.kept as Row), ...only(now, typed) } },
    });
  });

type Doubts = { warnings?: { warning: string }[] };

/** What "Continue" would do to the work of somebody else. */
function lossOf(read: State, now: State, after: State | undefined) {
  const lost = now.payments.length - (after?.payments.length ?? 0);
  if (lost > 0 && !isEqual(now.payments, read.payments))
    return `. Continue deletes ${lost > 1 ? 'those payments' : 'that payment'}`;
  return after ? '. Continue saves yours instead' : '';
}

/**
 * A save, deletion or conversion of what makes sense only as a whole. Where somebody has changed it since it was read, nothing
 * is done until the user has seen that: his answer brings the `as_read` of the question, and a further change asks again.
 */
export const savesWhole = <Fields extends Shape>(
  kind: WholeKind,
  fields: Fields,
  handle: (request: Read<Fields>, context: Context) => object,
) =>
  forBusiness({}, (_, context) => {
    const { records, login, body } = context;
    const id = idOf(kind, body);
    const now = stateOf(records, login.business_id, kind, id);
    const read = body.as_read ? withKeptAddresses(body.as_read as State) : undefined;
    const changes = now && read ? changesOf(records, kind, read, now) : [];
    const save = (overwrites?: { overwrite_warning: true }) => {
      const reply = handle({ ...readFields(fields, body), ...overwrites }, context);
      if (reply instanceof Reply) return reply;
      const saved_id = idOf(kind, { ...body, ...reply });
      const as_read = stateOf(records, login.business_id, kind, saved_id);
      if (as_read && !isEqual(as_read, now)) noteChange(records, login, kind, saved_id);
      return new Reply(200, 'Success', { ...reply, as_read });
    };
    if (changes.length === 0) return save();

    // Tried first, to ask about all that speaks against it at once, and to say what would be lost.
    const tried = records.undone(() => attempt(save));
    const isAsked = tried.statuscode === 501;
    const done = isAsked ? records.undone(() => attempt(() => save({ overwrite_warning: true }))) : tried;
    const changer = changerOf(records, login, kind, id);
    // Nothing is asked that cannot be done.
    if (done.statuscode !== 200) return new Reply(done.statuscode, `${changer}. ${done.message}`, done.data);
    const after = (done.data as { as_read?: State }).as_read;
    if (!isAsked && isEqual(after, now)) return save();
    const changed = `${changer}: ${changes.join(', ')}${lossOf(read!, now!, after)}`;
    const doubts = isAsked ? (tried.data as Doubts).warnings! : [];
    return new Reply(501, 'Please check what was changed meanwhile', {
      warnings: [{ warning: changed }, ...doubts],
      as_read: now,
    });
  });
