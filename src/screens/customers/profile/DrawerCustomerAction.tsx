/*
 * Lists what can be done with a customer. Nothing is carried out here: a tap calls a callback of
 * the owner, and merging and deleting share one callback that a boolean tells apart. The store is
 * read for a single question, whether the business is a retailer, because only then is the
 * conversion to a patient offered.
 */
import Download from 'lucide-react-native/icons/download';
import Merge from 'lucide-react-native/icons/merge';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';
import UsersRound from 'lucide-react-native/icons/users-round';

import { DrawerOptions, type DrawerOption } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

type Props = DrawerProps & {
  heading: string;
  onDownloadStatement: () => void;
  onEdit: () => void;
  onConvert: () => void;
  /** True to merge, false to delete. */
  onUpdate: (isMerged: boolean) => void;
};

export function DrawerCustomerAction(props: Props) {
  // What this component uses itself is taken out first, so that `drawer` keeps just the
  // DrawerProps. They are spread before modalTitle, which lets the heading win over a title among
  // them.
  const { heading, onDownloadStatement, onEdit, onConvert, onUpdate, ...drawer } = props;
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  // Built apart from the list because it is conditional. For a retailer it is spread in between
  // editing and merging; otherwise an empty array is spread there, which leaves no gap.
  const convert: DrawerOption = {
    title: 'Convert Customer to Patient',
    details: 'Add as a Patient to other Customer',
    icon: UsersRound,
    onPress: onConvert,
  };
  return (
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
        { title: 'Edit Customer', details: 'View, Edit or Update Any Details', icon: Pencil, onPress: onEdit },
        ...(isOfRetailer ? [convert] : []),
        {
          title: 'Merge & Delete',
          details: 'Merge duplicate Customer records',
          icon: Merge,
          onPress: () => onUpdate(true),
        },
        {
          title: 'Delete Only',
          details: 'Remove from your Customers list',
          icon: Trash2,
          onPress: () => onUpdate(false),
        },
      ]}
    />
  );
}
