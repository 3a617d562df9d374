/*
 * Draws a fixed card with a picture icon above a plus sign and the add-image text. It holds no
 * state and takes no props, so whatever wraps it decides what a press does.
 */
import { StyleSheet, View } from 'react-native';
import Image from 'lucide-react-native/icons/image';
import Plus from 'lucide-react-native/icons/plus';

import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/** Stands where a picture is missing. It takes no presses itself: wrap it in an `AtomPressable`. */
export const StockUploadImage = () => (
  <View style={styles.card}>
    <Image size={36} strokeWidth={1.5} color={themeColors.secondary} />
    <View style={styles.line}>
      <Plus size={20} color={themeColors.secondary} />
      <AtomText text={ovStrings.stock.add_image} theme="link" />
    </View>
  </View>
);

/**
 * `stretch` makes the card as wide as its parent allows, less the 16 margin on either side, while
 * the height stays at 186 whatever the text.
 */
const styles = StyleSheet.create({
  card: {
    alignSelf: 'stretch',
    height: 186,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    margin: 16,
    borderRadius: 12,
    backgroundColor: themeColors.light,
    boxShadow: `0 2px 8px ${themeColors.translucentPrimary}`,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
