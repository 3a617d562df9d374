/*
 * Writes a stock quantity as one line of text, with the units nested in the packs' text so that
 * they can have a font weight of their own. Each part is worked out as a string first, and an
 * empty string means that the part is left out; with both empty nothing is drawn.
 */
import { Text } from 'react-native';

import { MAX_GROWTH } from '@/core/textGrowth';
import { themeColors, themeFontFamily, type FontTheme } from '@/core/theme';

import { fontStyle } from './AtomText';

type Props = {
  stock_qty_packs?: number | null;
  stock_qty_units?: number | null;
  show_zero_packs?: boolean;
  isAlignRight?: boolean;
  fontTheme?: FontTheme;
  /** Packs and units alike, beside a semi-bold name. */
  isSemiBold?: boolean;
};

const semiBold = { fontFamily: themeFontFamily.semi_bold };

/** A quantity as packs and loose units: "3 Packs, 4 Units". */
export function TransactionPacksUnits(props: Props) {
  const { stock_qty_packs, stock_qty_units, show_zero_packs, isSemiBold, fontTheme = 'headline_3' } = props;
  // A real 0 shows as "0 Packs" even without `show_zero_packs`; that flag matters just for a
  // missing number.
  const packs = typeof stock_qty_packs === 'number' ? stock_qty_packs : show_zero_packs ? 0 : undefined;
  const packsText = packs === undefined ? '' : `${packs} Packs`;
  // Zero units are left out. The comma depends on the packs: 3 and 4 give ", 4 Units" after "3
  // Packs", no packs and 4 give "4 Units".
  const unitsText = stock_qty_units ? `${packsText && ', '}${stock_qty_units} Units` : '';
  if (!packsText && !unitsText) return null;
  return (
    <Text
      maxFontSizeMultiplier={MAX_GROWTH}
      style={[
        fontStyle({ fontTheme, customStyle: { color: themeColors.black, ...(isSemiBold && semiBold) } }),
        { textAlign: props.isAlignRight ? 'right' : 'left' },
      ]}
    >
      {packsText}
      {unitsText ? <Text style={isSemiBold ? semiBold : { fontFamily: themeFontFamily.medium }}>{unitsText}</Text> : null}
    </Text>
  );
}
