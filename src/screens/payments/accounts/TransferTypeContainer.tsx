/*
 * Draws one choice as a card, with its pictures in a row above the heading, the description and an
 * arrow. It keeps no state and handles no press.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

export type TransferType = {
  /**
   * A picture that is left out draws nothing and takes up no gap, as `gap` stands only between
   * children that exist.
   */
  primaryIcon?: ReactNode;
  secondaryIcon?: ReactNode;
  tertiaryIcon?: ReactNode;
  heading: string;
  description: string;
};

/** A choice with its pictures. Its owner makes it a button. */
export const TransferTypeContainer = ({ item }: { item: TransferType }) => (
  <View style={styles.card}>
    <View style={styles.pictures}>
      {item.primaryIcon}
      {item.secondaryIcon}
      {item.tertiaryIcon}
    </View>
    <View style={styles.row}>
      <View style={styles.texts}>
        <AtomText text={item.heading} theme="headline_3" />
        <AtomText text={item.description} theme="headline_5" />
      </View>
      <RowArrow />
    </View>
  </View>
);

/**
 * `texts` takes the width that is left, which pushes the arrow to the edge. The bottom margin
 * parts stacked cards, and so also follows the last one.
 */
const styles = StyleSheet.create({
  card: {
    gap: 12,
    marginBottom: 16,
    padding: 16,
    borderWidth: 1,
    borderColor: themeColors.gray2,
    borderRadius: 12,
    backgroundColor: themeColors.light,
    boxShadow: `0 2px 8px ${themeColors.translucentPrimary}`,
  },
  pictures: { flexDirection: 'row', gap: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 2 },
});
