/*
 * Guards against a loop in which business details without a role are fetched over and over, by
 * counting the requests for them.
 */
import { screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { store } from '@/store';
import { updateBusiness, type Business } from '@/store/business';
import { renderScreen } from '@test/renderScreen';

import { ScrMaxLogins } from './ScrMaxLogins';

jest.mock('@/api/fetchAPI');

test('details that lack the role of the user are read again once, not endlessly', async () => {
  const { business } = store.getState();
  const withoutRole = { ...business.business, business_id: 4, business_user_role_id: undefined } as unknown as Business;
  store.dispatch(updateBusiness({ ...business, business: withoutRole }));
  jest.mocked(fetchAPI).mockImplementation(async (path) => {
    // A new object comes with each answer, as from a real server. An effect that depended on the
    // object rather than on its id would therefore fetch again after each one.
    const data = path.includes('details') ? { business: { ...withoutRole } } : {};
    return { statusCode: 200, message: '', data };
  });

  await renderScreen(<ScrMaxLogins />);
  expect(await screen.findByText('No Owner Logins')).toBeOnTheScreen();
  const paths = jest.mocked(fetchAPI).mock.calls.map(([path]) => path);
  expect(paths.filter((path) => path.includes('details'))).toHaveLength(1);
});
