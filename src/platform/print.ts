import { File } from 'expo-file-system';

// Loaded with the first page that is printed, not with the application.
const library = () => require('expo-print') as typeof import('expo-print');

/** Paper does not grow with the phone's own text size. */
const paper = { textZoom: 100 };

/** Opens the system's print dialog, which tells by itself how it went. */
export const printHtml = (html: string): Promise<void> =>
  library()
    .printAsync({ html, ...paper })
    .catch(console.warn);

export type PageSize = { width: number; height: number };

/** A page as a PDF file in Base64. Without a size the phone takes its own. */
export async function htmlToPdf(html: string, size?: PageSize): Promise<string> {
  const { uri } = await library().printToFileAsync({ html, ...size, ...paper });
  const file = new File(uri);
  try {
    return await file.base64();
  } finally {
    file.delete();
  }
}
