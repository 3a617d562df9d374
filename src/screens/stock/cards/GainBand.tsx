/*
 * Draws a coloured band with a caption on the left and a ready-made text on the right. The number
 * in `gain` only picks the colours.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText, ROW_FONT } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

type Props = {
  caption: string;
  /** Its sign gives the colour. One that is not known is no gain. */
  gain?: number | null;
  /**
   * Shown as given, so the caller formats it and keeps it in step with `gain`.
   */
  text: string;
};

/** What a batch or a line earns. */
export function GainBand({ caption, gain, text }: Props) {
  // Zero counts as a gain, while `null`, `undefined` and `NaN` take the loss colours.
  const isGain = typeof gain === 'number' && gain >= 0;
  return (
    <View style={[styles.band, isGain ? styles.gain : styles.loss]}>
      <AtomText text={caption} theme="headline_5" />
      <AtomText
        text={text}
        fontProperty={ROW_FONT}
        customStyles={{ color: isGain ? themeColors.greenDark : themeColors.redError }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 8,
    paddingHorizontal: 8,
    borderRadius: 6,
  },
  gain: { backgroundColor: themeColors.greenLightBackground },
  loss: { backgroundColor: themeColors.yellowBg },
});
