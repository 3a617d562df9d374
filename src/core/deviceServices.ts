import { webPrefix } from '@/api/config';
import { readPictureAsDataAddress } from '@/platform/dataAddress';
import { scanDocumentPages } from '@/platform/documentScanner';
import { readImageColors } from '@/platform/imageColors';
import {
  cropsPictures,
  pickPicture,
  pickPictures,
  requestMediaLibraryPermission,
  type PickedImage,
} from '@/platform/imagePicker';
import { requestPermission } from '@/platform/permissions';
import { openShareSheet, shareInto, type ShareApp } from '@/platform/share';

import { askUser } from './userQuestion';

export { getContacts } from './supportCard';
export type { PickedImage };

// Read as a data address only when it is shared: its text would weigh half a megabyte in the bundle.
export const referralSharePicture = require('@/assets/images/referral-share.png') as number;

/** Asks for the media library; `status` is "granted" when it may be read. */
export const checkPermission = () => requestMediaLibraryPermission();

async function mayUseCamera(): Promise<boolean> {
  try {
    return await requestPermission('camera');
  } catch (error) {
    console.warn(error);
    return false;
  }
}

/** Never calls back when the camera is refused, so nothing may wait for it. Rejects when the scanner fails. */
export async function getImageFromDocScanner(callback: (pages: string[] | null) => void, mostPages = 4): Promise<void> {
  if (!(await mayUseCamera())) return;
  const pages = await scanDocumentPages(mostPages);
  callback(pages.length > 0 ? pages : null);
}

const noneOnFailure = (picked: Promise<PickedImage[]>) => picked.catch((): PickedImage[] => []);

/** The caller has to get the media library's permission first, here and for several pictures. */
export async function getImageFromGallery(callback: (image: PickedImage | null) => void): Promise<void> {
  const [image = null] = await noneOnFailure(pickPicture());
  callback(image);
}

/** One after the other where each is cropped, until the user says that he has all. */
export async function getMultipleImageFromGallery(callback: (images: PickedImage[]) => void): Promise<void> {
  if (!cropsPictures) return callback(await noneOnFailure(pickPictures()));
  const images: PickedImage[] = [];
  for (;;) {
    const picked = await pickPicture().catch(() => null);
    images.push(...(picked ?? []));
    if (images.length === 0) return callback([]);
    const count = `${images.length} picture${images.length === 1 ? '' : 's'}`;
    const answer = await askUser({
      title: 'Is that all?',
      text: `${picked ? '' : 'The last picture could not be read. '}${count} chosen. Does another page follow?`,
      left: 'Another Page',
      right: `Use ${count}`,
    });
    if (answer !== 'left') return callback(answer === 'right' ? images : []);
  }
}

/** The distinct colours of a picture, the dominant one first. */
export const getColorPalette = async (address?: string | null): Promise<string[]> =>
  address ? [...new Set(await readImageColors(address).catch((): string[] => []))] : [];

const getMessageToShare = (referralKey: string): string =>
  [
    "Is your Pharmacy on India's *Highest-Rated Pharmacy Software* yet? (4.7 on Playstore)",
    `*Register on Orvanta* from my link ${webPrefix}referral/${referralKey} and get a discount of up to *₹500*`,
    '*Hurry!* Offer Expires in Next *7 Days*',
  ]
    .map((paragraph) => `${paragraph}\n\n`)
    .join('');

const invitation = async (referralKey: string) => ({
  message: getMessageToShare(referralKey),
  picture: await readPictureAsDataAddress(referralSharePicture),
});

/** Sends the invitation once more, to one who was invited before. */
export const shareWithNumber = async (mobileNumber: string, referralKey = ''): Promise<void> =>
  shareInto('whatsApp', await invitation(referralKey), `91${mobileNumber}`);

/** Shares the invitation with its picture, into one application or through the phone's own choice. */
export async function onShare(isSingle = false, appName = '', referralKey = ''): Promise<void> {
  const { status } = await checkPermission();
  if (status !== 'granted') return;
  const content = await invitation(referralKey);
  if (!isSingle) return openShareSheet(content);
  const app: ShareApp = appName === 'instagram' || appName === 'facebook' ? appName : 'whatsApp';
  return shareInto(app, content);
}
