/*
 * Shows the word "or" in grey between two thin rules, to separate two alternatives.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/** "Or" between two short lines. */
export const OrLine = () => (
  <View style={styles.row}>
    <View style={styles.line} />
    <AtomText text={ovStrings.or} fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }} />
    <View style={styles.line} />
  </View>
);

/**
 * `alignSelf` keeps the row at its own width even inside a stretching parent, so the rules stay 32
 * wide.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: 12 },
  line: { width: 32, height: 1, backgroundColor: themeColors.gray5 },
});
