/*
 * Checks which application `shareInto` asks the share library to open, with that library replaced
 * by a mock so that no phone is needed.
 */
import Share from 'react-native-share';

import { shareInto } from './share';

jest.mock('react-native-share', () => ({
  __esModule: true,
  Social: { Whatsapp: 'whatsapp', Whatsappbusiness: 'whatsappbusiness', Instagram: 'instagram' },
  default: { shareSingle: jest.fn(), isPackageInstalled: jest.fn() },
}));

// The business application is taken only for `whatsApp`, and only when it alone is installed; with
// neither installed the ordinary one is asked for.
test.each([
  [['com.whatsapp.w4b'], 'whatsApp', 'whatsappbusiness'],
  [['com.whatsapp', 'com.whatsapp.w4b'], 'whatsApp', 'whatsapp'],
  [[], 'whatsApp', 'whatsapp'],
  [['com.whatsapp.w4b'], 'instagram', 'instagram'],
] as const)('with %j on the phone, "%s" opens %s', async (installed: readonly string[], app, social) => {
  jest
    .mocked(Share.isPackageInstalled)
    .mockImplementation(async (name) => ({ isInstalled: installed.includes(name), message: '' }));
  await shareInto(app, { message: 'Join', picture: '' });
  expect(Share.shareSingle).toHaveBeenLastCalledWith(expect.objectContaining({ social }));
});
