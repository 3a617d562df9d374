/*
 * Turns the browser's chosen files into entries whose content is read as Base64 only on demand; an
 * asset without a File is dropped.
 */
import * as DocumentPicker from 'expo-document-picker';

import { readBlobAsDataAddress } from './dataAddress.web';
import type { ChosenFile } from './filePicker';

export async function pickFiles(onlyOne?: '*/*' | 'application/pdf'): Promise<ChosenFile[] | null> {
  const { assets } = await DocumentPicker.getDocumentAsync({ type: onlyOne ?? '*/*', multiple: !onlyOne, base64: false });
  return (
    assets?.flatMap(({ file }) =>
      file
        ? {
            name: file.name,
            mime: file.type,
            size: file.size,
            // Keeps what follows the comma: 'data:text/plain;base64,QUJD' gives 'QUJD'.
            readBase64: async () => (await readBlobAsDataAddress(file)).split(',')[1] ?? '',
          }
        : [],
    ) ?? null
  );
}
