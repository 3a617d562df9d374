/*
 * Draws a pressable row with a name, a smaller detail line and an arrow; the press goes straight
 * to the owner.
 */
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';

/** An entry to pick that has a second line. */
export const PickRow = ({ name, detail, onPress }: { name: string; detail?: string; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <View style={styles.texts}>
      <AtomText text={name} fontProperty={ROW_FONT} />
      <AtomText text={detail} theme="headline_5" />
    </View>
    <RowArrow />
  </AtomPressable>
);

/**
 * listRow is spread first, so the values after it win wherever both set the same property.
 */
const styles = StyleSheet.create({
  row: { ...listRow, minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 8 },
  texts: { flex: 1, gap: 2 },
});
