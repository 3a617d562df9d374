import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText, ROW_FONT } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

type Props = {
  label: string;
  value?: string;
  /** A second, grey line under the value. */
  note?: string;
  /** Beside the value: a verified mark for instance. */
  mark?: ReactNode;
  /** Opens what changes it: the value is then a link. */
  onPress?: () => void;
  /** The thick rule above it that parts it from the block before. */
  hasRule?: boolean;
};

/** One fact of a bill: its name on the left, what holds on the right. */
export const BillFact = ({ label, value, note, mark, onPress, hasRule }: Props) => (
  <View style={[styles.row, hasRule && styles.ruled]}>
    <AtomText text={label} fontProperty={{ fontTheme: 'headline_4' }} customStyles={styles.label} />
    <View style={styles.value}>
      <View style={styles.line}>
        <AtomText
          text={value}
          textAlign="right"
          fontProperty={ROW_FONT}
          customStyles={[styles.shrinking, onPress && styles.link]}
          onPress={onPress}
        />
        {mark}
      </View>
      <AtomText text={note} textAlign="right" theme="headline_5" />
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 16, paddingHorizontal: 16, paddingVertical: 12 },
  ruled: { borderTopWidth: 8, borderTopColor: themeColors.gray2 },
  label: { flexShrink: 1 },
  value: { maxWidth: '50%', alignItems: 'flex-end' },
  line: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 4 },
  // Without a least width one long word would run over the label.
  shrinking: { flexShrink: 1, minWidth: 0 },
  link: { color: themeColors.secondary },
});
