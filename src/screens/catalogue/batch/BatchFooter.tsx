/*
 * Draws the foot of the form: a band with the margin, green or red by its sign, above a bar with
 * the amount and the button. The figures arrive worked out, and nothing is kept here. When little
 * height is left the band goes and the bar stays.
 */
import { StyleSheet, View } from 'react-native';

import type { AtomButtonProps } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useKeyboardTop } from '@/core/hooks/useKeyboardShown';
import { themeColors, themeFontFamily } from '@/core/theme';

type Props = { margin: number; amount: string; button: AtomButtonProps };

/** Below this height the field being typed in needs the room of the margin. */
const LOW = 420;

/** What the batch earns and comes to, always in view. */
export function BatchFooter({ margin, amount, button }: Props) {
  const { height } = useDrawArea();
  // The whole height counts when the hook gives no keyboard top. With a top at 380 the band is
  // left out, at exactly 420 it still shows.
  const room = useKeyboardTop() ?? height;
  const font = { fontTheme: 'headline_4' } as const;
  // A margin of 0 has the colours of a gain, but its text is '-', since 0 is falsy below. A margin
  // of -3 is shown as "-3%" in red.
  const isLoss = margin < 0;
  return (
    <>
      {room >= LOW && (
        <View style={[styles.band, isLoss ? styles.loss : styles.gain]}>
          <AtomText text="Your Margin" fontProperty={font} />
          <AtomText
            text={margin ? `${margin}%` : '-'}
            fontProperty={font}
            customStyles={[styles.figure, { color: isLoss ? themeColors.red : themeColors.greenDark }]}
          />
        </View>
      )}
      <MoleculeActionBar caption="Amount" amount={amount} button={button} />
    </>
  );
}

/**
 * Gain and loss differ in colours alone, so the band keeps its size when the margin changes sign.
 */
const styles = StyleSheet.create({
  band: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    borderTopWidth: 1,
  },
  gain: { borderTopColor: themeColors.greenLightBorderSecondary, backgroundColor: themeColors.greenLightBackground },
  loss: { borderTopColor: themeColors.redBorderPrimary, backgroundColor: themeColors.pinkLightBg },
  figure: { fontFamily: themeFontFamily.semi_bold },
});
