/*
 * Lets the user pick one of the business's accounts in a bottom drawer, limited to the given
 * types. The choice goes to `onSelect`, and the remaining props go straight to the drawer.
 */
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { AccountList } from '@/screens/payments';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Identifier } from '@/store/types';

type Props = DrawerProps & {
  /**
   * Each id becomes an object of its own in the query: [1, 2] turns into two entries with
   * `payment_account_type_id` 1 and 2.
   */
  payment_account_type_ids: number[];
  /**
   * The transfer form passes the account of the opposite side, to keep one account from being
   * offered for both.
   */
  exclude_account_id?: Identifier;
  onSelect: (account: PaymentAccount) => void;
};

/** The own account that gets or gives the money. Its owner closes it. */
export const DrawerSelectBank = ({ payment_account_type_ids, exclude_account_id, onSelect, ...drawer }: Props) => (
  <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle="Select an Account" closeButtonText={ovStrings.dismiss}>
    <AccountList
      query={{
        payment_account_types: payment_account_type_ids.map((payment_account_type_id) => ({ payment_account_type_id })),
        exclude_payment_account_id: exclude_account_id,
      }}
      onSelect={onSelect}
    />
  </MoleculeBottomDrawer>
);
