/*
 * Draws two lines about a batch: its number beside the stock, then its expiry month beside the
 * pack size. Missing stock amounts count as 0, whereas a missing pack size, or one of the number
 * 0, shows as `-`.
 */
import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, toNumber, type Amount } from '@/core/values';

import { AtomText, ROW_FONT } from './AtomText';
import { TransactionPacksUnits } from './TransactionPacksUnits';

type Props = {
  /**
   * A long one shrinks and ends in an ellipsis, which leaves the stock its room on the line.
   */
  batch_no?: string;
  batch_expiry_date?: string;
  /**
   * This alone turns the expiry date red; the date isn't compared with today here.
   */
  is_expired?: boolean;
  number_of_packs?: Amount;
  loose_units?: Amount;
  /** Units per pack. */
  pack?: Amount;
};

/** Which batch it is, when it expires, and how much there is of it. */
export const BatchHead = ({ batch_no, batch_expiry_date, is_expired, number_of_packs, loose_units, pack }: Props) => (
  <>
    <View style={styles.line}>
      <AtomText text={batch_no} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
      <TransactionPacksUnits
        stock_qty_packs={toNumber(number_of_packs ?? 0)}
        stock_qty_units={toNumber(loose_units ?? 0)}
        fontTheme="headline_4"
        isSemiBold
        isAlignRight
      />
    </View>
    <View style={styles.line}>
      <AtomText
        text={`Expiry Date: ${customMoment(batch_expiry_date)?.format('MM/YY') ?? '-'}`}
        fontProperty={{ fontTheme: 'headline_5', customStyle: is_expired ? expired : undefined }}
      />
      <AtomText text={`${pack || '-'} unit(s) per pack`} theme="headline_5" />
    </View>
  </>
);

/**
 * Read only when a head is drawn, by which time the module has loaded, so it may stand below its
 * use.
 */
const expired = { color: themeColors.redError, fontFamily: themeFontFamily.semi_bold };

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
});
