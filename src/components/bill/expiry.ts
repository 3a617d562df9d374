import type { TextStyle } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';
import { getDateStampFromYYYYMMDD } from '@/core/values';

const DAY = 24 * 60 * 60 * 1000;

/** A batch's expiry as lines show it, standing out when it is near. None counts as passed. */
export function expiryOf(date: string | null | undefined, now = Date.now()): { text: string; style: TextStyle } {
  const expiry = getDateStampFromYYYYMMDD(date);
  const daysLeft = expiry ? Math.trunc((expiry.getTime() - now) / DAY) : 0;
  const month = expiry && String(expiry.getMonth() + 1).padStart(2, '0');
  return {
    text: expiry ? `${month}/${String(expiry.getFullYear()).slice(-2)}` : '-',
    style:
      daysLeft > 180
        ? { color: themeColors.black, fontFamily: themeFontFamily.regular }
        : { color: daysLeft > 1 ? themeColors.yellowDark : themeColors.redError, fontFamily: themeFontFamily.semi_bold },
  };
}
