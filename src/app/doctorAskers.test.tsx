import { Text } from 'react-native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { navigateToStackThenPage, navigationRef, openRoute, rootNavigate } from '@/navigation/navigation';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';
import { loginDevice, setIsAuthenticated } from '@/store/device';
import { updateBusinessProfile } from '@/store/businessProfile';
import { answer, api, reply } from '@test/backEnd';

import { AppWrapper } from './AppWrapper';

jest.mock('@/api/fetchAPI');
const mockText = (text: string) => <Text>{text}</Text>;
jest.mock('./screens', () => {
  const built: Record<string, () => unknown> = {
    ScrSearchDoctor: () => require('@/screens/doctors/ScrSearchDoctor').ScrSearchDoctor,
    ScrAddDoctor: () => require('@/screens/doctors/ScrAddDoctor').ScrAddDoctor,
  };
  return {
    getScreen: (name: string) =>
      built[name]?.() ??
      function Named() {
        return mockText(`at ${name}`);
      },
  };
});
jest.mock('./onboardingScreens', () => ({ onboardingScreens: { ScrSplash: () => () => null } }));
jest.mock('@/platform/device', () => ({ getInstallReferrer: async () => null, deviceName: () => 'Phone' }));
jest.mock('@/core/notificationPermission', () => ({ checkNotificationPermission: async () => {} }));
jest.mock('@/core/marketing', () => ({ getAllEvents: async () => [], trackMarketingEvent: async () => {} }));

const asha = { doctor_id: 4, doctor_name: 'Asha Lele' };
const zoya = { doctor_id: 9, doctor_name: 'Zoya Apte' };
const shown = () => {
  const root = navigationRef.getRootState()!;
  const { name, state } = root.routes[root.index];
  return [name, ...state!.routes.map((route) => route.name)];
};
const inTab = (tab: string) =>
  navigationRef
    .getRootState()!
    .routes.find(({ name }) => name === tab)
    ?.state?.routes.map(({ name }) => name);
const paramsNow = () => navigationRef.getCurrentRoute()?.params;

const askers = {
  sale: async () => {
    await act(() => openRoute('ScrAddSales'));
    await act(() => openRoute('ScrSearchDoctor', { fromScreen: 'ScrAddSales' }));
  },
  settings: async () => {
    await act(() => openRoute('ScrSaleSettings'));
    await act(() => navigateToStackThenPage('SalesStack', 'ScrSearchDoctor', false, { fromScreen: 'ScrSaleSettings' }));
  },
  report: async () => {
    const asker = 'ScrBusinessReportFilter';
    await act(() => openRoute(asker));
    await act(() => rootNavigate('ScrSearchDoctor', { fromScreen: asker }));
  },
};

beforeEach(async () => {
  answer({ 'doctor/search_doctors': reply(200, { doctors: [asha] }), 'doctor/sync_doctor': reply(200, { doctor: zoya }) });
  await render(<AppWrapper />);
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('ScrSplash'));
  await act(() => {
    store.dispatch(setIsAuthenticated(true));
    store.dispatch(loginDevice());
    store.dispatch(addNewSale());
    store.dispatch(updateBusinessProfile({ business_profile: { district_id: 7, district_name: 'Pune' } }));
  });
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('ScrHome'));
  // An open bill, which must get no doctor that was not asked for it.
  await act(() => openRoute('ScrAddSales'));
});

test('whoever asks for a doctor gets the answer, and no search is left in another tab', async () => {
  await askers.settings();
  await fireEvent.press(await screen.findByRole('button', { name: /Asha Lele/ }));
  expect(shown()).toEqual(['MoreStack', 'scrMore', 'ScrSaleSettings']);
  expect(paramsNow()).toEqual({ selectedDoctor: asha, fromScreen: 'ScrSearchDoctor' });
  expect(inTab('SalesStack')).toEqual(['ScrViewSales', 'ScrAddSales']);

  await askers.report();
  await fireEvent.press(await screen.findByRole('button', { name: /Asha Lele/ }));
  expect(paramsNow()).toEqual({ selectedDoctor: asha, fromScreen: 'ScrSearchDoctor' });
  expect(store.getState().addSale.doctor_detail).toEqual({});

  await askers.sale();
  await fireEvent.press(await screen.findByRole('button', { name: /Asha Lele/ }));
  expect(shown()).toEqual(['SalesStack', 'ScrViewSales', 'ScrAddSales']);
  expect(store.getState().addSale.doctor_detail).toEqual(asha);
});

test('a doctor added for a report comes back to the search that lacked him, also after another district', async () => {
  answer({ 'doctor/search_doctors': reply(200, { doctors: [] }), 'doctor/sync_doctor': reply(200, { doctor: zoya }) });
  await askers.report();
  await act(() => openRoute('ScrSearchDistrict', { screen: 'ScrSearchDoctor' }));
  await act(() => openRoute('ScrSearchDoctor', { districtObj: { district_id: 8, district_name: 'Nashik' } }));
  await fireEvent.changeText(screen.getByLabelText('Search Doctor'), 'zoya APTE');
  await fireEvent.press(await screen.findByRole('button', { name: /Click to Add New/ }));
  expect(shown()).toEqual(['SalesStack', 'ScrViewSales', 'ScrAddSales', 'ScrAddDoctor']);

  answer({ 'doctor/search_doctors': reply(200, { doctors: [zoya] }), 'doctor/sync_doctor': reply(200, { doctor: zoya }) });
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  const row = await screen.findByRole('button', { name: /Zoya Apte/ }, { timeout: 3000 });
  expect(shown()).toEqual(['MoreStack', 'scrMore', 'ScrBusinessReportFilter', 'ScrSearchDoctor']);
  expect(inTab('SalesStack')).toEqual(['ScrViewSales', 'ScrAddSales']);
  expect(api.mock.calls.at(-1)).toEqual(['doctor/search_doctors', { search_text: 'Zoya Apte', district_id: 8 }]);

  await fireEvent.press(row);
  expect(shown()).toEqual(['MoreStack', 'scrMore', 'ScrBusinessReportFilter']);
  expect(store.getState().addSale.doctor_detail).toEqual({});
});

test('the number by which a new doctor was searched can be corrected digit by digit', async () => {
  answer({ 'doctor/search_doctors': reply(200, { doctors: [] }) });
  await askers.sale();
  await fireEvent.changeText(screen.getByLabelText('Search Doctor'), '98765 43210');
  await fireEvent.press(await screen.findByRole('button', { name: /Click to Add New/ }));
  await fireEvent.press(screen.getByRole('button', { name: /Add Mobile Number/ }));
  expect(screen.getByLabelText('Mobile Number')).toHaveDisplayValue('9876543210');
});
