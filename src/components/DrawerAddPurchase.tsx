/*
 * Offers the ways to enter a purchase as rows in a bottom drawer. The rows are drawn from one
 * fixed table, and a tap passes the whole entry to the owner; nothing is started or closed here.
 * The drawer title states the number of ways in words of its own, so it has to be changed along
 * with the table.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Camera from 'lucide-react-native/icons/camera';
import FileSpreadsheet from 'lucide-react-native/icons/file-spreadsheet';
import FileText from 'lucide-react-native/icons/file-text';
import Pencil from 'lucide-react-native/icons/pencil';
import Zap from 'lucide-react-native/icons/zap';

import { PurchaseWay } from '@/core/purchases/openPurchase';
import { themeColors } from '@/core/theme';

import { RowArrow } from './art/RowArrow';
import { BillRowSection } from './BillRowSection';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

/**
 * `field` identifies the way and is also the title the user reads and the React key, so its values
 * must be readable and different from each other.
 */
type Way = { field: PurchaseWay; additionalInfo: string; icon: LucideIcon; isQuick?: boolean };

/**
 * The rows appear in this order. An entry without `isQuick` gets no mark, as manual entry shows.
 */
const ways: Way[] = [
  { field: PurchaseWay.csv, additionalInfo: 'Ask for a CSV File from Supplier', icon: FileSpreadsheet, isQuick: true },
  { field: PurchaseWay.pdf, additionalInfo: 'Upload a Single or Multi-Pager PDF', icon: FileText, isQuick: true },
  { field: PurchaseWay.picture, additionalInfo: 'Take a Bill Picture from Camera', icon: Camera, isQuick: true },
  { field: PurchaseWay.manual, additionalInfo: 'Search to Add from 3 Lac+ Items', icon: Pencil },
];

/**
 * Only these two drawer props are let through. They are spread after the title, so a wider type
 * would let the owner replace it.
 */
type Props = Pick<DrawerProps, 'isModalVisible' | 'onCloseModal'> & { onSave: (way: Way) => void };

/** Asks how a purchase is to be entered. The owner starts it, with `startPurchase`, and closes the drawer. */
export const DrawerAddPurchase = ({ onSave, ...drawer }: Props) => (
  <MoleculeBottomDrawer modalTitle="Add Purchase (via 4 ways)" {...drawer}>
    {ways.map((way) => (
      <BillRowSection
        key={way.field}
        title={way.field}
        details={way.additionalInfo}
        leftIcon={<way.icon size={24} color={themeColors.dark} />}
        tag={way.isQuick && <QuickMark />}
        rightIcon={<RowArrow />}
        onPress={() => onSave(way)}
      />
    ))}
  </MoleculeBottomDrawer>
);

/** For the ways on which nobody types the bill. */
const QuickMark = () => (
  <View style={styles.mark}>
    <Zap size={14} color={themeColors.secondary} fill={themeColors.blueBg} />
  </View>
);

/**
 * The radius is half of the width and height, 12 of 24, which makes the mark a circle.
 */
const styles = StyleSheet.create({
  mark: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    marginTop: 6,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
