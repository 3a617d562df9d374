import FileSpreadsheet from 'lucide-react-native/icons/file-spreadsheet';
import FileText from 'lucide-react-native/icons/file-text';
import Mail from 'lucide-react-native/icons/mail';
import Printer from 'lucide-react-native/icons/printer';

import type { MenuOption } from './MoleculeButtonMenu';

/** Two of them share an id: the type tells them apart. */
export const exportOptions: MenuOption[] = [
  { icon: FileText, title: 'Download Pdf', id: 0 },
  { icon: FileSpreadsheet, title: 'Download CSV', id: 1, type: 'csv' },
  { icon: FileSpreadsheet, title: 'Download Excel', id: 1 },
  { icon: Mail, title: 'Send Mail', id: 2 },
  { icon: Printer, title: 'Print', id: 3 },
];
