/*
 * Draws one row of a saved payment: the number and date of an invoice or note, and four figures
 * for its amount, what was paid before, what this payment settled and what is left. It holds no
 * state and loads nothing; the caller shapes the row and handles the press on "View Now".
 */
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR } from '@/core/values';

import type { PaidRow } from './savedPayment';

type Props = { invoice: PaidRow; hide_view_now?: boolean; onViewNowPress?: () => void };

/** An invoice or note, and what a saved payment has done to it. */
export function CardViewLaterPayment({ invoice, hide_view_now, onViewNowPress }: Props) {
  // `Number` turns a missing value into NaN and '0' into 0, both falsy, so nothing paid shows as a
  // dash and not as a zero amount. The invoice amount and the balance skip that test: a balance of
  // 0 still goes to `INR`, because a fully paid invoice is worth showing as such.
  const figures = [
    { caption: 'Inv Amt', value: INR(invoice.payable_amount) },
    { caption: 'Prev Paid', value: Number(invoice.previous_paid) ? INR(invoice.previous_paid) : undefined },
    { caption: 'Amt Paid', value: Number(invoice.amount_settled) ? INR(invoice.amount_settled) : undefined },
    { caption: 'Balance', value: INR(invoice.payable_due) },
  ];
  // The name may shrink and ends in an ellipsis, which leaves room for the link beside a long
  // number. Only the last figure is aligned right, found by its index, so a figure added at the
  // end takes over that place.
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <AtomText text={invoice.invoice_no} ellipsis fontProperty={ROW_FONT} customStyles={styles.name} />
        {!hide_view_now && (
          <AtomPressable onPress={onViewNowPress} style={styles.link}>
            <AtomText text="View Now" theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
            <RowArrow size={16} color={themeColors.secondary} />
          </AtomPressable>
        )}
      </View>
      <AtomText text={`Date: ${customMoment(invoice.invoice_date)?.format('DD-MMM-YYYY') ?? '-'}`} theme="headline_5" />
      <View style={styles.figures}>
        {figures.map(({ caption, value }, index) => (
          <View key={caption} style={index === figures.length - 1 ? styles.last : null}>
            <AtomText text={caption} theme="headline_5" />
            <AtomText
              text={value ?? '-'}
              fontProperty={{ fontTheme: 'headline_7', customStyle: { fontFamily: themeFontFamily.semi_bold } }}
            />
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...listRow, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { flexShrink: 1 },
  link: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  // Long amounts take a second row.
  figures: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12, rowGap: 4, marginTop: 4 },
  last: { alignItems: 'flex-end' },
});
