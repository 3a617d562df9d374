import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { themeColors } from '@/core/theme';

import { PartyTile } from './PartyTile';

type Props = {
  name?: string | null;
  /** Behind the name. */
  mark?: ReactNode;
  /** Other than those of the name's words. */
  initials?: string;
  /** In place of the initials. */
  icon?: LucideIcon;
  tileColor?: string;
  caption?: string;
  /** Below the caption. */
  children?: ReactNode;
  /** Of a row that differs from all others. */
  color?: string;
  hasArrow?: boolean;
  onPress?: () => void;
};

/** A customer, distributor or patient to pick. */
export const PartyRow = ({
  name,
  mark,
  initials,
  icon,
  tileColor,
  caption,
  children,
  color,
  hasArrow = true,
  onPress,
}: Props) => (
  <AtomPressable onPress={onPress} style={[styles.row, { backgroundColor: color ?? themeColors.light }]}>
    <PartyTile name={name} initials={initials} icon={icon} color={tileColor} />
    <View style={styles.texts}>
      <View style={styles.name}>
        <AtomText text={name} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        {mark}
      </View>
      <AtomText text={caption} numberOfLines={2} theme="headline_5" />
      {children}
    </View>
    {hasArrow && <RowArrow />}
  </AtomPressable>
);

const styles = StyleSheet.create({
  row: { ...listLine, minHeight: 72, paddingVertical: 8 },
  texts: { flex: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinking: { flexShrink: 1 },
});
