/*
 * Draws the foot of a saved bill: an optional strip of figures over two buttons. With no figures,
 * a thin line on top sets the buttons off instead. Each button's own props are spread after its
 * default `state`, so a caller that passes `state` overrides outline or primary.
 */
import { StyleSheet, View } from 'react-native';

import { AtomButton, type AtomButtonProps } from '@/components/AtomButton';
import { FigureStrip, type Figure } from '@/components/FigureStrip';
import { themeColors } from '@/core/theme';

type Props = { figures?: Figure[]; left: AtomButtonProps; right: AtomButtonProps };

/** What a saved bill came to, what is left of it, and what can be done with it. */
export const BillViewBar = ({ figures, left, right }: Props) => (
  <View style={!figures && styles.line}>
    {figures && <FigureStrip figures={figures} ground={themeColors.yellowLight} />}
    <View style={styles.buttons}>
      <View style={styles.half}>
        <AtomButton state="outline" {...left} />
      </View>
      <View style={styles.half}>
        <AtomButton state="primary" {...right} />
      </View>
    </View>
  </View>
);

/**
 * Both halves have `flex: 1`, so the buttons stay equally wide however long their titles are.
 */
const styles = StyleSheet.create({
  line: { borderTopWidth: 1, borderTopColor: themeColors.gray2 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 8, backgroundColor: themeColors.light },
  half: { flex: 1 },
});
