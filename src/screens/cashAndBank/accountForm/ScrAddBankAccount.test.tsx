/*
 * Plays out a race on the bank account form: two codes are typed, the account is saved before
 * either look-up has answered, and the answers then come in the wrong order. The mocked back end
 * holds each look-up until the test lets it go, and records what is saved.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { api, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import { ScrAddBankAccount } from './ScrAddBankAccount';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  // No params means a new account, so the form opens empty.
  useRoute: () => ({ params: undefined }),
}));
jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: jest.fn() }));

test('an account saved before its bank is known goes to the bank of the last code', async () => {
  const banks: Record<string, () => void> = {};
  const saved: object[] = [];
  api.mockImplementation((path, request) => {
    if (path.endsWith('pay_acc')) {
      saved.push(request!);
      // The save is refused on purpose; only what was sent matters here.
      return Promise.resolve(reply(500));
    }
    const { ifsc } = request as { ifsc: string };
    const bank_detail = { branch_id: ifsc === 'NAVD0000002' ? 2 : 1, bank_name: 'Navdhara Bank', bank_branch_name: 'Pune' };
    // Each answer waits under its code in capitals, so the code typed in small letters must have
    // been converted to be found below.
    return new Promise((resolve) => (banks[ifsc] = () => resolve(reply(200, { bank_detail }))));
  });
  await renderScreen(<ScrAddBankAccount />);
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  await type('Bank IFSC Code', 'navd0000001');
  await type('Bank IFSC Code', 'NAVD0000002');
  await type('Bank Account Number', '00123');
  await type('Account Holder name', 'Asha Medical');
  await fireEvent.press(screen.getByRole('button', { name: 'Add Account' }));
  // The press alone sends nothing while the look-up is open.
  expect(saved).toEqual([]);

  await act(async () => banks.NAVD0000002());
  // The late answer for the first code must not replace branch 2.
  await act(async () => banks.NAVD0000001());
  expect(saved).toEqual([expect.objectContaining({ bank_branch_ifsc_code: 'NAVD0000002', bank_branch_id: 2 })]);
});
