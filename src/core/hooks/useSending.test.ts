import { act, renderHook } from '@testing-library/react-native';

import { store } from '@/store';
import { updatePassport } from '@/store/passport';
import { openAs } from '@test/openAs';

import { hideMessage, showFailure, told } from '../messages';
import { useSending } from './useSending';

test('why a deed failed is told to its user, and covers no word on why he was logged out', async () => {
  for (const isLoggedOut of [false, true]) {
    openAs(1);
    hideMessage();
    let answer = () => {};
    const reply = new Promise<void>((resolve) => (answer = resolve)).then(() => ({
      statusCode: 500,
      message: 'Not saved yet',
      data: {},
    }));
    const { result } = await renderHook(() => useSending());
    await act(async () => result.current.send({ send: () => reply, finish: () => {} }));
    if (isLoggedOut) {
      store.dispatch(updatePassport({ access_token: undefined }));
      showFailure('Logged out elsewhere');
    }
    await act(async () => answer());
    expect(told()?.text).toBe(isLoggedOut ? 'Logged out elsewhere' : 'Not saved yet');
  }
});
