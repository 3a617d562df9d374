import { contacts, whatsAppHost } from '@/api/config';
import { navigateToDeepLink } from '@/navigation/navigation';
import type { Identifier } from '@/store/types';

const INDIA = '91';

/** Opens a chat in the application itself, with a message ready to be sent. */
export const openWhatsApp = (mobileNumber: Identifier, message: string) =>
  navigateToDeepLink(`whatsapp://send?phone=${INDIA}${mobileNumber}&text=${encodeURIComponent(message)}`);

/** The same by a web link, which also finds the application's other editions. */
export const openWhatsAppLink = (mobileNumber: Identifier, message: string) =>
  navigateToDeepLink(`https://${whatsAppHost}/${INDIA}${mobileNumber}?text=${encodeURIComponent(message)}`);

/** A chat with the support line. The message is part of the address: write a blank as "%20". */
export const openSupportChat = (message = 'Hi') =>
  navigateToDeepLink(`whatsapp://send?text=${message}&phone=${contacts.supportPhone}`);
