/*
 * Turns a blob into a data address in a browser, and a bundled picture too, once it has been
 * fetched as a blob.
 */
import { Asset } from 'expo-asset';

export const readBlobAsDataAddress = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    // After `readAsDataURL` the result is a text, though its type also allows a buffer.
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error ?? new Error('The file cannot be read'));
    reader.readAsDataURL(blob);
  });

export async function readPictureAsDataAddress(picture: number): Promise<string> {
  const response = await fetch(Asset.fromModule(picture).uri);
  return readBlobAsDataAddress(await response.blob());
}
