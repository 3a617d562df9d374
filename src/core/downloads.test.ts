/*
 * Checks how saveDownload names a file, writes it and reports the outcome. The folder and the
 * permission are mocked, while the store is the real one, so the drawer's state can be read from
 * it after a refusal.
 */
import { isNameTaken, writeDownload } from '@/platform/downloadFolder';
import { store } from '@/store';

import { checkPermission } from './deviceServices';
import { numberings, saveDownload } from './downloads';

jest.mock('@/platform/downloadFolder', () => ({ isNameTaken: jest.fn(), writeDownload: jest.fn() }));
jest.mock('./deviceServices', () => ({ checkPermission: jest.fn() }));

const answer = (status: string) => ({ status }) as Awaited<ReturnType<typeof checkPermission>>;
const invoice = { name: 'Invoice/12_2026-12-25', kind: 'pdf', base64: 'AA==', numbering: numberings.underscore } as const;

beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(checkPermission).mockResolvedValue(answer('granted'));
  jest.mocked(isNameTaken).mockResolvedValue(false);
});

test('the file gets a name that folders take, and the next free number', async () => {
  // Every name counts as taken except those with "_2." or "(1)". Underscore numbering thus passes
  // the plain name and _1 and stops at _2; brackets stop at (1); replace has no addition and
  // writes over the plain name. The message keeps the name without its number.
  jest.mocked(isNameTaken).mockImplementation(async (name) => !name.includes('_2.') && !name.includes('(1)'));
  expect(await saveDownload(invoice)).toEqual({ isSaved: true, message: 'Invoice_12_2026-12-25 has been downloaded' });
  await saveDownload({ ...invoice, numbering: numberings.brackets });
  await saveDownload({ ...invoice, numbering: numberings.replace });
  expect(jest.mocked(writeDownload).mock.calls.map(([name]) => name)).toEqual([
    'Invoice_12_2026-12-25_2.pdf',
    'Invoice_12_2026-12-25 (1).pdf',
    'Invoice_12_2026-12-25.pdf',
  ]);
});

test('a failure is told, and a refused permission opens its drawer without making the file', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // Rejects a single write only, so the failure does not carry over to later calls.
  jest.mocked(writeDownload).mockRejectedValueOnce(new Error('full'));
  expect(await saveDownload(invoice)).toMatchObject({ isSaved: false, message: expect.stringMatching(/not be saved/) });
  expect(await saveDownload({ ...invoice, base64: '' })).toMatchObject({ isSaved: false, message: expect.any(String) });

  jest.mocked(checkPermission).mockResolvedValue(answer('denied'));
  const makeFile = jest.fn();
  expect(await saveDownload({ ...invoice, base64: makeFile })).toEqual({ isSaved: false });
  // The permission is asked before the content is made, so a refusal costs no work on the file.
  expect(makeFile).not.toHaveBeenCalled();
  expect(store.getState().application.showGrantPermissionDrawer).toBe(true);
});
