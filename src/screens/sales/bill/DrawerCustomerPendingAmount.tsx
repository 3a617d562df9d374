import Banknote from 'lucide-react-native/icons/banknote';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { INR, type Amount } from '@/core/values';

type Props = DrawerProps & {
  customer?: { customer_total_net?: Amount };
  /** "Record Payment" was chosen. */
  onSave: () => void;
};

/** What the bill's customer owes, and the way to take his money. */
export const DrawerCustomerPendingAmount = ({ customer, onSave, ...drawer }: Props) => (
  <DrawerOptions
    {...drawer}
    modalTitle={`You’ll Receive: ${INR(customer?.customer_total_net ?? 0)}`}
    options={[
      {
        title: ovStrings.bills.record_payment,
        details: 'Payment received from Customer',
        icon: Banknote,
        onPress: onSave,
      },
    ]}
  />
);
