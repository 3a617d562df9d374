import * as ImagePicker from 'expo-image-picker';

/** A browser has no document scanner: it takes photographs, or pictures from a file dialog on a computer. */
export async function scanDocumentPages(mostPages: number): Promise<string[]> {
  const { assets } = await ImagePicker.launchCameraAsync({ base64: true, allowsMultipleSelection: mostPages > 1 });
  return (assets ?? []).slice(0, mostPages).flatMap(({ base64 }) => base64 ?? []);
}
