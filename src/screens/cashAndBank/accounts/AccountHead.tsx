/*
 * Draws the top of an account screen: the logo beside the name, the number line and the labelled
 * balance. It computes nothing about the money; text and sign come from the caller. The logo is
 * keyed by its picture address, so a different picture mounts a new logo instead of reusing the
 * state of the former one.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { accountNumberLine, AccountLogo } from '@/screens/payments';
import type { PaymentAccount } from '@/store/cashAndBank';

/**
 * The balance is a finished text, and isBelowZero alone picks red or green, so the caller must
 * derive both from the same amount. Children follow the balance in its row.
 */
type Props = { account: PaymentAccount; balanceLabel: string; balance: string; isBelowZero: boolean; children?: ReactNode };

/** The account that a screen is about, with what it holds. */
export const AccountHead = ({ account, balanceLabel, balance, isBelowZero, children }: Props) => (
  <View style={styles.head}>
    <AccountLogo key={account.pay_accs_image_url} {...account} />
    <View style={styles.texts}>
      <AtomText role="heading" text={account.payment_account_display_name || '-'} ellipsis theme="headline_3" />
      <AtomText text={accountNumberLine(account)} ellipsis theme="headline_5" />
      <View style={styles.balance}>
        <AtomText text={balanceLabel} theme="headline_4" />
        <AtomText
          text={balance}
          theme="headline_3"
          customStyles={{ color: isBelowZero ? themeColors.red : themeColors.greenDarkAccent }}
        />
        {children}
      </View>
    </View>
  </View>
);

/**
 * The balance row may wrap, so children that do not fit beside the amount move below it.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, paddingTop: 12, paddingBottom: 12 },
  texts: { flex: 1 },
  balance: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
});
