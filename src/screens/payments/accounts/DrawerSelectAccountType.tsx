/*
 * Offers the kinds of account that can be added, in a bottom drawer, and holds the step that opens
 * the matching form. A press hands the whole entry to `onSave` and does nothing more here. The
 * owner then closes the drawer and passes the same entry to `openAccountForm`, so the type id
 * travels together with the pictures and texts it was drawn from.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Building2 from 'lucide-react-native/icons/building-2';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Landmark from 'lucide-react-native/icons/landmark';
import QrCode from 'lucide-react-native/icons/qr-code';
import Smartphone from 'lucide-react-native/icons/smartphone';
import Wallet from 'lucide-react-native/icons/wallet';

import { AccountType } from '@/api/payments';
import { AtomPressable } from '@/components/AtomPressable';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { Mode } from '@/store/modes';

import { TransferTypeContainer, type TransferType } from './TransferTypeContainer';

/**
 * The id is the React key of a choice and decides in `openAccountForm` which form opens. Anything
 * but the bank id leads to the wallet form, so a third kind needs a branch of its own there.
 */
export type AccountTypeItem = TransferType & { payment_account_type_id: number };

/**
 * The prop is renamed to `Icon` since JSX takes a tag in lower case for a built-in element. The
 * function runs when React draws the picture, not when `accountTypes` is built, so it can read
 * `styles` from further down.
 */
const TypePicture = ({ icon: Icon }: { icon: LucideIcon }) => (
  <View style={styles.picture}>
    <Icon size={20} color={themeColors.secondary} />
  </View>
);

/**
 * The order here is the order on the screen, and the ids must differ because they serve as keys.
 * Heading and description are also joined into the label that a screen reader speaks.
 */
const accountTypes: AccountTypeItem[] = [
  {
    payment_account_type_id: AccountType.bank,
    primaryIcon: <TypePicture icon={Landmark} />,
    secondaryIcon: <TypePicture icon={Building2} />,
    tertiaryIcon: <TypePicture icon={CreditCard} />,
    heading: 'Bank Account',
    description: 'ICICI, AXIS, SBI, HDFC',
  },
  {
    payment_account_type_id: AccountType.wallet,
    primaryIcon: <TypePicture icon={Wallet} />,
    secondaryIcon: <TypePicture icon={Smartphone} />,
    tertiaryIcon: <TypePicture icon={QrCode} />,
    heading: 'Digital Wallet',
    description: 'Ex. Bharatpe, Paytm',
  },
];

/** Opens the form for a new account, which leads back to `fromScreen`. */
export const openAccountForm = ({ payment_account_type_id }: AccountTypeItem, fromScreen: RouteName) =>
  navigateToStackThenPage(
    RootStack.MoreStack,
    payment_account_type_id === AccountType.bank ? MoreScreens.ScrAddBankAccount : MoreScreens.ScrAddWalletAccount,
    true,
    { fromScreen, mode: Mode.add },
  );

/**
 * `onSave` is taken out before the other props go on to the drawer. Without it a press has no
 * effect.
 */
type Props = DrawerProps & { onSave?: (item: AccountTypeItem) => void };

/** What kind of account to add. Its owner closes it and opens the form. */
export const DrawerSelectAccountType = ({ onSave, ...drawer }: Props) => (
  <MoleculeBottomDrawer {...drawer} modalTitle="Select an Account Type" closeButtonText={ovStrings.dismiss}>
    <View style={styles.content}>
      {accountTypes.map((item) => (
        <AtomPressable
          key={item.payment_account_type_id}
          aria-label={`${item.heading}, ${item.description}`}
          onPress={() => onSave?.(item)}
        >
          <TransferTypeContainer item={item} />
        </AtomPressable>
      ))}
    </View>
  </MoleculeBottomDrawer>
);

/**
 * The box of 40 leaves 10 on each side of an icon of 20.
 */
const styles = StyleSheet.create({
  content: { padding: 16 },
  picture: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
