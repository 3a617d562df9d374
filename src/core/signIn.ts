import type { APIResponse } from '@/api/fetchAPI';
import { store } from '@/store';

/** Those of this run. One that is under way gives way to the next, whichever is answered first. */
let begun = 0;

/** Whose sign-in is open, and in which business. It stays the same where its `access_token` is only renewed. */
const openSignIn = () => {
  const { passport, business } = store.getState();
  return [begun, passport.auth_token, Boolean(passport.access_token), business.business.business_id].join(' ');
};

/** For whatever changes the store after a wait: another user can have signed in by then, or opened another business. */
export function watchSignIn() {
  const asked = openSignIn();
  return () => openSignIn() === asked;
}

/** For what only its user has to know, also in another business. */
export function watchUser() {
  const openUser = () => {
    const { auth_token, access_token } = store.getState().passport;
    return [auth_token, access_token === undefined].join(' ');
  };
  const asked = openUser();
  return () => openUser() === asked;
}

/** The answer, but for one that comes when another sign-in is open. That has status 0, and brings and says nothing. */
export async function ofSignIn<Data>(ask: () => Promise<APIResponse<Data>>): Promise<APIResponse<Data>> {
  const isOpen = watchSignIn();
  const reply = await ask();
  return isOpen() ? reply : { data: {}, statusCode: 0, message: '' };
}

export const beginSignIn = () => {
  begun += 1;
};
