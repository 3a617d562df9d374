import { File, Paths } from 'expo-file-system';

const soundFile = (fileName: string) => new File(Paths.document, fileName);

/** The address of a sound kept in the document folder, or nothing. */
export function findSoundFile(fileName: string) {
  const file = soundFile(fileName);
  return file.exists ? file.uri : undefined;
}

export async function downloadSoundFile(url: string, fileName: string) {
  // A broken download may leave half a file, which would be taken for the sound ever after.
  const part = await File.downloadFileAsync(url, soundFile(`${fileName}.part`), { idempotent: true });
  await part.move(soundFile(fileName), { overwrite: true });
  return part.uri;
}
