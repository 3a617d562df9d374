/*
 * Draws a pencil as a button; as it has no text, `label` is what a screen reader says.
 */
import { StyleSheet } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';

import { AtomPressable } from '@/components/AtomPressable';
import { themeColors } from '@/core/theme';

/** Beside a line's name: opens what can be done with the line. */
export const LinePencil = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <AtomPressable aria-label={label} onPress={onPress} style={styles.pencil}>
    <Pencil size={20} color={themeColors.secondary} />
  </AtomPressable>
);

/**
 * The vertical margins let 44 points take up only 24 of the row. The icon has 12 free on each
 * side, which `marginRight` cancels.
 */
const styles = StyleSheet.create({
  pencil: { width: 44, height: 44, marginVertical: -10, marginRight: -12, alignItems: 'center', justifyContent: 'center' },
});
