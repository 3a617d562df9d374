import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';

/** Reads a bundled PNG picture as a data address. */
export async function readPictureAsDataAddress(picture: number): Promise<string> {
  // In a built application Asset takes a picture's resource name for a file that can be read. A fresh Asset
  // without its size is copied out of the resources first.
  const { name, type, hash, uri } = Asset.fromModule(picture);
  const { localUri } = await new Asset({ name, type, hash, uri }).downloadAsync();
  if (!localUri) throw new Error(`The picture ${name} cannot be read`);
  return `data:image/png;base64,${await new File(localUri).base64()}`;
}
