/*
 * Builds the list of actions for a customer or a distributor and reports the chosen one through a
 * callback. Wording and colour come from `texts` by `party`, while order, icons and callbacks are
 * the same for both. Nothing is merged, deleted or closed here.
 */
import Download from 'lucide-react-native/icons/download';
import Merge from 'lucide-react-native/icons/merge';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';
import UsersRound from 'lucide-react-native/icons/users-round';

import { DrawerOptions, type DrawerOption } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';

/**
 * Both entries need the same keys, because the component reads them without asking which party it
 * has. The customer's `color` is therefore written out as undefined, which passes no colour of its
 * own to the last two options.
 */
const texts = {
  customer: {
    edit: 'Edit Customer',
    merge: 'Merge duplicate Customer records',
    remove: 'Remove from your Customers list',
    color: undefined,
  },
  distributor: {
    edit: 'Edit Distributor',
    merge: 'Merge duplicate distributor records',
    remove: 'Remove from your Distributors List',
    color: themeColors.secondary,
  },
};

type Props = DrawerProps & {
  /**
   * Follows the keys of `texts`, so a further kind of party needs an entry there and is then
   * accepted here.
   */
  party: keyof typeof texts;
  heading: string;
  onDownloadStatement: () => void;
  onEdit: () => void;
  /** Only a pharmacy's customer can become a patient of another one. */
  onConvert?: () => void;
  /** True to merge, false to delete. */
  onUpdate: (isMerged: boolean) => void;
};

/** What can be done with the customer or distributor of a profile. */
export function DrawerPartyAction(props: Props) {
  const { party, heading, onDownloadStatement, onEdit, onConvert, onUpdate, ...drawer } = props;
  const { edit, merge, remove, color } = texts[party];
  // Built at each draw, but it enters the list only when `onConvert` is given. A distributor's
  // owner leaves that out and gets four options instead of five.
  const convert: DrawerOption = {
    title: 'Convert Customer to Patient',
    details: 'Add as a Patient to other Customer',
    icon: UsersRound,
    // The optional call satisfies the type; in the list the callback is there.
    onPress: () => onConvert?.(),
  };
  // Merging and deleting share `onUpdate` and differ only in its argument, so swapping the two
  // values would delete where a merge was wanted.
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
        { title: edit, details: 'View, Edit or Update Any Details', icon: Pencil, onPress: onEdit },
        ...(onConvert ? [convert] : []),
        { title: 'Merge & Delete', details: merge, icon: Merge, color, onPress: () => onUpdate(true) },
        { title: 'Delete Only', details: remove, icon: Trash2, color, onPress: () => onUpdate(false) },
      ]}
    />
  );
}
