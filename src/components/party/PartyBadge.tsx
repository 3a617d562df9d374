/*
 * Lines up an optional small icon, a text and a detail in one row; without an icon the text moves
 * to the start.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

type Props = { icon?: LucideIcon; text: string; detail?: string | null };

/** What kind of party a row is about, with one detail of that kind. */
export const PartyBadge = ({ icon: Icon, text, detail }: Props) => (
  <View style={styles.badge}>
    {Icon ? <Icon size={12} color={themeColors.gray4} /> : null}
    <AtomText text={text} theme="headline_5" ellipsis customStyles={styles.text} />
    <AtomText text={detail} theme="headline_5" ellipsis customStyles={styles.detail} />
  </View>
);

/**
 * Both texts may shrink, so a long one is cut with an ellipsis instead of pushing the other out of
 * the row.
 */
const styles = StyleSheet.create({
  badge: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { flexShrink: 1 },
  detail: { flexShrink: 1, marginLeft: 4 },
});
