import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useKeyboardTop } from '@/core/hooks/useKeyboardShown';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';
import { MoleculeActionBar } from './MoleculeActionBar';

type Props = ComponentProps<typeof MoleculeActionBar> & {
  /** Left out where the user may not see it. */
  margin?: { label: string; percent: number; text: string };
};

/** Below this height the field being typed in needs the room of the margin. */
const LOW = 420;
const font = { fontTheme: 'headline_4' } as const;

/** The action bar of a form that prices something, and above it what that earns. */
export function MoleculeMarginFooter({ margin, ...bar }: Props) {
  const { height } = useDrawArea();
  const room = useKeyboardTop() ?? height;
  const isLoss = margin !== undefined && margin.percent < 0;
  return (
    <>
      {margin && room >= LOW ? (
        <View style={[styles.band, isLoss ? styles.loss : styles.gain]}>
          <AtomText text={margin.label} fontProperty={font} />
          <AtomText
            text={margin.text}
            fontProperty={font}
            customStyles={[styles.figure, { color: isLoss ? themeColors.red : themeColors.greenDark }]}
          />
        </View>
      ) : null}
      <MoleculeActionBar {...bar} />
    </>
  );
}

const styles = StyleSheet.create({
  band: {
    minHeight: 36,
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
