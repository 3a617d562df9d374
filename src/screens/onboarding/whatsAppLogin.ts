import { contacts } from '@/api/apiEndpoints';

/** A chat with the support line, which helps to sign in. */
export const WHATSAPP_LOGIN = `whatsapp://send?text=Hi%20Orvanta,%20Help%20me%20Login!&phone=${contacts.supportPhone}`;
