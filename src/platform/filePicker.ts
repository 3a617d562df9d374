import * as DocumentPicker from 'expo-document-picker';
import { File } from 'expo-file-system';

export type ChosenFile = { name: string; mime: string; size: number; readBase64: () => Promise<string> };

/** Files of every type; null when the user cancels. */
export async function pickFiles(): Promise<ChosenFile[] | null> {
  const { assets } = await DocumentPicker.getDocumentAsync({ type: '*/*', multiple: true });
  return (
    assets?.map(({ name, mimeType = '', size = 0, uri }) => ({
      name,
      mime: mimeType,
      size,
      readBase64: () => new File(uri).base64(),
    })) ?? null
  );
}
