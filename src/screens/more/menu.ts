/*
 * Holds the rows of the More screen as plain data, in the order they are drawn, together with the
 * rule for which roles see them. ScrMore maps over the groups, asks isDrawn about each row and
 * passes a pressed row to its own openRow. Hiding and refusing are separate: role flags decide
 * whether a row is seen, while a permission key is looked at only when the row is pressed.
 */
import type { LucideIcon } from 'lucide-react-native';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import CircleUserRound from 'lucide-react-native/icons/circle-user-round';
import Gift from 'lucide-react-native/icons/gift';
import Hash from 'lucide-react-native/icons/hash';
import Headset from 'lucide-react-native/icons/headset';
import Info from 'lucide-react-native/icons/info';
import Landmark from 'lucide-react-native/icons/landmark';
import LogOut from 'lucide-react-native/icons/log-out';
import Megaphone from 'lucide-react-native/icons/megaphone';
import Monitor from 'lucide-react-native/icons/monitor';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';
import Printer from 'lucide-react-native/icons/printer';
import ReceiptIndianRupee from 'lucide-react-native/icons/receipt-indian-rupee';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import Star from 'lucide-react-native/icons/star';
import Store from 'lucide-react-native/icons/store';
import Ticket from 'lucide-react-native/icons/ticket';
import Wallet from 'lucide-react-native/icons/wallet';

import { enterExpense } from '@/core/expenses/openExpense';
import { ovStrings } from '@/core/strings';
import { HomeScreens, MoreScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { UserRole } from '@/store/business';
import type { UserRight } from '@/store/userPermissions';

/**
 * Only text and icon are required. A row that leaves out the flags is seen by all roles, and one
 * without a permission_key opens for whoever can see it.
 */
export type MenuRow = {
  /**
   * More than a label: ScrMore uses it as the React key, so it must be unique within its group,
   * and compares it to recognise the log out and rating rows. Those two must keep using the same
   * ovStrings entries as the comparison.
   */
  field: string;
  /**
   * The component itself and not an element, because ScrMore sets its size and colour when drawing
   * it.
   */
  icon: LucideIcon;
  /**
   * Left out for rating and log out, which ScrMore handles by their text. Another row without a
   * screen would do nothing when pressed unless openRow learns about it.
   */
  screen?: RouteName;
  /**
   * Passed on to the row for display and has no part in whether it opens.
   */
  is_new?: boolean;
  /** The row opens unless the user's permissions refuse this. */
  permission_key?: UserRight;
  /** What the row does for them. */
  otherwise?: () => void;
  /**
   * Takes the row from employees alone. isDrawn turns the role into a number first, so a role that
   * comes as text matches as well. An admin still sees the row for users and devices.
   */
  is_hidden_for_employee?: boolean;
  /**
   * Stricter than the flag above: whatever is not the owner's role loses the row. An admin
   * therefore does not see the referral row, nor does a role that Number() turns into NaN.
   */
  show_only_to_owners?: boolean;
  /**
   * Set on the desktop row only, and handed to MoreRowSection as it is.
   */
  theme?: 'secondary';
};

/**
 * Read once when the module loads, so the labels in the table stay as they were at that moment.
 */
const { more } = ovStrings;

/** The menu, by group. */
export const menu: { category: string; data: MenuRow[] }[] = [
  {
    category: more.business_and_gst,
    data: [
      { field: more.edit_business_profile, icon: Store, screen: MoreScreens.ScrBusinessProfile },
      {
        field: more.manage_user_and_devices,
        icon: MonitorSmartphone,
        screen: MoreScreens.ScrUserDevice,
        is_hidden_for_employee: true,
      },
      {
        field: more.business_report,
        icon: ChartColumn,
        screen: MoreScreens.ScrBusinessReport,
        is_new: true,
        permission_key: 'business_reports_view',
      },
      {
        field: more.business_expenses,
        icon: Wallet,
        screen: MoreScreens.ScrViewExpenses,
        is_new: true,
        permission_key: 'expense_view',
        // They may add one all the same.
        otherwise: enterExpense,
      },
      { field: more.promote_on_social_media, icon: Megaphone, screen: MoreScreens.ScrPromoteOnSocialMedia },
      {
        field: more.cash_and_bank,
        icon: Landmark,
        screen: MoreScreens.ScrCashAndBank,
        permission_key: 'cash_and_bank_view',
      },
      { field: more.billing_via_tapsight, icon: ScanBarcode, screen: HomeScreens.ScrScanBarcodeScanText, is_new: true },
      { field: more.use_orvanta_on_desktop, icon: Monitor, screen: MoreScreens.ScrOrvantaOnDesktop, theme: 'secondary' },
      { field: 'Refer & Earn Upto Rs. 500', icon: Gift, screen: MoreScreens.ScrReferral, show_only_to_owners: true },
    ],
  },
  {
    category: more.settings,
    data: [
      { field: more.invoice_settings, icon: ReceiptIndianRupee, screen: MoreScreens.ScrInvoiceInfo },
      { field: more.sales_settings, icon: SlidersHorizontal, screen: MoreScreens.ScrSaleSettings, is_new: true },
      { field: more.thermal_printer_settings, icon: Printer, screen: MoreScreens.ScrThermalPrinterSettings, is_new: true },
      { field: more.prefix_and_sequence, icon: Hash, screen: MoreScreens.ScrPrefixNumber },
      { field: more.account_settings, icon: CircleUserRound, screen: MoreScreens.ScrAccountSettings },
    ],
  },
  {
    category: more.support,
    data: [
      { field: more.help_and_support, icon: Headset, screen: MoreScreens.ScrHelpAndSupportList, is_new: true },
      { field: 'Raise a Support Ticket', icon: Ticket, screen: MoreScreens.ScrViewAllTickets, is_new: true },
    ],
  },
  {
    category: more.other,
    data: [
      { field: more.rate_us_on_playstore, icon: Star },
      { field: more.about_us, icon: Info, screen: MoreScreens.ScrAboutUs, is_new: true },
      { field: more.logout, icon: LogOut },
    ],
  },
];

/** Which rows a role sees at all. The role can come as text. */
export const isDrawn = ({ is_hidden_for_employee, show_only_to_owners }: MenuRow, role: number | string) =>
  !(is_hidden_for_employee && Number(role) === UserRole.employee) && !(show_only_to_owners && Number(role) !== UserRole.owner);
