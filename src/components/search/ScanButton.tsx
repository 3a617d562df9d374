import { StyleSheet } from 'react-native';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';

import { AtomPressable } from '@/components/AtomPressable';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/** Floats over the lower middle of a search's content, and stands before that. */
export const ScanButton = ({ onPress }: { onPress: () => void }) => (
  <AtomPressable aria-label={ovStrings.dashboard.scan_barcode} onDark onPress={onPress} style={styles.button}>
    <ScanBarcode size={24} color={themeColors.light} />
  </AtomPressable>
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    zIndex: 1,
    bottom: 16,
    alignSelf: 'center',
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    backgroundColor: themeColors.primary,
    boxShadow: `0 4px 16px ${themeColors.primaryAccent}`,
  },
});
