import { openAddress } from './openAddress.web';
import type { ShareApp, ShareContent } from './share';

export async function openShareSheet({ message, picture }: ShareContent): Promise<void> {
  if (!('share' in navigator)) throw new Error('This browser cannot share');
  const blob = await (await fetch(picture)).blob();
  const files = [new File([blob], 'invitation.png', { type: blob.type })];
  const canShareFiles = 'canShare' in navigator && navigator.canShare({ files });
  await navigator.share(canShareFiles ? { text: message, files } : { text: message });
}

/**
 * A page cannot choose the application: the browser's own sheet offers those there are. Only a chat with a number can be
 * opened, without the picture.
 */
export const shareInto = (_app: ShareApp, content: ShareContent, whatsAppNumber?: string) =>
  whatsAppNumber
    ? openAddress(`whatsapp://send?phone=${whatsAppNumber}&text=${encodeURIComponent(content.message)}`)
    : openShareSheet(content);
