/*
 * Draws two small parts of the customer form from their props alone, without state: an icon looked
 * up by the name of the drawer it stands for, and a grey band with a heading.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Building2 from 'lucide-react-native/icons/building-2';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Landmark from 'lucide-react-native/icons/landmark';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Percent from 'lucide-react-native/icons/percent';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import RouteIcon from 'lucide-react-native/icons/route';
import Soup from 'lucide-react-native/icons/soup';
import UserRound from 'lucide-react-native/icons/user-round';
import Wallet from 'lucide-react-native/icons/wallet';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

import type { DetailDrawer } from '../customerForm';

/**
 * Partial, since a DetailDrawer may do without an entry: DetailIcon then falls back to Building2.
 * A new drawer name therefore compiles without an icon of its own, while a key that is no
 * DetailDrawer does not.
 */
const icons: Partial<Record<DetailDrawer, LucideIcon>> = {
  gender: UserRound,
  gstin: ReceiptText,
  route: RouteIcon,
  discount: Percent,
  'order discount': Percent,
  address: MapPin,
  email: Mail,
  bank: Landmark,
  credit: CalendarDays,
  fssai: Soup,
  balance: Wallet,
};

export const DetailIcon = ({ of }: { of: DetailDrawer }) => {
  // JSX takes no lookup as a tag and reads a lowercase name as a built-in element, so the chosen
  // icon needs a capitalized variable.
  const Icon = icons[of] ?? Building2;
  return <Icon size={24} color={themeColors.dark} />;
};

/** Heads a part of a form. */
export const FormBand = ({ text }: { text: string }) => (
  <View style={styles.band}>
    <AtomText text={text} theme="headline_4" />
  </View>
);

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.gray2 },
});
