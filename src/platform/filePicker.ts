import * as DocumentPicker from 'expo-document-picker';
import { File } from 'expo-file-system';

export type ChosenFile = { name: string; mime: string; size: number; readBase64: () => Promise<string> };

/** Files of every type, or one of the type named; null when the user cancels. */
export async function pickFiles(onlyOne?: '*/*' | 'application/pdf'): Promise<ChosenFile[] | null> {
  const { assets } = await DocumentPicker.getDocumentAsync({ type: onlyOne ?? '*/*', multiple: !onlyOne });
  return (
    assets?.map(({ name, mimeType = '', size = 0, uri }) => ({
      name,
      mime: mimeType,
      size,
      readBase64: () => new File(uri).base64(),
    })) ?? null
  );
}
