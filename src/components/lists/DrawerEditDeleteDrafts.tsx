import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { RowArrow } from '@/components/art/RowArrow';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';

type Props = DrawerProps & {
  heading: string;
  type: 'Sale' | 'Purchase';
  /** True to go on with the draft, false to delete it. */
  onUpdate: (isEdit: boolean) => void;
};

const icon = { size: 24, color: themeColors.dark };

/** What can be done with a bill that was never saved. */
export const DrawerEditDeleteDrafts = ({ heading, type, onUpdate, ...drawer }: Props) => (
  <MoleculeBottomDrawer modalTitle={heading} {...drawer}>
    <BillRowSection
      theme="primary"
      title={`Edit ${type} Draft`}
      details={`When ${type} Bill is Yet to be Saved`}
      leftIcon={<Pencil {...icon} />}
      rightIcon={<RowArrow />}
      onPress={() => onUpdate(true)}
    />
    <BillRowSection
      theme="primary"
      title={`Delete ${type} Draft`}
      details={`When ${type} Bill is Already Saved`}
      leftIcon={<Trash2 {...icon} />}
      rightIcon={<RowArrow />}
      onPress={() => onUpdate(false)}
    />
  </MoleculeBottomDrawer>
);
