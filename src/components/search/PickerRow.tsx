/*
 * Draws a row of two parts side by side: a pressable entry, which takes the width left over and
 * holds icon, name and children, and the action, which lies outside that pressable so that a tap
 * on it does not pick the entry. The row keeps no state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPressable } from '@/components/AtomPressable';
import { themeColors } from '@/core/theme';

type Props = {
  name: string;
  matchText?: string;
  icon?: LucideIcon;
  /** Follows the name. */
  children?: ReactNode;
  /** A control of its own at the row's end. */
  action?: ReactNode;
  onPress: () => void;
};

/** One entry to pick, with the searched text marked in its name. */
export const PickerRow = ({ name, matchText, icon: Icon, children, action, onPress }: Props) => (
  <View style={styles.row}>
    <AtomPressable onPress={onPress} style={styles.entry}>
      {Icon ? <Icon size={20} color={themeColors.gray4} style={styles.icon} /> : null}
      <AtomHighlightText text={name} matchText={matchText} customTextStyle={styles.name} />
      {children}
    </AtomPressable>
    {action}
  </View>
);

/**
 * The name may shrink, so that a long one leaves room for the icon and what follows it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  entry: {
    flex: 1,
    minHeight: 55,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  icon: { marginRight: 12 },
  name: { flexShrink: 1 },
});
