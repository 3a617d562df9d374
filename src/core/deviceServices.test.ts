/*
 * Runs the device services against mocked platform modules, so no test needs a phone. Each test
 * first sets what the mocks answer, then calls a service and looks at its callback, its result or
 * the calls that reached the platform. The mocks are shared by all tests. Jest lifts the jest.mock
 * calls above these imports, so the services receive the mocks as well.
 */
import { orvanta_contact } from '@/api/apiEndpoints';
import { getSupportNumbers } from '@/api/support';
import { addToPhoneBook, deleteFromPhoneBook, readPhoneBook } from '@/platform/contacts';
import { scanDocumentPages } from '@/platform/documentScanner';
import { readImageColors } from '@/platform/imageColors';
import { pickPicture, requestMediaLibraryPermission } from '@/platform/imagePicker';
import { requestPermission } from '@/platform/permissions';
import { openShareSheet, shareInto } from '@/platform/share';

import {
  getColorPalette,
  getContacts,
  getImageFromDocScanner,
  getImageFromGallery,
  getMultipleImageFromGallery,
  onShare,
} from './deviceServices';
import { askUser } from './userQuestion';

jest.mock('@/api/config', () => ({ webPrefix: 'https://app.test/' }));
jest.mock('@/api/apiEndpoints', () => ({ orvanta_contact: { company: 'Orvanta Support', department: 'Sales' } }));
jest.mock('@/api/support', () => ({ getSupportNumbers: jest.fn() }));
jest.mock('@/platform/contacts', () => ({ readPhoneBook: jest.fn(), addToPhoneBook: jest.fn(), deleteFromPhoneBook: jest.fn() }));
jest.mock('@/platform/dataAddress', () => ({ readPictureAsDataAddress: async () => 'data:image/png;base64,AA' }));
jest.mock('@/platform/documentScanner', () => ({ scanDocumentPages: jest.fn() }));
jest.mock('@/platform/imageColors', () => ({ readImageColors: jest.fn() }));
jest.mock('./userQuestion', () => ({ askUser: jest.fn() }));
// With `cropsPictures` true, getMultipleImageFromGallery takes its loop of single picks and
// questions, not the pick of several at once.
jest.mock('@/platform/imagePicker', () => ({
  cropsPictures: true,
  pickPicture: jest.fn(),
  requestMediaLibraryPermission: jest.fn(),
}));
jest.mock('@/platform/permissions', () => ({ requestPermission: jest.fn() }));
jest.mock('@/platform/share', () => ({ openShareSheet: jest.fn(), shareInto: jest.fn() }));

// clearAllMocks forgets the calls but keeps the implementations. Permission is therefore granted
// anew here, or a refusal set by one test would reach the next.
beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(requestPermission).mockResolvedValue(true);
});

describe('the support card in the phone book', () => {
  const numbers = (...all: string[]) => all.map((contact_number) => ({ contact_number }));
  const card = (id: string, ...found: string[]) => ({ id, name: '', company: orvanta_contact.company, numbers: found });
  // One log for both kinds of change, so that the expected lists also fix their order: the new
  // card is added before an old one is deleted.
  const changes: string[] = [];

  beforeEach(() => {
    // Emptied in place, because the mocks below push into this same array. They are set again
    // before each test, since one test makes adding fail.
    changes.length = 0;
    jest.mocked(getSupportNumbers).mockResolvedValue({
      statusCode: 200,
      message: '',
      data: { support_numbers: numbers('9000000001', '9000000002') },
    });
    jest.mocked(addToPhoneBook).mockImplementation(async ({ phoneNumbers }) => {
      changes.push(`add ${phoneNumbers.map(({ number }) => number).join()}`);
    });
    jest.mocked(deleteFromPhoneBook).mockImplementation(async (id) => {
      changes.push(`delete ${id}`);
    });
  });

  const fresh = 'add 9000000001,9000000002';
  // Each row holds a name, the cards in the phone book and the changes expected. The current card
  // has the country code, a space and the other order of numbers, and still counts as equal to
  // 9000000001 and 9000000002. Where card a is current but the later b is not, a fresh card is
  // added and only b goes.
  test.each([
    ['is added', [], [fresh]],
    ['stays when current', [card('a', '+91 90000 00002', '+919000000001')], []],
    ['is replaced when its numbers differ', [card('a', '9000000001')], [fresh, 'delete a']],
    [
      'is added when only an earlier one is current',
      [card('a', '9000000001', '9000000002'), card('b', '1')],
      [fresh, 'delete b'],
    ],
    ["leaves a namesake's card alone", [{ id: 'x', name: '', company: 'Another', numbers: ['1'] }], [fresh]],
  ])('%s', async (_, book, expected) => {
    jest.mocked(readPhoneBook).mockResolvedValue(book);
    // Two calls at the same time must leave the changes of a single one: a second "add" in the log
    // would fail the row.
    await Promise.all([getContacts(), getContacts()]);
    expect(changes).toEqual(expected);
  });

  // A failed add must neither delete card a nor reject, as getContacts is awaited without a catch.
  test('keeps the old one when the new one cannot be added', async () => {
    jest.mocked(readPhoneBook).mockResolvedValue([card('a', '1')]);
    jest.mocked(addToPhoneBook).mockRejectedValue(new Error('full'));
    await getContacts();
    expect(changes).toEqual([]);
  });

  test('is not touched without a connection or without a permission', async () => {
    // Only the writing permission is refused here. The second half grants all and lets the request
    // for the numbers fail with 500; in both cases the phone book is not even read.
    jest.mocked(requestPermission).mockImplementation(async (name) => name !== 'writeContacts');
    await getContacts();
    jest.mocked(requestPermission).mockResolvedValue(true);
    jest.mocked(getSupportNumbers).mockResolvedValue({ statusCode: 500, message: '', data: {} });
    await getContacts();
    expect(readPhoneBook).not.toHaveBeenCalled();
  });
});

test('the document scanner answers with its pages, null when cancelled, and not at all without the camera', async () => {
  const callback = jest.fn();
  // One answer for each of the first two calls: a scan with a page, then one without, which
  // reaches the callback as null. The page limits asked for are the default 4 and the given 1.
  jest.mocked(scanDocumentPages).mockResolvedValueOnce(['p1']).mockResolvedValueOnce([]);
  await getImageFromDocScanner(callback);
  await getImageFromDocScanner(callback, 1);
  expect(callback.mock.calls).toEqual([[['p1']], [null]]);
  expect(jest.mocked(scanDocumentPages).mock.calls).toEqual([[4], [1]]);

  jest.mocked(requestPermission).mockResolvedValue(false);
  await getImageFromDocScanner(callback);
  // Still the two calls from before: a refused camera leaves the callback uncalled.
  expect(callback).toHaveBeenCalledTimes(2);
});

test('a failed pick counts as cancelled', async () => {
  const callback = jest.fn();
  jest.mocked(pickPicture).mockRejectedValue(new Error('broken picture'));
  await getImageFromGallery(callback);
  expect(callback).toHaveBeenCalledWith(null);
});

// The Set keeps the first place of each colour, so the second #111111 drops out and the order
// stays.
test('a palette holds each colour once', async () => {
  jest.mocked(readImageColors).mockResolvedValue(['#111111', '#222222', '#111111']);
  expect(await getColorPalette('file:///logo.png')).toEqual(['#111111', '#222222']);
  expect(await getColorPalette('')).toEqual([]);
});

test('the invitation goes to the chosen application, to WhatsApp by default, or to the share sheet', async () => {
  const answer = (status: string) => ({ status }) as Awaited<ReturnType<typeof requestMediaLibraryPermission>>;
  jest.mocked(requestMediaLibraryPermission).mockResolvedValue(answer('granted'));
  await onShare(true, 'instagram', 'K1');
  // "mail" is none of the applications known to onShare, so it falls back to whatsApp.
  await onShare(true, 'mail', 'K1');
  await onShare(false, '', 'K1');
  expect(jest.mocked(shareInto).mock.calls.map(([app]) => app)).toEqual(['instagram', 'whatsApp']);
  // The space after K1 shows that the key ends there and nothing else is joined to the link.
  expect(openShareSheet).toHaveBeenCalledWith({
    message: expect.stringContaining('https://app.test/referral/K1 '),
    picture: 'data:image/png;base64,AA',
  });

  jest.mocked(requestMediaLibraryPermission).mockResolvedValue(answer('denied'));
  await onShare();
  // The one call is from the granted round; a denied library shares nothing.
  expect(openShareSheet).toHaveBeenCalledTimes(1);
});

test('the pages of a bill are chosen and cropped one after the other', async () => {
  const page = (data: string) => ({ data, mime: 'image/jpeg', size: 1, path: data });
  // Queues one pick for each page and one reply for each question, then joins the data of the
  // pictures handed over. A falsy page stands for a pick that brought no picture.
  const pick = async (pages: string[], answers: Awaited<ReturnType<typeof askUser>>[]) => {
    for (const data of pages) jest.mocked(pickPicture).mockResolvedValueOnce(data ? [page(data)] : []);
    for (const answer of answers) jest.mocked(askUser).mockResolvedValueOnce(answer);
    let chosen = '';
    await getMultipleImageFromGallery((images) => (chosen = images.map(({ data }) => data).join('')));
    // In the first case below "right" ends the loop after B, so C is never picked. Without this
    // reset, C would be the first picture of the next case.
    jest.mocked(pickPicture).mockReset();
    return chosen;
  };
  expect(await pick(['A', 'B', 'C'], ['left', 'right'])).toBe('AB');
  // Only a press of the button ends it, not a page that was not cropped after all; a closed question gives them up.
  expect(await pick(['A', '', 'B'], ['left', 'left', 'right'])).toBe('AB');
  // An undefined reply is a closed question: A was already picked, but is not handed over.
  expect(await pick(['A'], [undefined])).toBe('');
  expect(await pick([''], [])).toBe('');
});
