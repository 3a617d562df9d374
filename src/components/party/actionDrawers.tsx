/*
 * Two bottom drawers that each offer two options and hand the choice to an optional callback:
 * whether a party's bills are merged or lose their party, and which kind of file to download. The
 * handlers here do nothing but call back, so the caller closes the drawer and starts the work.
 */
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import FileSpreadsheet from 'lucide-react-native/icons/file-spreadsheet';
import FileText from 'lucide-react-native/icons/file-text';
import Merge from 'lucide-react-native/icons/merge';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';

type MergeDeleteProps = DrawerProps & {
  heading: string;
  /** "Purchase" for distributors. */
  type?: string;
  /**
   * True for merge and delete, false for delete only.
   */
  onUpdate?: (isMerged: boolean) => void;
};

/** Whether a party's bills go to another one, or lose their party. */
export function DrawerMergeDeleteCustomer({ heading, type, onUpdate, ...drawer }: MergeDeleteProps) {
  // Only the exact text "Purchase" gives the distributor's words. Anything else, undefined
  // included, gives "Customer" and "Sale".
  const [party, bill] = type === 'Purchase' ? ['Distributor', 'Purchase'] : ['Customer', 'Sale'];
  const options = [
    {
      title: 'Merge & Delete',
      details: `Bills will be merged into other ${party}`,
      icon: Merge,
      color: themeColors.secondary,
      tag: <BadgeCheck size={20} color={themeColors.green} style={{ marginTop: 8 }} />,
      onPress: () => onUpdate?.(true),
    },
    {
      title: 'Delete Only',
      details: `Remove ${party} from all  ${bill} Bills`,
      icon: Trash2,
      color: themeColors.secondary,
      onPress: () => onUpdate?.(false),
    },
  ];
  // The spread stands first, so the title, theme and options set here win over the same names
  // among the drawer's props.
  return <DrawerOptions {...drawer} modalTitle={heading} theme="primary" options={options} />;
}

type FormatProps = DrawerProps & { heading: string; onDownloadStatement?: (format: 'PDF' | 'EXCEL') => void };

export const DrawerDownloadFormatActions = ({ heading, onDownloadStatement, ...drawer }: FormatProps) => (
  <DrawerOptions
    {...drawer}
    modalTitle={heading}
    theme="primary"
    options={[
      {
        title: 'Download PDF',
        details: 'Select this Option to Download PDF',
        icon: FileText,
        // The callback gets the name of the format and no file: `useStatementDownload` compares it
        // with "PDF" to decide what to ask for.
        onPress: () => onDownloadStatement?.('PDF'),
      },
      {
        title: 'Download Excel',
        details: 'Select this Option to Download Excel',
        icon: FileSpreadsheet,
        onPress: () => onDownloadStatement?.('EXCEL'),
      },
    ]}
  />
);
