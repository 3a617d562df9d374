/*
 * Checks how picked files and scanned pages become attachments, how sizes add up, how a file is
 * removed, and what extension an address yields.
 */
import { toAttachments, totalSize, withoutFile } from './attachments';
import { getFileExtension } from './getFileExtension';

const file = (file_name: string, file_base_64: string, file_size: number) => ({
  file_type: 'text/plain',
  file_base_64,
  file_name,
  file_extension: 'txt',
  file_size,
});

test('files come as a list and a scanned page alone; a size that the phone does not know is counted', () => {
  // The size 0 gives way to a count from the base64 text: 'QUI=' holds 2 bytes, 'QQ==' holds 1.
  // The scan without raw_base64 adds no entry.
  const files = [
    ...toAttachments([file('known', 'QUJD', 3), file('unknown', 'QUI=', 0)]),
    ...toAttachments({ imageBase64: 'data:image/jpeg;base64,QQ==', raw_base64: 'QQ==' }),
    ...toAttachments({ imageBase64: '' }),
  ];
  expect(files.map(({ file_name, file_type, file_size }) => [file_name, file_type, file_size])).toEqual([
    ['known', 'text/plain', 3],
    ['unknown', 'text/plain', 2],
    ['', 'image/jpeg', 1],
  ]);
  expect(totalSize(files)).toBe(6);
  expect(files[2]).toMatchObject({ file_url: 'QQ==', user_file_name: '', file_extension: 'jpeg' });
});

test('a file goes with all its copies', () => {
  // The first and third share the content 'QUJD' under different names, so removing one removes
  // both.
  const [first, other, copy] = toAttachments([file('a', 'QUJD', 3), file('b', 'QUI=', 2), file('c', 'QUJD', 3)]);
  expect(withoutFile([first, other, copy], copy)).toEqual([other]);
});

// A query is not cut off first, hence '2'.
test.each([
  ['https://files.test/a/bill.page.pdf', 'pdf'],
  ['https://files.test/a?v=2', '2'],
  ['https://files.test/a/', ''],
  ['', ''],
  [undefined, ''],
])('the address %s ends in "%s"', (address, extension) => expect(getFileExtension(address)).toBe(extension));
