import { forgetIdentityCheck, isIdentityChecked } from '@/core/identityCheck';
import { tellAnywhere } from '@/core/messages';
import { rootNavigate } from '@/navigation/navigation';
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

/** `data` is empty after a failure, so every member may be missing. */
export type APIResponse<Data> = { data: Partial<Data>; statusCode: number; message: string };

export type APIRequest = Record<string, unknown>;

const NO_ANSWER = ': No Internet Connection';

export type RequestOptions = {
  /** Set on the re-read that a 401 starts, so that its own 401 starts no other. */
  isReread?: boolean;
  /** By which the back end knows the request when it is sent again: `saveDeed` hands it to what adds a record. */
  key?: string;
  /**
   * Deletions, merges and the like: pressed again after a lost answer, the same has the key of the first press, and is done
   * once. What can be undone is named, "cheque 5": after that it is another deed. Without `key` or `once` a request has a
   * fresh key.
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

/** After this time without an answer a request counts as lost. */
const LONGEST_WAIT_MS = 60_000;

type Reply = { statuscode: number; message?: string; data?: object | null };

async function ask(address: string, body: string, idempotencyKey: string): Promise<Reply> {
  const abort = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLong = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(new Error('No answer in time'));
      abort.abort();
    }, LONGEST_WAIT_MS);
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
    if (!response.ok) throw new Error(`HTTP status ${response.status}`);
    return response.json() as Promise<Reply>;
  };
  try {
    return await Promise.race([answer(), tooLong]);
  } finally {
    clearTimeout(timer);
  }
}

/** What was pressed last for each thing and got no answer yet: `own` was sent, with its key. */
const unanswered = new Map<string, { name: string; text: string; own: string; key: string }>();

/** The user's word on warnings stays as it was given: it belongs to what was sent, and not to what is meant. */
function pressAgain(once: string | true, path: string, request: APIRequest, own: string) {
  const text = `${path} ${membersText({ ...request, overwrite_warning: undefined })}`;
  const name = once === true ? text : once;
  const last = unanswered.get(name);
  const press = last?.text === text ? last : { name, text, own, key: randomUUID() };
  unanswered.set(name, press);
  return press;
}

/** Grows with each 401 and 409 that was acted on. */
let endings = 0;

/**
 * Whether a 401 or 409 is still news for the request sent now: not after another session has begun, and not for the
 * requests that were on their way together with one that has already led out.
 */
function watchSession() {
  const { access_token, auth_token } = store.getState().passport;
  const endingsThen = endings;
  return () => {
    const { passport } = store.getState();
    return endings === endingsThen && passport.access_token === access_token && passport.auth_token === auth_token;
  };
}

/**
 * Sends one request to a back end. Never rejects: without an answer the status is 500.
 *
 * The caller's members win over the standard ones: an undefined one removes the standard member of its
 * name, null is sent as null.
 */
export async function fetchAPI<Data extends object = Record<string, unknown>>(
  path: string,
  request: APIRequest = {},
  backEnd: BackEnd = 'python',
  options: RequestOptions = {},
): Promise<APIResponse<Data>> {
  const { isReread = false, once } = options;
  try {
    // Nothing may be awaited before the body is made: a log-out clears the credentials right after its call.
    const { app_version, access_token, auth_token, ...rest } = {
      app_version: App_Version_Code,
      ...getAuthParams(),
      ...request,
    } as APIRequest;
    // These three may have changed when the user tries again.
    const head = membersText({ app_version, access_token, auth_token });
    const typed = membersText(rest);
    const press = once && pressAgain(once, path, rest, typed);
    const own = press ? press.own : typed;
    const body = `{${head}${head && own && ','}${own}}`;
    const key = options.key ?? (press ? press.key : randomUUID());
    const isSessionSame = watchSession();
    // A screen that is closing may still ask. A choice of business has an empty token, not none.
    const isLoggedOut = store.getState().passport.access_token === undefined;

    const reply = await ask(buildAPIUrl(path, backEnd), body, key);
    const statusCode = reply.statuscode;
    if (press) unanswered.delete(press.name);
    const message = reply.message ?? '';
    const data = (reply.data ?? {}) as Partial<Data>;

    if (statusCode === 401 || statusCode === 409) {
      // Whoever asked for the re-read opens the device limit after it.
      const isNews = isSessionSame() && !(statusCode === 401 && (isReread || isLoggedOut));
      if (isNews) endings += 1;
      if (isNews && statusCode === 401) await meetDeviceLimit((request.business_id as number | undefined) ?? null);
      if (isNews && statusCode === 409) leaveSession(message, (data as { is_soft_logged_out?: boolean }).is_soft_logged_out === true);
      return { data: {}, statusCode, message };
    }
    if (statusCode === 403 && !OTHERWISE_REFUSED.includes(path)) void readPermissions();
    return { data, statusCode, message };
  } catch {
    return { data: {}, statusCode: 500, message: path + NO_ANSWER };
  }
}

/** Nobody knows whether the back end did what was asked. */
export const isUnanswered = ({ statusCode, message }: Pick<APIResponse<object>, 'statusCode' | 'message'>) =>
  statusCode === 500 && message.endsWith(NO_ANSWER);

async function meetDeviceLimit(business_id: number | null) {
  const isSessionSame = watchSession();
  await readDetails(business_id);
  if (isSessionSame()) openDeviceLimit();
}

/** That screen leads into the business, so never past the lock: whoever unlocks is told of the limit again. */
function openDeviceLimit() {
  if (isIdentityChecked()) rootNavigate(LandingScreens.ScrMaxLogins);
}

function leaveSession(message: string, isSoft: boolean) {
  if (isSoft) {
    openDeviceLimit();
    return;
  }
  store.dispatch(logoutDevice());
  store.dispatch(updatePassport({ access_token: undefined }));
  store.dispatch(setDeviceToken(''));
  // Whoever holds a phone that was logged out from elsewhere must not set a new MPIN by a link.
  forgetIdentityCheck();
  tellAnywhere(message);
  rootNavigate(LandingScreens.ScrLogin);
}
