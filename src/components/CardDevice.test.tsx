/*
 * Draws a device card for viewers of different roles and checks two things apart: which word it
 * shows, and whether a press on it calls `onLogout`. The viewer goes into the store before the
 * card is drawn, because the card reads role and user from there.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import type { UserDevice } from '@/api/session';
import { store } from '@/store';
import { updateBusiness } from '@/store/business';
import { renderScreen } from '@test/renderScreen';

import { CardDevice } from './CardDevice';

/**
 * The smaller id ranks higher, since the card compares roles with `<`.
 */
const [OWNER, ADMIN, EMPLOYEE] = [1, 2, 3];
/**
 * Differs from the default user 7 below, so a device is the viewer's own only where a row says so.
 */
const VIEWER = 50;

// Text and press follow different rules.
test.each([
  { viewer: OWNER, device: { business_user_role_id: '3' }, text: 'Logout', acts: true },
  { viewer: OWNER, device: { business_user_role_id: OWNER }, text: undefined, acts: true },
  { viewer: ADMIN, device: { business_user_role_id: EMPLOYEE, is_logged_out: true }, text: 'Delete', acts: true },
  { viewer: ADMIN, device: { business_user_role_id: ADMIN }, text: undefined, acts: false },
  { viewer: ADMIN, device: { business_user_role_id: ADMIN, business_user_id: '50' }, text: 'Logout', acts: true },
  { viewer: EMPLOYEE, device: { business_user_id: VIEWER, is_current_device: true }, text: 'This Device', acts: false },
  { viewer: ADMIN, device: { business_user_role_id: undefined }, text: undefined, acts: false },
])('$viewer sees $device', async ({ viewer, device, text, acts }) => {
  const { business } = store.getState();
  store.dispatch(
    updateBusiness({
      ...business,
      business: { ...business.business, business_user_role_id: viewer },
      business_user: { ...business.business_user, business_user_id: VIEWER },
    }),
  );
  // The row's fields come last and win, even an `undefined`: the last row so has no role, which
  // becomes NaN and is outranked by nobody.
  const item: UserDevice = {
    device_type: 'DESKTOP',
    is_logged_in: true,
    is_logged_out: false,
    is_current_device: false,
    business_user_id: 7,
    business_user_role_id: OWNER,
    last_logged_in: new Date(Date.now() - 3 * 60 * 60 * 1000).toISOString(),
    ...device,
  };
  const free = jest.fn();
  await renderScreen(<CardDevice item={item} onLogout={free} />);

  // Looks for all three words, so one too many fails as well as a missing one.
  const shown = ['Logout', 'Delete', 'This Device'].filter((word) => screen.queryByText(word));
  expect(shown).toEqual(text ? [text] : []);
  expect(screen.getByText('3 hours ago')).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Web login'));
  expect(free).toHaveBeenCalledTimes(acts ? 1 : 0);
});
