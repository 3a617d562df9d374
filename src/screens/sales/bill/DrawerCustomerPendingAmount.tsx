import Banknote from 'lucide-react-native/icons/banknote';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { INR } from '@/core/values';

type Props = DrawerProps & {
  due: number;
  /** "Record Payment" was chosen. */
  onSave: () => void;
};

/** What the bill's customer owes, and the way to take his money. */
export const DrawerCustomerPendingAmount = ({ due, onSave, ...drawer }: Props) => (
  <DrawerOptions
    {...drawer}
    modalTitle={`You’ll Receive: ${INR(due)}`}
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
