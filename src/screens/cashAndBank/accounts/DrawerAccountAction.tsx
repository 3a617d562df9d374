/*
 * Offers the actions for one account as a list of options and passes the chosen one to onSave. The
 * fixed list is filtered by what the caller disables and by the type of the account, then each
 * remaining option gets its colour and press handler.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Diff from 'lucide-react-native/icons/diff';
import Pencil from 'lucide-react-native/icons/pencil';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { AccountType } from '@/api/payments';
import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import type { PaymentAccount } from '@/store/cashAndBank';

/**
 * The ids are a contract with useAccountActions, which compares them as plain numbers; changing
 * one here means changing it there too.
 */
const STATEMENT = 1;
const EDIT = 4;
const DELETE = 5;

const options = [
  { option_id: STATEMENT, icon: ReceiptText, title: 'View Account Statement' },
  { option_id: 2, icon: ArrowLeftRight, title: 'Add New Transaction' },
  { option_id: 3, icon: Diff, title: 'Add or Reduce Balance' },
  { option_id: EDIT, icon: Pencil, title: 'Edit Account Detail' },
  { option_id: DELETE, icon: Trash2, title: 'Delete this Account' },
];
type AccountAction = (typeof options)[number];

type Props = DrawerProps & {
  selectedAccount: PaymentAccount;
  /**
   * Ids listed here are left out of the drawer altogether, not shown greyed.
   */
  disabledOptions?: number[];
  onSave: (option: AccountAction) => void;
};

/** What to do with an account. Its owner closes it. */
export function DrawerAccountAction({ selectedAccount, disabledOptions = [], onSave, ...drawer }: Props) {
  const isCash = selectedAccount.payment_account_type_id === AccountType.cash;
  // A cash account can be neither edited nor deleted. With disabledOptions [1] it refuses 1, 4 and
  // 5, which leaves the transaction and the balance options. A new array is made, so the caller's
  // own is not altered.
  const refused = isCash ? [...disabledOptions, EDIT, DELETE] : disabledOptions;
  return (
    <DrawerOptions
      {...drawer}
      modalTitle="Select an Account Action"
      closeButtonText={ovStrings.dismiss}
      options={options
        .filter(({ option_id }) => !refused.includes(option_id))
        .map((option) => ({ ...option, color: themeColors.secondary, onPress: () => onSave(option) }))}
    />
  );
}
