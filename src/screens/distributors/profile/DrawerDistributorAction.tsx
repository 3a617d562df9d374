/*
 * Lists the four actions on a distributor in a bottom drawer and passes each press on to the
 * caller. It keeps no state and sends no request itself.
 */
import Download from 'lucide-react-native/icons/download';
import Merge from 'lucide-react-native/icons/merge';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';

/**
 * Merging and deleting share one callback, so a caller has to read its argument to know which of
 * the two was chosen.
 */
type Props = DrawerProps & {
  heading: string;
  onDownloadStatement: () => void;
  onEdit: () => void;
  /** True to merge, false to delete. */
  onUpdate: (isMerged: boolean) => void;
};

/**
 * Props beyond the four named here go on to `DrawerOptions`. They are spread first, so the title,
 * theme and options set below win over them.
 */
export const DrawerDistributorAction = ({ heading, onDownloadStatement, onEdit, onUpdate, ...drawer }: Props) => (
  <DrawerOptions
    {...drawer}
    modalTitle={heading}
    theme="primary"
    options={[
      {
        title: 'Download Statement',
        details: 'Export Statement in PDF or CSV File',
        icon: Download,
        onPress: onDownloadStatement,
      },
      { title: 'Edit Distributor', details: 'View, Edit or Update Any Details', icon: Pencil, onPress: onEdit },
      {
        title: 'Merge & Delete',
        details: 'Merge duplicate distributor records',
        icon: Merge,
        color: themeColors.secondary,
        onPress: () => onUpdate(true),
      },
      {
        title: 'Delete Only',
        details: 'Remove from your Distributors List',
        icon: Trash2,
        color: themeColors.secondary,
        onPress: () => onUpdate(false),
      },
    ]}
  />
);
