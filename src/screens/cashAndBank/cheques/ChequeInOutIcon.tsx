/*
 * Draws a square tile with an arrow: green and pointing in for a received cheque, red and pointing
 * out for an issued one. A missing is_credit is drawn as issued.
 */
import { StyleSheet, View } from 'react-native';
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';

import { themeColors } from '@/core/theme';

/** A cheque that was received, or one that was issued. */
export const ChequeInOutIcon = ({ is_credit }: { is_credit?: boolean }) => (
  <View style={[styles.tile, is_credit ? styles.received : styles.issued]}>
    {is_credit ? (
      <ArrowDownLeft size={28} color={themeColors.greenDarkAccent} />
    ) : (
      <ArrowUpRight size={28} color={themeColors.red} />
    )}
  </View>
);

/**
 * A 28 wide arrow in the 56 wide tile leaves 14 on each side.
 */
const styles = StyleSheet.create({
  tile: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  received: { backgroundColor: themeColors.greenLightBackground },
  issued: { backgroundColor: themeColors.pinkLightBg },
});
