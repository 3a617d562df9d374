import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { MoreScreens, PurchaseScreens, SalesScreens } from '@/navigation/routes';
import type { PaymentAccount } from '@/store/cashAndBank';

import { AccountList } from './AccountList';

export type PaidBill = 'sale' | 'purchase' | 'expense';

const billScreens: Record<PaidBill, string> = {
  sale: SalesScreens.ScrAddSales,
  purchase: PurchaseScreens.ScrAddPurchase,
  expense: MoreScreens.ScrAddExpense,
};

type Props = DrawerProps & { type: PaidBill; onSelect: (account: PaymentAccount) => void };

/**
 * The account that takes or gives the money of a bill. Its owner draws it only while it is open, and closes it; it asks
 * for that, too, when the user leaves to add an account.
 */
export const DrawerSelectPaymentMode = ({ type, onSelect, ...drawer }: Props) => (
  <MoleculeBottomDrawer
    {...drawer}
    hasOwnScroll
    modalTitle={type === 'expense' ? ovStrings.more.cashAndBank.select_payment_mode : 'Step 2 of 3: Payment Mode'}
  >
    <AccountList
      query={{ is_initial_payment: true, is_customer: type === 'sale' }}
      onSelect={onSelect}
      accountFormReturnsTo={billScreens[type]}
      onLeave={drawer.onCloseModal}
    />
  </MoleculeBottomDrawer>
);
