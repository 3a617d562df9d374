import { isIdentityChecked } from '@/core/identityCheck';
import { rootNavigate } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store } from '@/store';
import { logoutDevice, setDeviceToken } from '@/store/device';
import { updatePassport } from '@/store/passport';

import { App_Version_Code, is_live, PROD_BASE_URLS, STAGING_BASE_URLS, type BackEnd } from './config';

/** `data` is empty after a failure, so every member may be missing. */
export type APIResponse<Data> = { data: Partial<Data>; statusCode: number; message: string };

export type APIRequest = Record<string, unknown>;

export type RequestOptions = {
  /** Set on the re-read that a 401 starts, so that its own 401 starts no other. */
  isReread?: boolean;
};

type DetailsReader = (business_id: number | null) => Promise<unknown>;
let readDetails: DetailsReader = async () => {};

/** Reading the business details needs this client, so the client gets the reader handed in. */
export function setDetailsReader(reader: DetailsReader) {
  readDetails = reader;
}

function buildAPIUrl(path: string, backEnd: BackEnd) {
  const baseUrls = is_live ? PROD_BASE_URLS : STAGING_BASE_URLS;
  return (baseUrls[backEnd] ?? baseUrls.python) + path;
}

export function getAuthParams() {
  const { passport, business } = store.getState();
  const { access_token, auth_token } = passport;
  if (access_token) return { access_token, auth_token };
  const { temp_business_id, business_id } = business.business;
  return { access_token, auth_token, business_id: temp_business_id || business_id || null };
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
  { isReread = false }: RequestOptions = {},
): Promise<APIResponse<Data>> {
  try {
    // Nothing may be awaited before this line: a log-out clears the credentials right after its call.
    const body = JSON.stringify({ app_version: App_Version_Code, ...getAuthParams(), ...request });
    const response = await fetch(buildAPIUrl(path, backEnd), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body,
    });
    if (!response.ok) throw new Error(`HTTP status ${response.status}`);

    const reply = await response.json();
    const statusCode: number = reply.statuscode;
    const message: string = reply.message ?? '';
    const data: Partial<Data> = reply.data ?? {};

    if (statusCode === 401) {
      if (!isReread) await readDetails((request.business_id as number | undefined) ?? null);
      openDeviceLimit();
      return { data: {}, statusCode, message };
    }
    if (statusCode === 409) {
      leaveSession((data as { is_soft_logged_out?: boolean }).is_soft_logged_out === true);
      return { data: {}, statusCode, message };
    }
    return { data, statusCode, message };
  } catch {
    return { data: {}, statusCode: 500, message: `${path}: No Internet Connection` };
  }
}

/** That screen leads into the business, so never past the lock: who unlocks is told of the limit again. */
function openDeviceLimit() {
  if (isIdentityChecked()) rootNavigate(LandingScreens.ScrMaxLogins);
}

function leaveSession(isSoft: boolean) {
  if (isSoft) {
    openDeviceLimit();
    return;
  }
  store.dispatch(logoutDevice());
  store.dispatch(updatePassport({ access_token: undefined }));
  store.dispatch(setDeviceToken(''));
  rootNavigate(LandingScreens.ScrLogin);
}
