import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';

type Field = ComponentProps<typeof AtomTextGroupInput>;

const Sign = ({ text }: { text: string }) => <AtomText text={text} customStyles={styles.sign} />;

/** "Buy 10, get 1 free", and what that is worth in percent. */
export const SchemeFields = ({ quantity, free, percent }: Record<'quantity' | 'free' | 'percent', Field>) => (
  <View style={styles.row}>
    <View style={fieldRows.half}>
      <AtomTextGroupInput componentTitle="Scheme" inpPlaceholder="Qty" {...quantity} />
    </View>
    <Sign text="+" />
    <View style={fieldRows.half}>
      <AtomTextGroupInput componentTitle="Free" inpPlaceholder="Free" {...free} />
    </View>
    <Sign text="=" />
    <View style={styles.percent}>
      <AtomTextGroupInput componentTitle="Scheme %" inpPlaceholder="%" {...percent} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  // In the middle of the boxes beside it, which stand below a label.
  sign: { marginTop: 22 + 16 },
  // Its label is the longest, and can have a mark beside it.
  percent: { flex: 1.25 },
});
