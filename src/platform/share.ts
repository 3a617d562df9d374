import Share, { Social, type ShareSingleOptions } from 'react-native-share';

export type ShareContent = {
  message: string;
  /** Data address of the picture that goes along. */
  picture: string;
};

const apps = { whatsApp: Social.Whatsapp, instagram: Social.Instagram, facebook: Social.Facebook } as const;
export type ShareApp = keyof typeof apps;

const isOnPhone = (application: string) =>
  Share.isPackageInstalled(application).then(
    ({ isInstalled }) => isInstalled,
    () => false,
  );

/** Many shops have only the WhatsApp for businesses. */
const hasOnlyBusinessWhatsApp = async () => !(await isOnPhone('com.whatsapp')) && isOnPhone('com.whatsapp.w4b');

/**
 * Both reject when the user cancels. Without `useInternalStorage` a data address needs a storage permission. WhatsApp
 * can be opened with a number: country code and digits.
 */
export async function shareInto(app: ShareApp, { message, picture }: ShareContent, whatsAppNumber?: string): Promise<void> {
  const social = app === 'whatsApp' && (await hasOnlyBusinessWhatsApp()) ? Social.Whatsappbusiness : apps[app];
  await Share.shareSingle({
    social: social as ShareSingleOptions['social'],
    title: 'Shared Via',
    message,
    url: picture,
    type: 'image/*',
    ...(whatsAppNumber && { whatsAppNumber }),
    useInternalStorage: true,
  } as ShareSingleOptions);
}

export async function openShareSheet({ message, picture }: ShareContent): Promise<void> {
  await Share.open({ message, url: picture, useInternalStorage: true });
}
