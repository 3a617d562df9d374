/*
 * Shows the picture of an account if it has an address that has not failed, and otherwise an icon
 * for its type on a tile of the same size, so rows do not shift when one replaces the other.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SvgUri } from 'react-native-svg';
import Banknote from 'lucide-react-native/icons/banknote';
import CreditCard from 'lucide-react-native/icons/credit-card';
import FileText from 'lucide-react-native/icons/file-text';
import Landmark from 'lucide-react-native/icons/landmark';
import Wallet from 'lucide-react-native/icons/wallet';

import { AccountType } from '@/api/payments';
import { themeColors } from '@/core/theme';
import type { PaymentAccount } from '@/store/cashAndBank';

const SIZE = 56;

const icons = {
  [AccountType.cheque]: FileText,
  [AccountType.cash]: Banknote,
  [AccountType.bank]: Landmark,
  [AccountType.wallet]: Wallet,
  [AccountType.cardTerminal]: CreditCard,
};

/** The picture of a bank, wallet or terminal, or the icon of its kind. */
export function AccountLogo({ pay_accs_image_url, payment_account_type_id }: PaymentAccount) {
  // Keeps the address that failed instead of a flag: when the component gets another account with
  // another picture, that one is still tried.
  const [failed, setFailed] = useState<string>();
  if (pay_accs_image_url && pay_accs_image_url !== failed) {
    return <SvgUri uri={pay_accs_image_url} width={SIZE} height={SIZE} onError={() => setFailed(pay_accs_image_url)} />;
  }
  // A type that has no entry in `icons` gets the same icon as a cheque.
  const Icon = icons[(payment_account_type_id ?? 0) as keyof typeof icons] ?? FileText;
  return (
    <View style={styles.tile}>
      <Icon size={24} color={themeColors.secondary} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
