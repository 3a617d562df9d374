/*
 * Shows the total paid on a saved bill as an accordion, and below it a row for each payment while
 * it is open. Pressing a row leads to the page of that payment, along with the screen to come back
 * to. The payments and their total come from the owner and are not summed up here; the one thing
 * kept as state is whether the list is open.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SettledPayment } from '@/api/payments';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR } from '@/core/values';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import type { Amount } from '@/store/types';

import { AccountLogo } from '../accounts/AccountLogo';

type Props = {
  payments: SettledPayment[];
  /** All of them together. */
  paid?: Amount;
  /** The bill's screen, to which a payment leads back. */
  fromScreen: RouteName;
};

/**
 * A payment has its id under the name for sales or the one for purchases, and the first that is
 * not null or undefined counts. It serves as the React key of the row.
 */
const idOf = (payment: SettledPayment) => payment.payment_in_sales_summary_id ?? payment.payment_out_purchase_summary_id;

/** What has been paid on a saved bill. */
export function BillPayments({ payments, paid, fromScreen }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  // This has to stay below `useState`: React needs the same hooks in each render, also when the
  // list goes from empty to filled. Without payments even the total is left out.
  if (payments.length === 0) return null;
  // Both ids go along under their own names, so the page can tell a sale's payment from a
  // purchase's. The payment itself is not passed.
  const open = ({ payment_in_sales_summary_id, payment_out_purchase_summary_id }: SettledPayment) =>
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrLaterPaymentViewMode, false, {
      transaction: { payment_in_sales_summary_id, payment_out_purchase_summary_id },
      fromScreen,
    });
  return (
    <>
      <MoleculeAccordion
        label="Amount Paid"
        valueText={INR(paid, 0)}
        rhsTextStyle={{ fontTheme: 'headline_3', customStyle: { color: themeColors.black } }}
        isExpanded={isOpen}
        onExpand={() => setIsOpen(!isOpen)}
      />
      {isOpen && payments.map((payment) => <PaymentRow key={idOf(payment)} payment={payment} onPress={() => open(payment)} />)}
    </>
  );
}

function PaymentRow({ payment, onPress }: { payment: SettledPayment; onPress: () => void }) {
  // The transaction's date steps in when the payment's own is null or undefined, but not when it
  // is an empty text.
  const day = payment.payment_date ?? payment.transaction_date;
  // For undefined, dayjs gives the current time, which is valid. That is why `day` is tested as
  // well below: otherwise a payment without a date would show today's.
  const date = dayjs(day);
  // The amount must stay third, because the row aligns index 2 to the right. An empty receipt
  // number becomes a dash, while an amount of 0 still reaches `INR`, as `??` replaces just null
  // and undefined.
  const figures = [
    ['Payment Date', day && date.isValid() ? date.format('DD/MM/YYYY') : '-'],
    ['Receipt No', payment.payment_invoice_no || '-'],
    ['Payment Amt', INR(payment.amount_settled ?? '') || '-'],
  ];
  return (
    <AtomPressable onPress={onPress} style={styles.row}>
      <View style={styles.account}>
        <AccountLogo pay_accs_image_url={payment.pay_acc_img_url} payment_account_type_id={payment.payment_account_type_id} />
        <View style={styles.names}>
          <AtomText text={payment.pay_acc_header} ellipsis fontProperty={ROW_FONT} />
          <AtomText text={payment.pay_acc_footer} theme="headline_5" />
        </View>
        <RowArrow />
      </View>
      <View style={styles.figures}>
        {figures.map(([caption, value], index) => (
          <View key={caption} style={index === 2 ? styles.last : undefined}>
            <AtomText text={caption} theme="headline_5" />
            <AtomText text={value} fontProperty={figureFont} />
          </View>
        ))}
      </View>
    </AtomPressable>
  );
}

/**
 * `as const` keeps the theme's name as a literal type; otherwise it would widen to string.
 */
const figureFont = { fontTheme: 'headline_7' as const, customStyle: { fontFamily: themeFontFamily.medium } };

const styles = StyleSheet.create({
  row: { gap: 8, marginHorizontal: 16, paddingVertical: 12, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  account: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1 },
  figures: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  last: { alignItems: 'flex-end' },
});
