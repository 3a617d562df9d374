/*
 * Draws an icon and a text as one pressable in the secondary colour. `HEADER_GROWTH` is passed as
 * the limit to the text's growth, since a header has little room for enlarged type.
 */
import { StyleSheet } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { HEADER_GROWTH } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';

/** What else can be done with a bill, at the right end of its header. */
export const HeaderLink = ({ icon: Icon, text, onPress }: { icon: LucideIcon; text: string; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.link}>
    <Icon size={18} color={themeColors.secondary} />
    <AtomText text={text} maxGrowth={HEADER_GROWTH} fontProperty={ROW_FONT} customStyles={styles.text} />
  </AtomPressable>
);

/**
 * The height of 44 gives the finger more room than the icon of 18 would.
 */
const styles = StyleSheet.create({
  link: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { color: themeColors.secondary },
});
