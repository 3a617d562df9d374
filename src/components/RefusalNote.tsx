/*
 * Draws a band with a lock and the given text.
 */
import { StyleSheet, View } from 'react-native';
import Lock from 'lucide-react-native/icons/lock';

import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';

/** Why the user may only read a form. */
export const RefusalNote = ({ text }: { text: string }) => (
  <View style={styles.note}>
    <Lock size={16} color={themeColors.gray4} />
    <AtomText text={text} fontProperty={{ fontTheme: 'headline_4' }} customStyles={styles.text} />
  </View>
);

/**
 * A minimum height instead of a fixed one lets the band grow with a long text, which `flexShrink`
 * makes wrap beside the lock instead of running past the edge.
 */
const styles = StyleSheet.create({
  note: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: themeColors.grayBackground,
  },
  text: { flexShrink: 1 },
});
