import { setStringAsync } from 'expo-clipboard';

/** Tells whether the text can be pasted now: a browser may refuse. */
export const copyText = (text: string): Promise<boolean> => setStringAsync(text).catch(() => false);
