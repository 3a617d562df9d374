/*
 * Checks that `useBackStep` asks `leave` on both ways back, and that the back key reaches it only
 * while the screen is in front.
 */
import { DeviceEventEmitter } from 'react-native';
import { act, renderHook } from '@testing-library/react-native';

import { goBack } from '@/navigation/navigation';
import { screenAround } from '@test/screenAround';

import { useBackStep } from './useBackStep';

jest.mock('@/navigation/navigation', () => ({
  goBack: jest.fn(),
  // Hands the handler through unchanged, so that the back key asks `leave` directly.
  quickActionBackNavigationSuper: (fallback: () => boolean) => fallback,
}));

test('arrow and back key both ask the screen, which is asked for nothing while another one covers it', async () => {
  const { Screen, cover, uncover } = screenAround();
  const leave = jest.fn(() => true);
  const { result } = await renderHook(() => useBackStep(leave), { wrapper: Screen });
  const pressBackKey = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'));

  result.current();
  expect(goBack).not.toHaveBeenCalled();
  leave.mockReturnValue(false);
  result.current();
  expect(goBack).toHaveBeenCalledTimes(1);

  await cover();
  await pressBackKey();
  // Both calls came from the arrow; the press under the cover added none.
  expect(leave).toHaveBeenCalledTimes(2);
  await uncover();
  await pressBackKey();
  expect(leave).toHaveBeenCalledTimes(3);
});
