/*
 * Turns three stock flags into one pill: `labelOf` picks the words, and these pick the colours
 * from `looks`.
 */
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { AtomPill } from './AtomPill';
import type { Margins } from './AtomText';

type Props = Margins & {
  is_in_stock?: boolean | null;
  is_stock_in_out?: boolean | null;
  is_expired?: boolean | null;
};

/**
 * The keys are also the text on the pill, so renaming one changes what the user reads.
 */
const looks = {
  'In Stock': { color: themeColors.greenBg, label: themeColors.greenDark },
  'Stock Out': { color: themeColors.redBgLight, label: themeColors.darkPink },
  'Not In Stock': { color: themeColors.gray2, label: themeColors.gray4 },
  Expired: { color: themeColors.redBgLight, label: themeColors.darkPink },
};

/**
 * The order decides: an expired batch is 'Expired' whatever its stock. A null or absent
 * `is_in_stock` gives 'Not In Stock' before `is_stock_in_out` is looked at; true with a false
 * `is_stock_in_out` gives 'Stock Out'.
 */
const labelOf = ({ is_in_stock, is_stock_in_out, is_expired }: Props): keyof typeof looks => {
  if (is_expired) return 'Expired';
  if (!is_in_stock) return 'Not In Stock';
  return is_stock_in_out ? 'In Stock' : 'Stock Out';
};

/** How a product or batch stands in stock. */
export function TagInStock({ is_in_stock, is_stock_in_out, is_expired, ...margins }: Props) {
  const text = labelOf({ is_in_stock, is_stock_in_out, is_expired });
  const { color, label } = looks[text];
  return (
    <AtomPill
      {...margins}
      text={text}
      color={color}
      fontProperty={{
        customStyle: { color: label, fontFamily: themeFontFamily.medium, fontSize: themeFontSizes.tiny, lineHeight: 20 },
      }}
    />
  );
}
