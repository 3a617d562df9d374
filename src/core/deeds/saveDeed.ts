import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import dayjs from 'dayjs';

import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { askUser } from '@/core/userQuestion';
import { localDay } from '@/core/values/dates';
import { randomUUID } from '@/platform/random';
import type { OpenRecord } from '@/store/types';

import {
  begunOf,
  currentBusiness,
  deedsToCompare,
  findDeed,
  forgetDeed,
  formsOf,
  isRefused,
  keepDeed,
  readDeeds,
  settleDeed,
  type DeedParty,
  type OpenDeed,
} from './openDeeds';

// A record is added once, though answers are lost:
//
// | what is open                             | what is sent                                                     |
// |------------------------------------------|------------------------------------------------------------------|
// | nothing                                  | the request, with a key of its own                               |
// | a deed of this form                      | its first request again, then what was typed since, as a change  |
// | of another form, and reads the same      | what the user says, who is asked until one is "The same"         |
// | ... and he had seen it when this began   | the request, with a key of its own                               |
// | "The same": a whole                      | the same as if that form were saved again, and nothing of this   |
// | ... typed on after that had no answer    | what the user says, who is asked again                           |
// | "The same": a record of single fields    | its first request again, then what this form has, as a change    |
// | "Another one", and no other is left      | the request, with a key of its own                               |
// | the question was closed                  | nothing                                                          |
// | one that never arrived, refused by now   | the request, with a key of its own                               |
// | one whose record is gone                 | the same, if the user wants another one                          |

/** What only the save of a new record needs to say of it. */
export type Deed<Request extends object, Reply extends object> = {
  /** "payment", "customer": deeds of different kinds are never taken for one another. */
  kind: string;
  /** It makes sense only as it was sent: where it is typed again, nothing of that follows. */
  isWhole?: true;
  /** The user knows it by this line: what he would enter again has the same. */
  lineOf: (request: Request) => string;
  party?: DeedParty;
  /** Whether what was sent can be the same in spite of another line, or another party. */
  isSame?: (sent: Request, typed: Request, isSameParty: boolean) => boolean;
  /** Hand `sent` on to `fetchAPI`: the key in it belongs to this request. */
  add: (request: Request, sent: { key: string }) => Promise<APIResponse<Reply>>;
  /** Looks for what was saved. Any refusal means that it is gone, but for a missing right or path: then nobody knows. */
  read: (saved: Partial<Reply>) => Promise<APIResponse<object>>;
  /**
   * An earlier save had arrived: makes of it what is typed by now, in one step. Its answer can be lost, too. The request says
   * in `as_read` what that save had made, as somebody can have changed it since.
   */
  change: (saved: Partial<Reply>, request: Request) => Promise<APIResponse<Reply>>;
  /** What was typed of it, where more is sent along: the clock and the shelf change between two tries. */
  typedOf?: (request: Request) => unknown;
  /** Its fate is known: another form on which it was typed has nothing left to keep. */
  endLeft?: (form: string) => void;
};

/**
 * `id` names the form or bill: it stays the same from its first save on. `isShown` tells whether the user still sees it as
 * the answer comes.
 */
export async function saveDeed<Request extends object, Reply extends object>(
  id: string,
  deed: Deed<Request, Reply>,
  request: Request,
  isShown: (sent: object) => boolean = () => true,
): Promise<APIResponse<Reply>> {
  const again = await sendAgain(id, deed, request, isShown);
  if (again) return again;
  const { kind, party, lineOf, add } = deed;
  const [business, line, key] = [currentBusiness(), lineOf(request), randomUUID()];
  return finish(id, await send(add, { id, kind, business, line, party, key, request, tried_at: Date.now() }), isShown);
}

/**
 * Goes on with what was sent before. Nothing is returned where the request is still to be added, as there is no such deed, or no
 * longer.
 */
export async function sendAgain<Request extends object, Reply extends object>(
  id: string,
  deed: Deed<Request, Reply>,
  request: Request,
  isShown: (sent: object) => boolean = () => true,
): Promise<APIResponse<Reply> | undefined> {
  const earlier = await findEarlier(id, deed, request);
  if (earlier === 'unknown') return NOT_SAVED;
  return earlier === 'none' ? undefined : goOn(id, deed, earlier, request, isShown);
}

async function goOn<Request extends object, Reply extends object>(
  id: string,
  { isWhole, lineOf, party, add, read, change, typedOf, endLeft }: Deed<Request, Reply>,
  earlier: OpenDeed,
  request: Request,
  isShown: (sent: object) => boolean,
): Promise<APIResponse<Reply> | undefined> {
  const isTypedAgain = isWhole && earlier.id !== id;
  const wanted = isTypedAgain ? lastOf<Request>(earlier) : request;
  const isAsSaved = (typed: Request) => {
    const record = recordOf<Request>(earlier);
    return record !== undefined && textOf(record, typedOf) === textOf(typed, typedOf);
  };
  let open: OpenDeed = { ...earlier, isLate: true };
  if (!isTypedAgain) {
    const state = isDone(earlier) ? 'changed' : earlier.state;
    open = { ...open, party, line: lineOf(request), typed: request, state };
  }

  // Has it arrived? What was answered once is not asked again: on a bad line each further request can be the one that is lost.
  let reply: APIResponse<Reply> = { statusCode: 200, message: '', data: (earlier.saved ?? {}) as Partial<Reply> };
  if (!earlier.saved) ({ deed: open, reply } = await send(add, open, true));
  const isOver = reply.statusCode === 200 || isRefused(reply, true);
  if (isOver) for (const form of formsOf(earlier)) if (form !== id) endLeft?.(form);
  if (reply.statusCode !== 200) return reply.answer || !isOver || isAsSaved(request) ? reply : undefined;

  // Is it still there?
  const { data } = reply;
  const { as_read = (data as OpenRecord).as_read } = open;
  open = { ...open, saved: data, state: open.state ?? 'added', as_read };
  await keepDeed(open);
  const found = await read(data);
  if (isUnanswered(found)) return { ...found, data: {} };
  if (isRefused(found, true) && found.statusCode !== 403) {
    if (!(await isAddedAgain(open))) return NOT_SAVED;
    await forgetDeed(open.id);
    return undefined;
  }

  // Is it as it was typed last?
  if (!isAsSaved(wanted)) {
    open = { ...open, state: 'changed' };
    await keepDeed(open);
    reply = await change(data, { ...wanted, as_read });
    // Also whoever wants to see what it has become must know which it is.
    if (reply.statusCode === 200 || 'as_read' in reply.data) reply = { ...reply, data: { ...data, ...reply.data } };
  }
  const word = `${nameOf(earlier)} is saved as it was sent ${timeOf(earlier)}`;
  return { ...finish(id, { deed: open, reply }, isShown), asSent: isTypedAgain ? { sent: wanted, word } : undefined };
}

/**
 * The deed of this form, or of another one if the user says that it is the same. `unknown` is what he has closed the question
 * about.
 */
async function findEarlier<Request extends object>(
  id: string,
  deed: Deed<Request, object>,
  request: Request,
): Promise<OpenDeed | 'none' | 'unknown'> {
  const { isWhole, typedOf } = deed;
  await readDeeds();
  const known = findDeed(id);
  const mark = () => markOf(textOf(request, typedOf));
  // What was typed after "The same" would be lost unasked.
  const isAsked = isWhole && known?.sameForms && known.id !== id && known.sameForms[id] !== mark();
  if (known && !isAsked) return known;
  // It ends only because `findAlike` leaves out what is in `toldApart`: a mistake there shows as a test that never ends.
  for (let alike = known ?? findAlike(id, deed, request); alike; alike = findAlike(id, deed, request)) {
    const answer = await askWhether(id, alike, isWhole);
    if (!answer) return 'unknown';
    // Its answer can have come while the question stood.
    const now = deedsToCompare(deed.kind).find((one) => one.id === alike!.id);
    const { [id]: before, ...sameForms } = now?.sameForms ?? {};
    if (answer === 'the same') {
      const { typed, line } = now && isDone(now) ? now : alike;
      const taken = { ...(now ?? alike), typed, line, sameForms: { ...sameForms, [id]: mark() } };
      await keepDeed(taken);
      return taken;
    }
    toldApart.push({ form: id, deed: alike.id });
    if (now && before) await keepDeed({ ...now, sameForms });
  }
  return 'none';
}

/** What the user has called "Another one", and on which form: on the next one it can be the same. */
const toldApart: { form: string; deed: string }[] = [];

const HOUR_MS = 60 * 60 * 1000;
/** Later he has looked for it in the list, or means another one. */
const ASKED_FOR_MS = 24 * HOUR_MS;
const ASKED_FOR_ANOTHER_PARTY_MS = HOUR_MS;

/**
 * That of another form by which the user would know what he types now, as it read the same: at last, or at first where the
 * correction may not have arrived. What he began after he had seen the outcome is another one.
 */
function findAlike<Request extends object>(id: string, { kind, lineOf, party, isSame }: Deed<Request, object>, request: Request) {
  const begun_at = begunOf(id);
  for (const open of deedsToCompare(kind).reverse()) {
    const { shown_at = Infinity, tried_at } = open;
    const isSameParty = open.party?.id === party?.id;
    const isLater = begun_at >= shown_at || begun_at - tried_at > (isSameParty ? ASKED_FOR_MS : ASKED_FOR_ANOTHER_PARTY_MS);
    if (isLater || toldApart.some(({ form, deed }) => form === id && deed === open.id)) continue;
    const sent = [lastOf<Request>(open), ...(isDone(open) ? [] : [open.request as Request])];
    const typed =
      sent.find((one) => isSameParty && lineOf(one) === lineOf(request)) ??
      sent.find((one) => isSame?.(one, request, isSameParty));
    if (typed) return { ...open, typed, line: lineOf(typed) };
  }
  return undefined;
}

/** Whether what is typed now is what was sent before. Nothing if the question was closed. */
async function askWhether(id: string, earlier: OpenDeed, isWhole?: true) {
  // The next can read like the one before, to the minute.
  const isFirst = !toldApart.some(({ form }) => form === id);
  const fate = isDone(earlier)
    ? `was saved ${timeOf(earlier)} already.`
    : `was sent ${timeOf(earlier)} and got no answer. It may be saved already.`;
  const answer = await askUser({
    title: isFirst ? 'Saved already?' : 'And this one?',
    text: `${nameOf(earlier)} ${fate} Is this the same, or another one?${isWhole ? '\n\nThe same: nothing more is saved.' : ''}`,
    left: 'Another one',
    right: 'The same',
  });
  return answer && (answer === 'right' ? 'the same' : 'another one');
}

async function isAddedAgain(open: OpenDeed) {
  const answer = await askUser({
    title: 'No longer there',
    text: `${nameOf(open)} was saved ${timeOf(open)}, and was deleted or merged since. Do you want to add another one?`,
    left: 'Cancel',
    right: 'Another one',
  });
  return answer === 'right';
}

type Sent<Reply extends object> = { deed: OpenDeed; reply: APIResponse<Reply> };

/** Sends it, for the first time or again, with the key that belongs to it. */
async function send<Request extends object, Reply extends object>(
  add: Deed<Request, Reply>['add'],
  deed: OpenDeed,
  isRepetition = false,
): Promise<Sent<Reply>> {
  await keepDeed(deed);
  const reply = await add(deed.request as Request, { key: deed.key });
  if (isRefused(reply, isRepetition)) void forgetDeed(deed.id);
  if (reply.answer !== 'continue') return { deed, reply };
  const { as_read = (deed.request as OpenRecord).as_read } = reply.data as OpenRecord;
  return send(add, { ...deed, key: randomUUID(), request: { ...deed.request, overwrite_warning: true, as_read } });
}

/** All is carried out. Where the user does not see it, the next form that would save the same asks him. */
function finish<Reply extends object>(id: string, { deed, reply }: Sent<Reply>, isShown: (sent: object) => boolean) {
  // Another form can have gone on with it while this one was left.
  if (reply.statusCode !== 200 || findDeed(id) !== deed) return reply;
  const isSeen = isShown(lastOf(deed));
  const isOwn = deed.id === id;
  // Its own form can still be there, and must not add it twice.
  if (deed.isLate || !isSeen || !isOwn)
    void keepDeed({ ...deed, state: 'done', saved: reply.data, shown_at: deed.shown_at ?? (isSeen ? Date.now() : undefined) });
  if (isSeen && isOwn) settleDeed(id, true);
  return reply;
}

const isDone = ({ state }: OpenDeed) => state === 'done';

/** As its own form had it last. */
const lastOf = <Request extends object>({ typed, request }: OpenDeed) => (typed ?? request) as Request;

/** As the record is, if it has arrived: nobody knows that while a change of it got no answer. */
const recordOf = <Request extends object>(deed: OpenDeed) =>
  isDone(deed) ? lastOf<Request>(deed) : deed.state === 'changed' ? undefined : (deed.request as Request);

/** Without the user's word on warnings, and what he had read by then: neither is part of what is saved. */
const textOf = <Request extends object>(request: Request, typedOf: (request: Request) => unknown = (typed) => typed) =>
  JSON.stringify(typedOf(request), (name, value: unknown) =>
    ['overwrite_warning', 'as_read'].includes(name) ? undefined : value,
  );
const markOf = (text: string) => bytesToHex(sha256(utf8ToBytes(text)));

const timeOf = ({ tried_at }: OpenDeed) =>
  dayjs(tried_at).format(localDay(tried_at) === localDay() ? '[at] h:mm A' : '[on] D MMM [at] h:mm A');

const nameOf = ({ line, party }: OpenDeed) => `"${party?.text ? `${line} ${party.text}` : line}"`;

export const NOT_SAVED = { statusCode: 500, message: 'Not saved yet', data: {} };

type Person = { name?: string | null; mobile?: number | string | null };

/** Of each word in a name, what Deepak and Dipak have in common. */
const soundsOf = ({ name }: Person) =>
  (name ?? '')
    .toLowerCase()
    .split(/[\s.,]+/)
    .filter(Boolean)
    .map((word) => word[0] + word.slice(1).replace(/[aeiouyh]|(.)(?=\1)/g, ''));
const areAlike = (one: string, other: string) => one.startsWith(other) || other.startsWith(one);

/** Typed again, a person has the same number and some of the same name: a family has one number for all. */
export const personDeed = <Request>(word: string, of: (request: Request) => Person) => ({
  lineOf: (request: Request) => {
    const { name, mobile } = of(request);
    return [word, name?.trim(), mobile].filter(Boolean).join(' ');
  },
  isSame: (sent: Request, typed: Request, isSameParty: boolean) => {
    const [one, other] = [of(sent), of(typed)];
    const isOneNumber = Boolean(one.mobile) && String(one.mobile) === String(other.mobile);
    return (
      isSameParty && isOneNumber && soundsOf(one).some((sound) => soundsOf(other).some((another) => areAlike(sound, another)))
    );
  },
});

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
