/*
 * Supplies the pictures and wording for the three ways money can move between the business's own
 * accounts. `add_transaction_page_info` turns a direction into one complete set of titles and
 * icons, which the transfer form reads as it is. The icons are shared elements made once when the
 * module loads.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Banknote from 'lucide-react-native/icons/banknote';
import Landmark from 'lucide-react-native/icons/landmark';

import { themeColors } from '@/core/theme';

/** How money moves between the business's own accounts. */
const add_txn_direction = {
  cashToBank: 'cashToBank',
  bankToCash: 'bankToCash',
  accountToAccount: 'accountToAccount',
} as const;
/**
 * Derived from the keys above, so a new direction added there widens this type, and each `Record`
 * keyed by it must then get an entry too.
 */
export type Direction = keyof typeof add_txn_direction;

/**
 * The keys are also the values that `of` accepts, so a new picture needs no other type change.
 */
const pictures = { cash: Banknote, bank: Landmark };

export const PlacePicture = ({ of, size = 48 }: { of: keyof typeof pictures; size?: number }) => {
  // The capital letter matters: JSX takes a lowercase tag for a built-in element. The icon fills
  // half the box, so 48 gives 24 and 64 gives 32.
  const Icon = pictures[of];
  return (
    <View style={[styles.picture, { width: size, height: size }]}>
      <Icon size={size / 2} color={themeColors.secondary} />
    </View>
  );
};

const cash = <PlacePicture of="cash" size={64} />;
const bank = <PlacePicture of="bank" size={64} />;

type PageInfo = {
  /** Where the money leaves, and where it arrives. */
  primaryIcon: ReactNode;
  primaryIconTitle: string;
  secondaryIcon: ReactNode;
  secondaryIconTitle: string;
  header: string;
  /** What the user calls such an entry. */
  deed: string;
  dateTitle: string;
  /**
   * Labels the receiving account for a cash deposit, and the giving account in the other two
   * directions.
   */
  dropdownTitle: string;
  amountTitle: string;
};

/** What the form of a movement says, by its direction. */
export function add_transaction_page_info(direction?: string): PageInfo {
  if (direction === add_txn_direction.cashToBank) {
    return {
      primaryIcon: cash,
      primaryIconTitle: 'CASH',
      secondaryIcon: bank,
      secondaryIconTitle: 'BANK',
      header: 'Cash Deposited To Bank',
      deed: 'Deposit',
      dateTitle: 'Deposit Date and Time',
      dropdownTitle: 'Deposited To This Account',
      amountTitle: 'Amount Deposited',
    };
  }
  if (direction === add_txn_direction.bankToCash) {
    return {
      primaryIcon: bank,
      primaryIconTitle: 'BANK',
      secondaryIcon: cash,
      secondaryIconTitle: 'CASH',
      header: 'Cash Withdrawn from Bank',
      deed: 'Withdrawal',
      dateTitle: 'Withdrawal Date and Time',
      dropdownTitle: 'Withdrawn From This Account',
      amountTitle: 'Amount Withdrawn',
    };
  }
  // The fallback as well as the transfer case: an undefined or unknown direction gets these texts,
  // so callers always receive a full set.
  return {
    primaryIcon: bank,
    primaryIconTitle: 'ACCOUNT',
    secondaryIcon: bank,
    secondaryIconTitle: 'ACCOUNT',
    header: 'Account to Account Transfer',
    deed: 'Transfer',
    dateTitle: 'Transfer Date and Time',
    dropdownTitle: 'Transferred FROM Account',
    amountTitle: 'Amount Transferred',
  };
}

const styles = StyleSheet.create({
  picture: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
