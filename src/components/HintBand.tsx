import { StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';

/** The line under a header that says what to do, or how much is chosen. */
export const HintBand = ({ text = 'Fill in the Details below to Add' }: { text?: string }) => (
  <View style={styles.band}>
    <AtomText text={text} fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }} />
  </View>
);

const styles = StyleSheet.create({
  band: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 7,
    backgroundColor: themeColors.grayBackground,
  },
});
