/*
 * Runs the profile screen against prepared replies and checks both ends of a save: what goes to
 * the server and what stays in the store. The store has to be filled before the screen is drawn.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { apiEndpoints } from '@/api/apiEndpoints';
import { store } from '@/store';
import { updateBusiness } from '@/store/business';
import { answer, api, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import { ScrUserProfile } from './ScrUserProfile';

// Calls are recorded by the mock, and the replies come from answer below.
jest.mock('@/api/fetchAPI');
jest.mock('@/core/deviceServices', () => ({}));

test('a saved profile is in the store at once, without the photo and without the number that unlocks the phone', async () => {
  const { business } = store.getState();
  // Differs from the number typed later, so the last checks can tell whether the stored one was
  // overwritten.
  const business_user = { ...business.business_user, business_user_mobile_number: '9000000001' };
  store.dispatch(updateBusiness({ ...business, business_user }));
  // A profile without a number leaves that field open for typing. With one, the form would fix it.
  const user_profile = {
    business_user_name: 'Asha',
    business_user_email: 'asha@example.in',
    business_user_mobile_number: null,
    business_user_image_url: 'data:image/jpeg;base64,/9j/',
    business_user_language_id: 2,
  };
  answer({
    [apiEndpoints.business_get_user_profile]: reply(200, { user_profile }),
    [apiEndpoints.business_update_user_profile]: reply(200),
  });

  await renderScreen(<ScrUserProfile />);
  await fireEvent.changeText(await screen.findByLabelText('Your Name'), 'Asha Rao');
  await fireEvent.changeText(screen.getByLabelText('Mobile Number'), '9812345670');
  await fireEvent.press(screen.getByRole('button', { name: 'Update' }));
  // The store changes only after the reply, so the test waits for the new name before it looks at
  // the rest.
  await waitFor(() => expect(store.getState().business.business_user.business_user_name).toBe('Asha Rao'));

  const sent = api.mock.calls.find(([path]) => path === apiEndpoints.business_update_user_profile)?.[1];
  // The server gets the whole profile, photo and new number included.
  expect(sent).toEqual({ ...user_profile, business_user_name: 'Asha Rao', business_user_mobile_number: '9812345670' });
  const stored = store.getState().business.business_user;
  expect(stored.business_user_mobile_number).toBe('9000000001');
  expect(stored).not.toHaveProperty('business_user_image_url');
});
