/*
 * Presses the drawer's Camera and Gallery choices with the device services and the file picker
 * mocked, and checks what reaches `onImagePicked` and that the drawer has closed. `Owner` keeps
 * the open state as a screen would, so a close request really takes the choices away. The tests
 * set the answers of their mocks before they press, because the drawer asks for them within the
 * press.
 */
import { useState } from 'react';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { checkPermission, getImageFromDocScanner, getImageFromGallery } from '@/core/deviceServices';
import { pickFiles } from '@/platform/filePicker';
import { renderScreen } from '@test/renderScreen';

import { MoleculeImageDrawer } from './MoleculeImageDrawer';

// Jest lifts this call above the imports, so the drawer and this test get the same mock functions.
jest.mock('@/core/deviceServices', () => ({
  checkPermission: jest.fn(),
  getImageFromDocScanner: jest.fn(),
  getImageFromGallery: jest.fn(),
}));
jest.mock('@/platform/filePicker', () => ({ pickFiles: jest.fn() }));

const onImagePicked = jest.fn();

function Owner(props: { isFileTypeAll?: boolean; showGoogleSearch?: boolean }) {
  const [isOpen, setIsOpen] = useState(true);
  return (
    <MoleculeImageDrawer
      {...props}
      isFileTypeAll={props.isFileTypeAll ?? false}
      isModalVisible={isOpen}
      onCloseModal={() => setIsOpen(false)}
      onImagePicked={onImagePicked}
    />
  );
}

/**
 * The drawer reads only `status` from the answer, hence the cast of an otherwise empty object.
 */
const allow = (status: string) =>
  jest.mocked(checkPermission).mockResolvedValue({ status } as Awaited<ReturnType<typeof checkPermission>>);
/**
 * An `Error` as content makes the read reject, which is how a damaged file shows itself. Type and
 * size are the same for each name.
 */
const file = (name: string, content: string | Error) => ({
  name,
  mime: 'application/pdf',
  size: 3,
  readBase64: async () => {
    if (content instanceof Error) throw content;
    return content;
  },
});
/**
 * The Gallery choice is drawn in each variant of the drawer, so its absence means closed.
 */
const isClosed = () => screen.queryByText('Gallery') === null;

// `clearAllMocks` forgets the calls but keeps the implementations. The permission is therefore
// granted again here, or the "denied" of the gallery test would last into the tests after it.
beforeEach(() => {
  jest.clearAllMocks();
  allow('granted');
});

test('the camera gives the first page, also for attachments, after the drawer has closed', async () => {
  // Holds the scanner's callback, so that the test can look at the closed drawer first and let the
  // pages arrive afterwards.
  let answer: Parameters<typeof getImageFromDocScanner>[0] = () => {};
  jest.mocked(getImageFromDocScanner).mockImplementation(async (callback) => {
    answer = callback;
  });
  await renderScreen(<Owner isFileTypeAll />);
  expect(screen.queryByText('Google')).toBeNull();
  await fireEvent.press(screen.getByText('Camera'));
  expect(isClosed()).toBe(true);
  // No pages at all, as after a cancelled scan, must not count as a picture.
  await act(async () => answer(null));
  expect(onImagePicked).not.toHaveBeenCalled();
  await act(async () => answer(['AAAA']));
  expect(onImagePicked.mock.calls).toEqual([[{ imageBase64: 'data:image/jpeg;base64,AAAA', raw_base64: 'AAAA' }]]);
});

test('the gallery gives its picture with a data address, and nothing without the permission', async () => {
  const image = { data: 'BBBB', mime: 'image/png', size: 3, path: 'file:///b.png' };
  jest.mocked(getImageFromGallery).mockImplementation(async (callback) => callback(image));
  await renderScreen(<Owner />);
  await fireEvent.press(screen.getByText('Gallery'));
  expect(isClosed()).toBe(true);
  expect(onImagePicked.mock.calls).toEqual([[{ ...image, imageBase64: 'data:image/jpeg;base64,BBBB' }]]);

  allow('denied');
  await renderScreen(<Owner />);
  await fireEvent.press(screen.getByText('Gallery'));
  // The one call is from the first press: the denied second press adds none.
  expect(getImageFromGallery).toHaveBeenCalledTimes(1);
});

test('files come in order without the damaged one, which is named after the drawer has closed', async () => {
  jest
    .mocked(pickFiles)
    .mockResolvedValue([file('bill.final.pdf', 'AA'), file('old.pdf', new Error('unreadable')), file('plain', 'BB')]);
  await renderScreen(<Owner isFileTypeAll />);
  await fireEvent.press(screen.getByText('Gallery'));
  // The extension is what follows the last dot: "bill.final.pdf" gives "pdf", and "plain" without
  // a dot gives undefined. The two good files keep their order around the one left out.
  expect(onImagePicked.mock.calls[0][0]).toEqual([
    { file_type: 'application/pdf', file_base_64: 'AA', file_name: 'bill.final.pdf', file_extension: 'pdf', file_size: 3 },
    { file_type: 'application/pdf', file_base_64: 'BB', file_name: 'plain', file_extension: undefined, file_size: 3 },
  ]);
  expect(isClosed()).toBe(true);
  expect(screen.getByText('File old.pdf is damaged')).toBeOnTheScreen();
});

test.each([
  ['a cancelled pick', async () => null, null],
  ['a failed pick', () => Promise.reject(new Error('No file manager')), 'No file manager'],
])('%s calls nothing and ends the wait', async (_, pick, message) => {
  jest.mocked(pickFiles).mockImplementation(pick);
  await renderScreen(<Owner isFileTypeAll />);
  await fireEvent.press(screen.getByText('Gallery'));
  expect(onImagePicked).not.toHaveBeenCalled();
  expect(isClosed()).toBe(true);
  // Checks both rows of the table at once: with a null message the text must be absent, otherwise
  // present.
  expect(screen.queryByText('No file manager') !== null).toBe(message !== null);
});
