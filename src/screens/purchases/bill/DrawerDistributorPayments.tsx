import Banknote from 'lucide-react-native/icons/banknote';
import FileText from 'lucide-react-native/icons/file-text';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';

type DistributorPaymentsOption = { field: string; additionalInfo: string };

type Props = DrawerProps & {
  /** What the distributor gets, as it is shown. */
  heading?: string;
  /** The row that was pressed. The owner closes the drawer. */
  onSave: (option: DistributorPaymentsOption) => void;
};

/** What can be done about the money that a distributor still gets. */
export function DrawerDistributorPayments({ heading = '', onSave, ...drawer }: Props) {
  const { bills } = ovStrings;
  const options = [
    { field: bills.record_payment, additionalInfo: bills.payment_recieved, icon: Banknote },
    { field: bills.view_statement, additionalInfo: bills.payment_ledger, icon: FileText },
  ];
  return (
    <DrawerOptions
      {...drawer}
      modalTitle={`You'll Pay: ${heading}`}
      options={options.map(({ icon, ...option }) => ({
        title: option.field,
        details: option.additionalInfo,
        icon,
        onPress: () => onSave(option),
      }))}
    />
  );
}
