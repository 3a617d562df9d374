/*
 * Draws one account as a row to be tapped: logo and type at the left, then name, number, last
 * transaction and balance. `accountNumberLine` picks the number by type and is exported for use
 * elsewhere. What is chosen is decided by the caller, and the row merely shows it by its colour
 * and the word "Selected".
 */
import { StyleSheet, View } from 'react-native';

import { AccountType } from '@/api/payments';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR, readAmount } from '@/core/values';
import type { PaymentAccount } from '@/store/cashAndBank';

import { AccountLogo } from './AccountLogo';

/**
 * Types that are not listed here, such as the card terminal, get no label under their logo.
 */
const typeLabels: Record<number, string> = {
  [AccountType.cash]: 'CASH',
  [AccountType.bank]: 'BANK',
  [AccountType.wallet]: 'WALLET',
};

/** The number by which people know an account. */
export function accountNumberLine({
  payment_account_type_id,
  payment_account_desc,
  bank_account_no,
  upi_address,
}: PaymentAccount) {
  const { cashAndBank } = ovStrings.more;
  // Entries without a type have just their description. A bank account without a number, or a
  // wallet without a UPI address, falls through to undefined and does not borrow the other's
  // field.
  if (!payment_account_type_id) return payment_account_desc;
  if (payment_account_type_id === AccountType.bank && bank_account_no) return cashAndBank.bank_acc_no + bank_account_no;
  if (payment_account_type_id === AccountType.wallet && upi_address) return cashAndBank.upi + upi_address;
  return undefined;
}

type Props = { item: PaymentAccount; isChosen?: boolean; onPress: () => void };

/** One account of the business, or the cheque, in a list to choose from. */
export function CardBankDetail({ item, isChosen, onPress }: Props) {
  // A balance of 0 is left out, as is one that cannot be read as a number. Above 0 it is green,
  // below 0 red.
  const balance = readAmount(item.account_balance);
  // Without a date there is no text for this line. A time of 14:07 reads 02:07PM.
  const lastTransaction = customMoment(item.last_transaction_dt)?.format('DD-MMM-YY hh:mmA');
  return (
    <AtomPressable onPress={onPress} style={[styles.row, isChosen && styles.chosen]}>
      <View style={styles.logo}>
        <AccountLogo {...item} />
        <AtomText text={typeLabels[item.payment_account_type_id ?? 0]} maxGrowth={1.2} textAlign="center" theme="headline_5" />
      </View>
      <View style={styles.texts}>
        <View style={styles.name}>
          <AtomText text={item.payment_account_display_name} ellipsis theme="headline_3" customStyles={styles.grow} />
          {isChosen && <AtomText text="Selected" theme="headline_5" customStyles={styles.mark} />}
          <RowArrow size={20} />
        </View>
        <AtomText text={accountNumberLine(item)} numberOfLines={2} theme="headline_5" />
        <AtomText text={lastTransaction && `Last Txn: ${lastTransaction}`} theme="headline_5" />
        {balance ? (
          <AtomText
            text={`Balance: ${INR(balance)}`}
            fontProperty={{
              fontTheme: 'headline_4',
              customStyle: {
                color: balance > 0 ? themeColors.greenDarkAccent : themeColors.red,
                fontFamily: themeFontFamily.semi_bold,
              },
            }}
          />
        ) : null}
      </View>
    </AtomPressable>
  );
}

/**
 * `listLine` is spread first, so the height and background given here win over its own. `chosen`
 * follows `row` in the style array for the same reason. The logo column is 56 wide, like the
 * picture in `AccountLogo`, and `grow` pushes the mark and the arrow to the right edge.
 */
const styles = StyleSheet.create({
  row: { ...listLine, minHeight: 80, backgroundColor: themeColors.light },
  chosen: { backgroundColor: themeColors.greenLightBackground },
  mark: { color: themeColors.greenDarkAccent },
  logo: { width: 56, gap: 4 },
  texts: { flex: 1, gap: 2 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  grow: { flex: 1 },
});
