import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPressable } from '@/components/AtomPressable';
import { themeColors } from '@/core/theme';

type Props = { name: string; matchText?: string; children?: ReactNode; onPress: () => void };

/** One entry to pick, with the searched text marked in its name. */
export const PickerRow = ({ name, matchText, children, onPress }: Props) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <AtomHighlightText text={name} matchText={matchText} customTextStyle={styles.name} />
    {children}
  </AtomPressable>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray8,
  },
  name: { flexShrink: 1 },
});
