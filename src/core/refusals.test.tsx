/*
 * Checks that a refusal has the user's rights read again from the mocked back end, and that the
 * reply is acted on. It is one sequence on one store, so each step builds on the rights that the
 * step before has left.
 */
import type { ReactNode } from 'react';
import { act, renderHook } from '@testing-library/react-native';

import { routeInFront } from '@/navigation/navigation';
import { store } from '@/store';
import { loginDevice, setIsAuthenticated } from '@/store/device';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer, pathsAsked, reply } from '@test/backEnd';
import { StoreAround } from '@test/renderScreen';

import { PanelInFront } from './hooks/useScreenFocus';
import { ifAllowed, useRefusal } from './refusals';

jest.mock('@/api/fetchAPI');
jest.mock('@/navigation/navigation', () => ({ ...jest.requireActual('@/navigation/navigation'), routeInFront: jest.fn() }));

const RIGHTS = 'app/business_user/get_user_permissions';

test('what the phone refuses has its rights read again, so that a right just given reaches who waits for it', async () => {
  const press = jest.fn();
  const edit = ifAllowed('stock_edit', press);
  answer({ [RIGHTS]: reply(200, { user_permissions: { stock_edit: true, is_sale_discount_locked: true } }) });
  store.dispatch(updateUserPermissionsObject({ stock_edit: false, is_sale_discount_locked: true }));
  await act(async () => edit());
  expect(pathsAsked()).toEqual([]); // signing in: there are no rights to read yet
  expect(press).not.toHaveBeenCalled();

  store.dispatch(loginDevice());
  store.dispatch(setIsAuthenticated(true));
  // On a slow line he has begun something else.
  jest.mocked(routeInFront).mockReturnValueOnce({ key: 'stocks', name: 'ScrViewStocks' });
  // The mock names a screen once and none after that, so the place changes between press and
  // reply: the right arrives, but the press is dropped.
  await act(async () => edit());
  expect(press).not.toHaveBeenCalled();
  // The reply has granted the right, so it is taken away again to force another reading. Now the
  // place stays the same and the press goes through.
  store.dispatch(updateUserPermissionsObject({ stock_edit: false, is_sale_discount_locked: true }));
  await act(async () => edit());
  expect(press).toHaveBeenCalledTimes(1);

  let isInFront = true;
  const Tab = ({ children }: { children: ReactNode }) => (
    <StoreAround>
      <PanelInFront.Provider value={isInFront}>{children}</PanelInFront.Provider>
    </StoreAround>
  );
  const { result, rerender } = await renderHook(() => useRefusal('discounts'), { wrapper: Tab });
  expect(result.current).toBeDefined();
  answer({ [RIGHTS]: reply(200, { user_permissions: { is_sale_discount_locked: false } }) });
  // Tab reads isInFront as it renders, so the loop sends the panel to the back and then to the
  // front, where the rights are read anew.
  for (isInFront of [false, true]) await rerender({});
  expect(result.current).toBeUndefined();
});
