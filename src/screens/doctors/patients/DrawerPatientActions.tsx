import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';
import UserRoundPlus from 'lucide-react-native/icons/user-round-plus';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';

type Props = DrawerProps & { heading: string; onEdit: () => void; onConvert: () => void; onDelete: () => void };

/** What can be done with one patient. */
export const DrawerPatientActions = ({ heading, onEdit, onConvert, onDelete, ...drawer }: Props) => (
  <DrawerOptions
    {...drawer}
    modalTitle={heading}
    theme="primary"
    options={[
      {
        title: 'Edit Patient',
        details: 'Select this Option to Edit Patient',
        icon: Pencil,
        onPress: onEdit,
      },
      {
        title: 'Convert & Add as Customer',
        details: 'Select this Option to Convert Patient to Customer',
        icon: UserRoundPlus,
        onPress: onConvert,
      },
      {
        title: 'Delete Patient',
        details: 'Select this option to Delete Patient',
        icon: Trash2,
        onPress: onDelete,
      },
    ]}
  />
);
