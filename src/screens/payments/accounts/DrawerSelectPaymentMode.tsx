import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { MoreScreens, PurchaseScreens, SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import type { PaymentDetails } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';

import { AccountList } from './AccountList';

type PaidBill = 'sale' | 'purchase' | 'expense';

const billScreens: Record<PaidBill, RouteName> = {
  sale: SalesScreens.ScrAddSales,
  purchase: PurchaseScreens.ScrAddPurchase,
  expense: MoreScreens.ScrAddExpense,
};

type Props = DrawerProps & {
  type: PaidBill;
  onSelect: (account: PaymentAccount) => void;
  /** How a saved bill was paid. */
  payment?: PaymentDetails;
  /** The user goes to add an account, so nothing may stay open over that form. Without it `onCloseModal` is called. */
  onLeave?: () => void;
};

/**
 * The account that takes or gives the money of a bill. Its owner draws it only while it is open, and closes it.
 */
export const DrawerSelectPaymentMode = ({ type, onSelect, payment, onLeave, ...drawer }: Props) => (
  <MoleculeBottomDrawer
    {...drawer}
    hasOwnScroll
    modalTitle={type === 'expense' ? ovStrings.more.cashAndBank.select_payment_mode : 'Step 2 of 3: Payment Mode'}
  >
    <AccountList
      query={{ is_initial_payment: true, is_customer: type === 'sale' }}
      onSelect={onSelect}
      formerAccount={payment}
      accountFormReturnsTo={billScreens[type]}
      onLeave={onLeave ?? drawer.onCloseModal}
    />
  </MoleculeBottomDrawer>
);
