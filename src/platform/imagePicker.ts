import { Platform } from 'react-native';
import * as ImagePicker from 'expo-image-picker';

export type PickedImage = {
  /** Base64 text of the picture after cropping. */
  data: string;
  mime: string;
  /** In bytes. */
  size: number;
  path: string;
};

const OPTIONS: ImagePicker.ImagePickerOptions = {
  mediaTypes: ['images'],
  allowsEditing: true, // the system's cropping, with a free frame on Android
  quality: 1,
  base64: true,
};

const toPickedImages = ({ assets }: ImagePicker.ImagePickerResult): PickedImage[] =>
  (assets ?? []).flatMap(({ base64, mimeType, fileSize, uri }) =>
    base64 ? { data: base64, mime: mimeType ?? 'image/jpeg', size: fileSize ?? Math.floor(base64.length * 0.75), path: uri } : [],
  );

export const requestMediaLibraryPermission = () => ImagePicker.requestMediaLibraryPermissionsAsync();

/** Every function gives an empty list when the user cancels. */
export const pickPicture = async () => toPickedImages(await ImagePicker.launchImageLibraryAsync(OPTIONS));

/** No system crops several pictures at once. A browser crops none, so there they can come together. */
export const cropsPictures = Platform.OS !== 'web';

export const pickPictures = async () =>
  toPickedImages(await ImagePicker.launchImageLibraryAsync({ ...OPTIONS, allowsEditing: false, allowsMultipleSelection: true }));
