/*
 * Tests when a company can be created and what comes back afterwards. The mocked back end finds no
 * company but allows a new one, so a missing create row can only be due to the props or to a
 * failed search.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { renderScreen } from '@test/renderScreen';

import { SearchMedicineCompaniesDrawer } from './SearchMedicineCompaniesDrawer';

jest.mock('@/api/fetchAPI');

/**
 * The mock tells the two requests apart by this path; any other path is answered with the created
 * company.
 */
const LIST = 'app/medicines/get_medicine_companies';
const found = { medicine_companies: [], show_create_new_medicine_company: true };
const created = { medicine_company_id: 7, medicine_company_name: 'ASHA LABS' };
const onItemSelected = jest.fn();

async function searchFor(text: string, props: object = {}) {
  await renderScreen(<SearchMedicineCompaniesDrawer visible onClose={jest.fn()} onItemSelected={onItemSelected} {...props} />);
  await fireEvent.changeText(screen.getByPlaceholderText('eg. Cipla'), text);
  // Real time has to pass here, because the search starts only after a pause in typing.
  await act(() => new Promise((resolve) => setTimeout(resolve, 550)));
}

beforeEach(() => {
  jest.mocked(fetchAPI).mockImplementation(async (path) => {
    return { statusCode: 200, message: '', data: path === LIST ? found : created } as never;
  });
});

test('a missing company is created as typed, and comes back in the record as the back end wrote it', async () => {
  await searchFor('asha labs', { initialData: { medicine_name: 'MIVO' } });
  expect(screen.getByText('No Company Found')).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Create Company'));
  expect(fetchAPI).toHaveBeenLastCalledWith(expect.anything(), { medicine_company_name: 'asha labs' }, 'node');
  // The name is in capitals as in the reply, not as typed, and the record's own field is kept.
  expect(onItemSelected).toHaveBeenCalledWith({ selectedMedicineCompany: { medicine_name: 'MIVO', ...created } });
});

test.each([
  ['while one is only corrected', { mode: 'edit' }],
  ['for a report', { baseScreen: 'ScrBusinessReportFilter' }],
])('no company is created %s', async (_, props) => {
  await searchFor('asha labs', props);
  // Checked first, since it shows that the search was answered; before that the create row would
  // be absent anyway.
  expect(screen.getByText('No Company Found')).toBeOnTheScreen();
  expect(screen.queryByText('Create Company')).toBeNull();
});

test('a search without an answer does not say that the company is missing', async () => {
  // Replaces the reply for this test only, as beforeEach sets the usual one again.
  jest.mocked(fetchAPI).mockResolvedValue({ statusCode: 500, message: 'Try later', data: {} });
  await searchFor('asha labs');
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  expect(screen.queryByText('No Company Found')).toBeNull();
});
