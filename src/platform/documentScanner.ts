import DocumentScanner, { ResponseType } from 'react-native-document-scanner-plugin';

/** Base64 texts of the scanned pages; none when the user cancels. */
export async function scanDocumentPages(mostPages: number): Promise<string[]> {
  const { scannedImages } = await DocumentScanner.scanDocument({
    responseType: ResponseType.Base64,
    // As easy to read as at full quality, and a tenth of its megabytes.
    croppedImageQuality: 60,
    maxNumDocuments: mostPages,
  });
  // The library breaks the texts into lines, which not every back end takes.
  return (scannedImages ?? []).map((text) => text.replace(/\s+/g, ''));
}
