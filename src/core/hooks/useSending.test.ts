/*
 * Checks which message stands when the answer to a deed comes late. Each row runs its `goOn` step
 * between the sending and the 500 reply, then compares what `told` gives.
 */
import { act, renderHook } from '@testing-library/react-native';

import { store } from '@/store';
import { updatePassport } from '@/store/passport';
import { openAs } from '@test/openAs';

import { hideMessage, showFailure, told } from '../messages';
import { useSending } from './useSending';

const logOut = () => {
  // The token goes first, so the late failure finds its user gone and leaves this message
  // standing.
  store.dispatch(updatePassport({ access_token: undefined }));
  showFailure('Logged out elsewhere');
};
test.each([
  ['is told to its user', () => {}, 'Not saved yet'],
  ['is told in his next business, too', () => openAs(1, 2), 'Not saved yet'],
  ['covers no word on why he was logged out', logOut, 'Logged out elsewhere'],
])('why a deed failed %s', async (_, goOn, expected) => {
  openAs(1);
  hideMessage();
  let answer = () => {};
  // The executor runs at once, so `answer` already holds `resolve` before anything is sent.
  const reply = new Promise<void>((resolve) => (answer = resolve));
  const send = () => reply.then(() => ({ statusCode: 500, message: 'Not saved yet', data: {} }));
  const { result } = await renderHook(() => useSending());
  await act(async () => result.current.send({ send, finish: () => {} }));
  goOn();
  await act(async () => answer());
  expect(told()?.text).toBe(expected);
});
