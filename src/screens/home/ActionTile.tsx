/*
 * Draws a pressable tile with an optional icon above a centred title of at most two lines.
 */
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';

type Props = { title: string; icon?: ReactElement; onPress: () => void };

/** Four stand in a line. */
export const ActionTile = ({ title, icon, onPress }: Props) => (
  <AtomPressable onPress={onPress} style={styles.tile}>
    {icon}
    <AtomText text={title} textAlign="center" numberOfLines={2} maxGrowth={1.2} fontProperty={{ fontTheme: 'headline_5' }} />
  </AtomPressable>
);

/**
 * The space between tiles is padding inside the 25%; a gap in the parent would come on top of 4 ×
 * 25% and overfill the line.
 */
const styles = StyleSheet.create({
  tile: { width: '25%', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
});
