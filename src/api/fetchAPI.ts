import { forgetIdentityCheck, isIdentityChecked } from '@/core/identityCheck';
import { NOT_AVAILABLE, showFailure } from '@/core/messages';
import { watchSignIn, watchUser } from '@/core/signIn';
import { ovStrings } from '@/core/strings';
import { tellUser } from '@/core/userQuestion';
import { interruptWith, rootNavigate } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { randomUUID } from '@/platform/random';
import { toRequestBody } from '@/platform/requestBody';
import { requestTurn } from '@/platform/requestTurn';
import { store } from '@/store';
import { logoutDevice, setDeviceToken } from '@/store/device';
import { updatePassport } from '@/store/passport';

import { apiEndpoints } from './apiEndpoints';
import { App_Version_Code, is_live, PROD_BASE_URLS, STAGING_BASE_URLS, type BackEnd } from './config';
import { membersText } from './requestText';

/** After a failure `data` holds at most what the back end says of it, so every member may be missing. */
export type APIResponse<Data> = {
  data: Partial<Data>;
  statusCode: number;
  message: string;
  /** The user was told why nothing was done, and what he says to that. */
  answer?: 'continue' | 'check' | 'none';
  /** What was typed is the same as this, which was sent before and stays as it was. */
  asSent?: { sent: object; word: string };
};

export type APIRequest = Record<string, unknown>;

const NO_ANSWER = ': No Internet Connection';

export type RequestOptions = {
  /** Set on the re-read that a 401 starts, so that its own 401 starts no other. */
  isReread?: boolean;
  /** By which the back end knows the request when it is sent again: `saveDeed` hands it to what adds a record. */
  key?: string;
  /**
   * Deletions, merges and the like: pressed again after a lost answer, the same has the key of the first press, and is done
   * once. What can be undone is named, "e-invoice 5": after that it is another deed. So has what changes a record as it was
   * read (`as_read`). Any other request has a fresh key.
   */
  once?: string | true;
};

type DetailsReader = (business_id: number | null) => Promise<unknown>;
let readDetails: DetailsReader = async () => {};

/** Reading the business details needs this client, so the client gets the reader handed in. */
export function setDetailsReader(reader: DetailsReader) {
  readDetails = reader;
}

let readPermissions: () => Promise<unknown> = async () => {};

/** As above: what the user is and may do is read again when a back end refuses something for a missing right. */
export function setPermissionsReader(reader: () => Promise<unknown>) {
  readPermissions = reader;
}

/** An event that is refused with 403 brings a new token; the reading itself must not start another one. */
const OTHERWISE_REFUSED: string[] = [
  apiEndpoints.marketing_sync_event,
  apiEndpoints.business_get_user_permissions,
  apiEndpoints.business_get_user_and_business_details,
];

function buildAPIUrl(path: string, backEnd: BackEnd) {
  const baseUrls = is_live ? PROD_BASE_URLS : STAGING_BASE_URLS;
  return (baseUrls[backEnd] ?? baseUrls.python) + path;
}

function getAuthParams() {
  const { passport, business } = store.getState();
  const { access_token, auth_token } = passport;
  if (access_token) return { access_token, auth_token };
  const { temp_business_id, business_id } = business.business;
  return { access_token, auth_token, business_id: temp_business_id || business_id || null };
}

/** After this time without an answer a request counts as lost; a long one first has to get through a line of half a megabit. */
const LONGEST_WAIT_MS = 60_000;
const SENT_IN_A_MS = 62;

type Reply = { statuscode: number; message?: string; data?: object | null };

async function ask(address: string, body: string, idempotencyKey: string): Promise<Reply> {
  const abort = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLong = new Promise<never>((_, reject) => {
    timer = setTimeout(
      () => {
        reject(new Error('No answer in time'));
        abort.abort();
      },
      LONGEST_WAIT_MS + body.length / SENT_IN_A_MS,
    );
  });
  const answer = async () => {
    const turn = requestTurn();
    if (turn) await turn;
    const response = await fetch(address, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'Idempotency-Key': idempotencyKey },
      body: toRequestBody(body),
      signal: abort.signal,
    });
    // Nobody there knows the path: to ask again would change nothing.
    if (response.status === 404) return { statuscode: 404, message: NOT_AVAILABLE };
    if (!response.ok) throw new Error(`HTTP status ${response.status}`);
    return response.json() as Promise<Reply>;
  };
  try {
    return await Promise.race([answer(), tooLong]);
  } finally {
    clearTimeout(timer);
  }
}

type Press = { text: string; own: string; key: string; repeat: () => Promise<APIResponse<object>> };
/**
 * What a form has read of its saved record. The form is known by this very object, and not by what stands in it: hand on the one
 * that came, and a copy only to another form, as `takenByForm` does.
 */
type AsRead = object;
/** A deed by its name, or the form that changes a saved record. */
type Matter = string | AsRead;
/** What was pressed last for each and got no answer yet: `own` was sent, with its key. */
const unanswered = new Map<Matter, Press>();
/** The `as_read` that the saves of such a form have brought since. */
const savedSince = new WeakMap<AsRead, unknown>();

/** What is meant: the user's word on warnings, and what he had read by then, belong to what was sent. */
const textOf = (path: string, request: APIRequest) =>
  `${path} ${membersText({ ...request, overwrite_warning: undefined, as_read: undefined })}`;

/** Some back ends send an empty list as null, and what they do not know: whoever reads it takes both for missing. */
const withoutNulls = (data: object | string) =>
  // A reply can also be a list by itself, or the text of a picture.
  typeof data === 'string' || Array.isArray(data)
    ? data
    : Object.fromEntries(Object.entries(data).filter(([, member]) => member !== null));

/** Grows with each 401 and 409 that was acted on. */
let endings = 0;

/**
 * Whether a 401 or 409 to the request sent now still ends anything: not after its tokens were renewed, and not for the requests
 * that were on their way together with one that has already led out. Whose answer it is tells `watchSignIn`.
 */
function watchEndings() {
  const { access_token, auth_token } = store.getState().passport;
  const endingsThen = endings;
  return () => {
    const { passport } = store.getState();
    return endings === endingsThen && passport.access_token === access_token && passport.auth_token === auth_token;
  };
}

async function send<Data extends object>(
  path: string,
  request: APIRequest,
  backEnd: BackEnd,
  options: RequestOptions,
  matter: Matter | undefined,
): Promise<APIResponse<Data>> {
  const { isReread = false } = options;
  try {
    // Nothing may be awaited before the body is made: a log-out clears the credentials right after its call.
    const { app_version, access_token, auth_token, ...rest } = {
      app_version: App_Version_Code,
      ...getAuthParams(),
      ...request,
    } as APIRequest;
    let own = membersText(rest);
    let key = options.key ?? randomUUID();
    let isRepetition = false;
    if (matter) {
      const text = textOf(path, request);
      const last = unanswered.get(matter);
      isRepetition = last?.text === text;
      if (last && isRepetition) ({ own, key } = last);
      unanswered.set(matter, { text, own, key, repeat: () => send(path, request, backEnd, options, matter) });
    }
    // These three may have changed when the user tries again.
    const head = membersText({ app_version, access_token, auth_token });
    const body = `{${head}${head && own && ','}${own}}`;
    const isNewEnding = watchEndings();
    const isHere = watchUser();
    // A screen that is closing may still ask. Only a choice of business, which has an empty token, can lead away without one.
    const canLeadAway = Boolean(access_token) || (access_token === '' && path.startsWith('authenticate/'));

    const reply = await ask(buildAPIUrl(path, backEnd), body, key);
    const statusCode = reply.statuscode;
    // A server that is just starting knows no path, and nothing of the first time.
    if (matter && !(isRepetition && statusCode === 404)) unanswered.delete(matter);
    // What is refused to somebody who has gone is no news for the next one.
    const message = (isHere() && reply.message) || '';
    const data = withoutNulls(reply.data ?? {}) as Partial<Data>;
    // That of a question counts once the user goes on.
    const { as_read, warnings } = data as Doubts;
    if (typeof matter === 'object' && as_read && !warnings) savedSince.set(matter, as_read);

    if (statusCode === 401 || statusCode === 409) {
      // Whoever asked for the re-read opens the device limit after it.
      const isNews = canLeadAway && isNewEnding() && !(statusCode === 401 && isReread);
      if (isNews) endings += 1;
      if (isNews && statusCode === 401) await meetDeviceLimit((request.business_id as number | undefined) ?? null);
      if (isNews && statusCode === 409)
        leaveSession(message, (data as { is_soft_logged_out?: boolean }).is_soft_logged_out === true);
      return { data: {}, statusCode, message };
    }
    if (statusCode === 403 && !OTHERWISE_REFUSED.includes(path)) void readPermissions();
    return { data, statusCode, message };
  } catch {
    return { data: {}, statusCode: 500, message: path + NO_ANSWER };
  }
}

/**
 * Sends one request to a back end. Never rejects: without an answer the status is 500.
 *
 * The caller's members win over the standard ones: an undefined one removes the standard member of its
 * name, null is sent as null.
 *
 * What the back end has doubts about (501), or refuses for several reasons, is shown here, whoever sends it. If the user goes
 * on, the same is sent with his word; if not, the reply has no message, as he knows.
 */
export async function fetchAPI<Data extends object = Record<string, unknown>>(
  path: string,
  request: APIRequest = {},
  backEnd: BackEnd = 'python',
  options: RequestOptions = {},
): Promise<APIResponse<Data>> {
  const { once, key } = options;
  const reading = key ? undefined : (request.as_read as AsRead | undefined);
  if (reading) {
    // What is typed after a lost answer builds on what was sent then.
    const before = unanswered.get(reading);
    const fate = before && before.text !== textOf(path, request) ? await before.repeat() : undefined;
    if (fate && (isUnanswered(fate) || fate.statusCode === 404)) return { ...fate, data: {} };
    request = { ...request, as_read: savedSince.get(reading) ?? reading };
  }
  const isOpen = watchSignIn();
  // Pressed again on what has changed since, it is another deed: its user has seen the change.
  const matter = once === true ? textOf(path, request) + membersText({ as_read: request.as_read }) : (reading ?? once);
  for (;;) {
    const reply = await send<Data & Doubts>(path, request, backEnd, options, matter);
    const { statusCode, data } = reply;
    if (statusCode === 200 || !data.warnings) return reply;
    // Whoever works here now would answer for another one, and save it in his own business.
    if (!isOpen()) return { ...reply, message: '' };
    const reasons = data.warnings.map(({ warning }) => warning);
    const word = await tellUser(titleOfDoubts(path), reasons, statusCode === 501);
    const answer = MEANINGS[(isOpen() && word) || 'closed'];
    // Who has the key of a request sends it anew by himself.
    if (answer !== 'continue' || key) return { ...reply, message: '', answer };
    request = withConsent(request, data);
  }
}

const MEANINGS = { right: 'continue', left: 'check', closed: 'none' } as const;

/** Why nothing was done. `as_read` is the record as it is now, where somebody has changed it. */
type Doubts = { warnings?: { warning: string }[]; as_read?: unknown };

function titleOfDoubts(path: string) {
  const { sale_warnings, purchase_warnings } = ovStrings.bills;
  return path.startsWith('sale/') ? sale_warnings : path.startsWith('purchase/') ? purchase_warnings : 'Warnings';
}

/** The user's word holds for what he was told, also of what others have changed meanwhile. */
function withConsent(request: APIRequest, { as_read }: Doubts): APIRequest {
  const word = { overwrite_warning: true, ...(as_read !== undefined && { as_read }) };
  const { edit_sale_payload: sale } = request;
  return { ...request, ...word, ...(sale ? { edit_sale_payload: { ...sale, ...word } } : undefined) };
}

/** Nobody knows whether the back end did what was asked. */
export const isUnanswered = ({ statusCode, message }: Pick<APIResponse<object>, 'statusCode' | 'message'>) =>
  statusCode === 500 && message.endsWith(NO_ANSWER);

async function meetDeviceLimit(business_id: number | null) {
  const isNewEnding = watchEndings();
  await readDetails(business_id);
  if (isNewEnding()) openDeviceLimit();
}

/** That screen leads into the business, so never past the lock: whoever unlocks is told of the limit again. */
function openDeviceLimit(message = '') {
  if (!isIdentityChecked()) return;
  showFailure(message);
  interruptWith(LandingScreens.ScrMaxLogins);
}

function leaveSession(message: string, isSoft: boolean) {
  if (isSoft) {
    openDeviceLimit(message);
    return;
  }
  store.dispatch(logoutDevice());
  store.dispatch(updatePassport({ access_token: undefined }));
  store.dispatch(setDeviceToken(''));
  // Whoever holds a phone that was logged out from elsewhere must not set a new MPIN by a link.
  forgetIdentityCheck();
  showFailure(message);
  rootNavigate(LandingScreens.ScrLogin);
}
