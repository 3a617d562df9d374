import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';

import { DrawerOptions } from './DrawerOptions';

type Props = DrawerProps & {
  heading?: string;
  /** True to edit the batch, false to delete it. */
  onUpdate?: (isEdit: boolean) => void;
};

/** Asks what to do with a batch or a bill's line. */
export const DrawerEditDelete = ({ heading, onUpdate, ...drawer }: Props) => (
  <DrawerOptions
    modalTitle={heading ?? ovStrings.parties.check_distributor_bill}
    {...drawer}
    options={[
      { title: 'Edit Batch', icon: Pencil, onPress: () => onUpdate?.(true) },
      { title: 'Delete Batch', icon: Trash2, onPress: () => onUpdate?.(false) },
    ]}
  />
);
