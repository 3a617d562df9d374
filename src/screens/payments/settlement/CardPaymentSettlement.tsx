/*
 * Draws one row of the settlement list as a checkbox with its number, date, total and three
 * figures. It keeps no state: what is ticked, out of reach or settled comes in with the row, and a
 * press goes back to the parent as a changed copy. The parent then hands down a new record, which
 * is what makes the memoised row draw again.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SettlementRow } from '@/api/payments';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { listRow } from '@/components/lists/listRow';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, INR, readAmount } from '@/core/values';

import type { EntityInfo } from '../inOut/party';

type Props = {
  item: SettlementRow;
  /** There is an amount to settle. */
  hasAmount: boolean;
  /**
   * Only the type is read, for the colour of the new due. Without it the party counts as no
   * customer.
   */
  entity?: Partial<EntityInfo>;
  /**
   * Switches number and date to the note's members and turns the colours round.
   */
  credit_or_debit_note?: boolean;
  /**
   * Gets a copy of the row with is_selected flipped, for rows out of reach as well, so the
   * receiver has to turn those down. It must stay the same function between renders, or memo
   * spares nothing.
   */
  onPress: (row: SettlementRow) => void;
};

/**
 * An open invoice or note, and what the payment does to it. A press on one out of reach is reported, too.
 *
 * Each digit of the amount spreads it anew over hundreds of rows, most of which stay as they are: only a changed one is
 * drawn again.
 */
export const CardPaymentSettlement = memo(function Row(props: Props) {
  const { item, hasAmount, entity, credit_or_debit_note = false, onPress } = props;
  // Rows that no amount or tick has touched lack these members and read as unticked, within reach
  // and with nothing settled.
  const { is_selected = false, is_disabled = false, amount_settled = 0, curr_balance_due = 0 } = item;
  const number = credit_or_debit_note ? item.credit_note_no || item.debit_note_no : item.invoice_no;
  const date = credit_or_debit_note ? item.purchase_return_date || item.sale_return_date : item.invoice_date;
  // A due of 300 that takes 200 shows 100 as the new due. One paid in full shows a dash, as does
  // an unticked row.
  const showsNewDue = hasAmount && is_selected && curr_balance_due > 0;
  // Green is what the business still receives.
  const receives = (entity?.entity_type === 'customer') !== credit_or_debit_note;
  const color = is_disabled ? themeColors.gray4 : themeColors.dark;
  // A customer's invoice gives green and a customer's note red; for any other party it is the
  // other way round.
  const figures = [
    { caption: 'Prev due', value: INR(item.balance_due ?? null) ?? '-', color },
    { caption: 'Paying Now', value: amount_settled > 0 ? INR(amount_settled) : '-', color, isMain: true },
    {
      caption: 'New Due',
      value: showsNewDue ? INR(curr_balance_due) : '-',
      color: showsNewDue ? (receives ? themeColors.green : themeColors.red) : color,
      isMain: showsNewDue,
    },
  ];
  // The label joins number and figures because the whole row is one checkbox to a screen reader.
  // Being out of reach changes the colours only and leaves the row pressable, so that the parent
  // can say why nothing happens.
  return (
    <AtomPressable
      role="checkbox"
      aria-checked={is_selected}
      aria-label={[number, ...figures.map(({ caption, value }) => `${caption} ${value}`)].join(', ')}
      onPress={() => onPress({ ...item, is_selected: !is_selected })}
      style={styles.row}
    >
      <CheckboxInRow isChecked={is_selected} checkBoxCustomStyles={[styles.box, is_disabled && styles.outOfReach]} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <AtomText text={number} ellipsis fontProperty={ROW_FONT} customStyles={[styles.shrinking, { color }]} />
          <AtomText
            text={readAmount(item.total_amount) ? INR(item.total_amount, 0) : null}
            fontProperty={ROW_FONT}
            customStyles={{ color }}
          />
        </View>
        <View style={styles.line}>
          <AtomText text={`Date: ${getDateFromYYYYMMDD(date) ?? '-'}`} theme="headline_5" />
          <AtomText text={readAmount(item.amount_paid) ? `Paid So Far: ${item.amount_paid}` : null} theme="headline_5" />
        </View>
        <View style={styles.figures}>
          <CaptionColumns columns={figures} />
        </View>
      </View>
    </AtomPressable>
  );
});

/**
 * The shared listRow comes first, so that the members after it win over its own.
 */
const styles = StyleSheet.create({
  row: {
    ...listRow,
    flexDirection: 'row',
    minHeight: 98,
    paddingVertical: 8,
    backgroundColor: themeColors.light,
  },
  box: { alignSelf: 'flex-start', marginRight: 16 },
  outOfReach: { backgroundColor: themeColors.gray2, opacity: 0.5 },
  texts: { flex: 1 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 8 },
  shrinking: { flexShrink: 1 },
  figures: { marginTop: 4 },
});
