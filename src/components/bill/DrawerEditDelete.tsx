import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { RowArrow } from '@/components/art/RowArrow';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

type Props = DrawerProps & {
  heading?: string;
  /** True to edit the batch, false to delete it. */
  onUpdate?: (isEdit: boolean) => void;
};

/** Asks what to do with a batch or a bill's line. */
export const DrawerEditDelete = ({ heading, onUpdate, ...drawer }: Props) => (
  <MoleculeBottomDrawer modalTitle={heading ?? ovStrings.parties.check_distributor_bill} {...drawer}>
    <BillRowSection
      title="Edit Batch"
      leftIcon={<Pencil size={24} color={themeColors.dark} />}
      rightIcon={<RowArrow />}
      onPress={() => onUpdate?.(true)}
    />
    <BillRowSection
      title="Delete Batch"
      leftIcon={<Trash2 size={24} color={themeColors.dark} />}
      rightIcon={<RowArrow />}
      onPress={() => onUpdate?.(false)}
    />
  </MoleculeBottomDrawer>
);
