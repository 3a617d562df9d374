import { StyleSheet, View } from 'react-native';

import { amountSize } from '@/core/amountSize';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';

import { AtomButton, type AtomButtonProps } from './AtomButton';
import { AtomText } from './AtomText';

type Props = {
  caption: string;
  /** The one amount that matters, as it is shown. */
  amount: string;
  button: AtomButtonProps;
};

/** The bar under a bill or a form: what it comes to, and the button that saves it. */
export function MoleculeActionBar({ caption, amount, button }: Props) {
  const { width } = useDrawArea();
  const buttonWidth = width < 360 ? 124 : 168;
  const fontSize = amountSize(amount, width - buttonWidth - 3 * 16);
  return (
    <View style={styles.bar}>
      <View style={styles.sum}>
        <AtomText text={caption} ellipsis theme="headline_5" />
        <AtomText text={amount} fontProperty={{ fontTheme: 'headline_2', customStyle: { fontSize, lineHeight: 26 } }} />
      </View>
      <View style={{ width: buttonWidth }}>
        <AtomButton state="primary" {...button} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  sum: { flex: 1 },
});
