/*
 * Draws a yellow strip with the number of expired batches and their packs, or nothing when the
 * count is zero or missing. With a count of 3 and no pack quantity it reads "3 expired batches"
 * and "0 Packs".
 */
import { StyleSheet, View } from 'react-native';

import type { StockItem } from '@/api/stock';
import { AtomText, type FontProperty } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';

/** Warns of what can no longer be sold. */
export const ExpiredStrip = ({ stock }: { stock: StockItem }) =>
  stock.expired_batches_count ? (
    <View style={styles.strip}>
      <AtomText text={`${stock.expired_batches_count} expired batches`} fontProperty={warning} />
      <AtomText text={`${stock.expired_qty_packs ?? 0} Packs`} fontProperty={warning} />
    </View>
  ) : null;

/**
 * Shared by both texts. It may stand below the component because it is read at render, after the
 * module has run.
 */
const warning: FontProperty = {
  fontTheme: 'headline_5',
  customStyle: { color: themeColors.darkBrown, fontFamily: themeFontFamily.semi_bold },
};

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 6,
    backgroundColor: themeColors.yellowLight,
  },
});
