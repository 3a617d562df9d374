import dayjs from 'dayjs';

import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { askUser } from '@/core/userQuestion';
import { localDay } from '@/core/values/dates';
import { randomUUID } from '@/platform/random';
import type { OpenRecord } from '@/store/types';

import {
  currentBusiness,
  findDeed,
  findDeeds,
  forgetDeed,
  isRefused,
  keepDeed,
  readDeeds,
  settleDeed,
  type DeedParty,
  type OpenDeed,
} from './openDeeds';

/** What only the save of a new record needs to say of it. */
export type Deed<Request extends object, Reply extends object, Saved extends object = object> = {
  /** "payment", "customer": deeds of different kinds are never taken for one another. */
  kind: string;
  /** The user knows it by this line: what he would enter again has the same. */
  lineOf: (request: Request) => string;
  party?: DeedParty;
  /**
   * Once a payment is saved less is due, and the next form cuts the same amount to that. Returns the request as it was
   * typed if an open deed of this line says the same, or else nothing.
   */
  uncut?: (request: Request, line: string) => Request | undefined;
  /** Whether what was sent can be the same in spite of another line. */
  isSame?: (sent: Request, typed: Request) => boolean;
  /** Hand `sent` on to `fetchAPI`: the key in it belongs to this request. */
  add: (request: Request, sent: { key: string }) => Promise<APIResponse<Reply>>;
  /** Looks for what was saved. Any refusal means that it is gone, but for a missing right or path: then nobody knows. */
  read: (saved: Partial<Reply>) => Promise<APIResponse<Saved>>;
  /**
   * An earlier save had arrived: makes of it what is typed by now, in one step. Its answer can be lost, too. The request says
   * in `as_read` what that save had made, as somebody can have changed it since.
   */
  change: (saved: Partial<Reply>, request: Request) => Promise<APIResponse<Reply>>;
  /** The same was typed again on another form: takes what was not typed there from the record as it was saved, or sent. */
  typedAgain?: (request: Request, saved: Partial<Saved>, sent: Request) => Request;
  /** What was typed of it, where more is sent along: the clock and the shelf change between two tries. */
  typedOf?: (request: Request) => unknown;
};

export const NOT_SAVED = { statusCode: 500, message: 'Not saved yet', data: {} };

/** Without the user's word on warnings, and what he had read by then: neither is part of what is saved. */
const textOf = (request: unknown) =>
  JSON.stringify(request, (name, value: unknown) => (['overwrite_warning', 'as_read'].includes(name) ? undefined : value));

const timeOf = ({ tried_at }: OpenDeed) =>
  dayjs(tried_at).format(localDay(tried_at) === localDay() ? '[at] h:mm A' : '[on] D MMM [at] h:mm A');

type Naming<Request extends object> = Pick<Deed<Request, object>, 'kind' | 'lineOf' | 'party' | 'uncut' | 'isSame'>;

/** How it was sent: at first, and after a correction. */
const triesOf = ({ correction, request }: OpenDeed) => [correction ?? request, request];

/** The request as the user means it if this open deed is the same; nothing if he would know that by another line. */
function meantBy<Request extends object>(deed: OpenDeed, { lineOf, party, uncut, isSame }: Naming<Request>, request: Request) {
  if (deed.party?.id !== party?.id) return undefined;
  const lines = [deed.corrected ?? deed.line, deed.line];
  for (const line of lines) {
    const typed = uncut?.(request, line);
    if (typed) return typed;
  }
  const isKnown = lines.includes(lineOf(request)) || triesOf(deed).some((sent) => isSame?.(sent as Request, request));
  return isKnown ? request : undefined;
}

const shownLine = (line: string, party?: DeedParty) => (party?.text ? `${line} ${party.text}` : line);

async function isTheSame(deed: OpenDeed) {
  // As it was sent: what is typed now can differ, and so can what was typed when he said "The same" before.
  const isCorrected = deed.isChanged || !deed.isTypedAgain;
  const line = shownLine((isCorrected && deed.corrected) || deed.line, deed.party);
  const answer = await askUser({
    title: 'Saved already?',
    text: deed.saved
      ? `"${line}" was saved ${timeOf(deed)} already. Is this the same, or another one?`
      : `"${line}" was sent ${timeOf(deed)} and got no answer. It may be saved already. Is this the same, or another one?`,
    left: 'Another one',
    right: 'The same',
  });
  return answer && answer === 'right';
}

/**
 * The deed of this form, or one that another form has left open if the user says that it is the same, and the request as it
 * is meant then; null if he says nothing.
 */
export async function findOpen<Request extends object>(
  id: string,
  naming: Naming<Request>,
  request: Request,
): Promise<{ open?: OpenDeed; meant: Request } | null> {
  await readDeeds();
  const own = findDeed(id);
  if (own) return { open: own, meant: (own.isTypedAgain && meantBy(own, naming, request)) || request };
  const alike = findDeeds(naming.kind).find((deed) => !deed.isToldApart && meantBy(deed, naming, request));
  const meant = alike && meantBy(alike, naming, request);
  if (!meant) return { meant: request };
  const isSame = await isTheSame(alike);
  if (isSame === undefined) return null;
  if (isSame) return { open: alike, meant };
  retire(alike);
  return { meant: request };
}

/** Nobody is asked about it again, but its own form can still be there, and must not add it twice. */
const retire = (deed: OpenDeed) => void keepDeed({ ...deed, isToldApart: true });

/** The form `id` goes on with what another one has begun. */
async function takeOver(deed: OpenDeed, id: string) {
  if (deed.id === id) return deed;
  const own = { ...deed, id, isTypedAgain: true };
  await keepDeed(own);
  retire(deed);
  return own;
}

async function isAddedAgain(deed: OpenDeed) {
  const line = shownLine(deed.line, deed.party);
  const answer = await askUser({
    title: 'No longer there',
    text: `"${line}" was saved ${timeOf(deed)}, and was deleted or merged since. Do you want to add another one?`,
    left: 'Cancel',
    right: 'Another one',
  });
  return answer === 'right';
}

/**
 * Adds a record once. What was sent without an answer may be saved already: the same request with the same key tells, as
 * the back end gives its first reply again. What was typed since then follows as a change of the saved record.
 *
 * `id` names the form or bill: it stays the same from its first save on. `isShown` tells whether the user still sees it as
 * the answer comes. Where not, and where the application has ended, the next form that would save the same asks him.
 */
export async function saveDeed<Request extends object, Reply extends object, Saved extends object = object>(
  id: string,
  { add, read, change, typedAgain, typedOf = (sent) => sent, ...naming }: Deed<Request, Reply, Saved>,
  request: Request,
  isShown = () => true,
): Promise<APIResponse<Reply>> {
  const { kind, lineOf, party } = naming;
  const found = await findOpen(id, naming, request);
  if (found === null) return NOT_SAVED;
  const { meant } = found;
  const open = found.open && (await takeOver(found.open, id));

  /** Sends it, for the first time or again, with the key that belongs to it. */
  const send = async (deed: OpenDeed, isRepetition = false): Promise<{ deed: OpenDeed; reply: APIResponse<Reply> }> => {
    await keepDeed(deed);
    const reply = await add(deed.request as Request, { key: deed.key });
    if (isRefused(reply, isRepetition)) void forgetDeed(id);
    if (reply.answer !== 'continue') return { deed, reply };
    return send({ ...deed, key: randomUUID(), request: { ...deed.request, overwrite_warning: true } });
  };
  const finish = ({ deed, reply }: { deed: OpenDeed; reply: APIResponse<Reply> }) => {
    // Another form can have taken it over while this one was left.
    if (reply.statusCode !== 200 || findDeed(id) !== deed) return reply;
    if (isShown()) settleDeed(id);
    else void keepDeed({ ...deed, saved: reply.data });
    return reply;
  };

  if (open) {
    const sent = open.request as Request;
    const isAsItWas = (typed: Request) => !open.isChanged && textOf(typedOf(sent)) === textOf(typedOf(typed));
    const correction = open.isTypedAgain ? open.correction : request;
    const again = { ...open, party, corrected: lineOf(meant), correction, tried_at: Date.now() };
    // What was answered once is not asked again: on a bad line each further request can be the one that is lost.
    const answered = { deed: again, reply: { statusCode: 200, message: '', data: open.reply as Partial<Reply> } };
    const { deed: tried, reply: fate } = open.reply ? answered : await send(again, true);
    if (fate.statusCode !== 200 && (isAsItWas(request) || !isRefused(fate, true))) return fate;
    if (fate.statusCode === 200) {
      const deed = { ...tried, reply: fate.data };
      await keepDeed(deed);
      const saved = await read(fate.data);
      if (isUnanswered(saved)) return { ...saved, data: {} };
      if (!isRefused(saved, true)) {
        const before = saved.statusCode === 200 ? saved.data : (sent as Partial<Saved>);
        const { isSame = () => true } = naming;
        const alike = (triesOf(open) as Request[]).find((tried) => isSame(tried, meant)) ?? sent;
        const typed = open.isTypedAgain && typedAgain ? typedAgain(meant, before, alike) : request;
        if (isAsItWas(typed)) return finish({ deed, reply: fate });
        const { as_read = (fate.data as OpenRecord).as_read } = deed;
        const changed = { ...deed, isChanged: true, correction: typed, as_read };
        await keepDeed(changed);
        const reply = await change(fate.data, { ...typed, as_read });
        // Also whoever wants to see what it has become must know which it is.
        const data = reply.statusCode === 200 || 'as_read' in reply.data ? { ...fate.data, ...reply.data } : reply.data;
        return finish({ deed: changed, reply: { ...reply, data } });
      }
      if (!(await isAddedAgain(deed))) return NOT_SAVED;
      await forgetDeed(id);
    }
  }

  const line = lineOf(request);
  const deed = { id, kind, business: currentBusiness(), line, party, key: randomUUID(), request, tried_at: Date.now() };
  return finish(await send(deed));
}

/**
 * Before the same is done in a way that cannot be a change of the saved record, as a card terminal collects. Deletes an
 * earlier one if the user says that it is the same, and returns it with the line by which he knows it. `refusal` tells why
 * nothing must be done yet.
 */
export async function takeBack<Request extends object, Reply extends object, Saved extends object>(
  id: string,
  { add, read, ...naming }: Deed<Request, Reply, Saved>,
  request: Request,
  remove: (saved: Partial<Reply>) => Promise<APIResponse<object>>,
): Promise<{ refusal?: APIResponse<object>; saved?: Partial<Saved>; line?: string }> {
  const known = await findOpen(id, naming, request);
  if (known === null) return { refusal: NOT_SAVED };
  const { meant } = known;
  const open = known.open && (await takeOver(known.open, id));
  if (!open) return {};
  const line = naming.lineOf(meant);
  const fate = await add(open.request as Request, { key: open.key });
  const found = fate.statusCode === 200 ? await read(fate.data) : { ...fate, data: {} };
  const refusal = found.statusCode === 200 ? await remove(fate.data) : found;
  // It can have been deleted already, by a request whose answer was lost.
  if (refusal.statusCode !== 200 && !isRefused(found, true)) return { refusal, saved: found.data, line };
  await forgetDeed(id);
  return { saved: found.data, line };
}

/** For `lineOf`: a person is known by his number, whatever his name is typed like. */
export const personLine = (word: string, name?: string | null, mobile?: number | string | null) =>
  `${word} ${String(mobile || name || '').trim()}`;

/** For `read`, where only a list tells of the record: whether one in it has this id. */
export async function readAmong(list: Promise<APIResponse<object>>, ids: Record<string, unknown>) {
  const reply = await list;
  const rows = [reply.data, ...(Object.values(reply.data) as unknown[])].flat() as (OpenRecord | null)[];
  const isThere = Object.entries(ids).every(([name, id]) => rows.some((row) => String(row?.[name]) === String(id)));
  return reply.statusCode === 200 && !isThere ? { ...reply, statusCode: 500 } : reply;
}

/** For `change`, where a saved record cannot be changed from its form. */
export const refuseChange = async () => ({
  statusCode: 500,
  message: 'Saved already, without your last change. Please change it from its list',
  data: {},
});
