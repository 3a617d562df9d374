/*
 * Lets the user choose the direction of a transfer for a selected account. The rows are fixed, and
 * those that the account's type rules out are filtered away before drawing. A press hands the
 * whole row to onSave, whose receiver needs its id to open the right form.
 */
import { StyleSheet, View } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';

import { AccountType } from '@/api/payments';
import { AtomPressable } from '@/components/AtomPressable';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';
import { TransferTypeContainer, type TransferType } from '@/screens/payments';
import type { PaymentAccount } from '@/store/cashAndBank';

import { PlacePicture, type Direction } from '../directions';

/**
 * Narrows the id to Direction, so that the rows and the lists in impossible can only name known
 * directions.
 */
type TransferTypeRow = TransferType & { id: Direction };

/**
 * One element serves all rows. The fixed height centres the small arrow in a box of 48, whatever
 * the height of the arrow itself.
 */
const arrow = (
  <View style={{ height: 48, justifyContent: 'center' }}>
    <ArrowRight size={16} color={themeColors.primary} />
  </View>
);
const cash = <PlacePicture of="cash" />;
const bank = <PlacePicture of="bank" />;

/**
 * The order here is the order on the screen. After filtering, a bank account keeps all three rows,
 * a cash account the first two, and a wallet only accountToAccount. A type without an entry in
 * impossible loses nothing.
 */
const types: TransferTypeRow[] = [
  {
    id: 'cashToBank',
    primaryIcon: cash,
    secondaryIcon: arrow,
    tertiaryIcon: bank,
    heading: 'Cash Deposited',
    description: 'Cash To Bank Transfer',
  },
  {
    id: 'bankToCash',
    primaryIcon: bank,
    secondaryIcon: arrow,
    tertiaryIcon: cash,
    heading: 'Cash Withdrawn',
    description: 'Bank To Cash Transfer',
  },
  {
    id: 'accountToAccount',
    primaryIcon: bank,
    secondaryIcon: arrow,
    tertiaryIcon: bank,
    heading: 'Self Acc Transfer',
    description: 'Acc to Acc Transfer',
  },
];

/** What an account cannot take part in. */
const impossible: Record<number, Direction[]> = {
  [AccountType.cash]: ['accountToAccount'],
  [AccountType.wallet]: ['cashToBank', 'bankToCash'],
};

/**
 * The account is used only for filtering; it is not passed on with the row, so the caller must
 * remember which account was meant.
 */
type Props = DrawerProps & { selectedAccount: PaymentAccount; onSave: (row: TransferTypeRow) => void };

/** Which kind of transfer to record. Its owner closes it. */
export const DrawerSelectTransactionMode = ({ selectedAccount, onSave, ...drawer }: Props) => (
  <MoleculeBottomDrawer {...drawer} modalTitle="Select a Transfer Type">
    <View style={styles.content}>
      {types
        .filter(({ id }) => !impossible[selectedAccount.payment_account_type_id ?? 0]?.includes(id))
        .map((item) => (
          <AtomPressable key={item.id} aria-label={`${item.heading}, ${item.description}`} onPress={() => onSave(item)}>
            <TransferTypeContainer item={item} />
          </AtomPressable>
        ))}
    </View>
  </MoleculeBottomDrawer>
);

const styles = StyleSheet.create({ content: { padding: 16, paddingBottom: 0 } });
