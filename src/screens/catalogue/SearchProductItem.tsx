/*
 * Draws one product as a pressable row: a tile, the name beside it, and below the name a stock tag
 * with the MRP. The row keeps no state of its own. A press goes straight to the caller's onPress,
 * and the text to highlight is passed on to the name.
 */
import { StyleSheet, View } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ProductName } from '@/components/ProductName';
import { ProductTile } from '@/components/ProductTile';
import { TagInStock } from '@/components/TagInStock';
import { themeColors } from '@/core/theme';
import { INR, readDecimal } from '@/core/values';

import type { Product } from './types';

type Props = {
  item: Product;
  onPress: () => void;
  /** The last row of its list has no line below. */
  last?: boolean;
  textToHighlight?: string;
};

/** One found product. */
export function SearchProductItem({ item, onPress, last, textToHighlight }: Props) {
  // An MRP that reads as zero stops at the && and falls through to '-', so a product without a
  // price has a dash and not an amount of nothing. A row for which last is not given counts as
  // having another below it and gets its line.
  return (
    <AtomPressable onPress={onPress} style={[styles.row, !last && styles.line]}>
      <ProductTile product={item} />
      <View style={styles.texts}>
        <ProductName product={item} matchText={textToHighlight} hasArrow />
        <View style={styles.stockLine}>
          <TagInStock is_in_stock={item.is_in_stock} is_stock_in_out={item.is_stock_in_out} />
          <AtomText text={(readDecimal(item.mrp) && INR(item.mrp)) || '-'} fontProperty={ROW_FONT} />
        </View>
      </View>
    </AtomPressable>
  );
}

/**
 * The texts take the width that the tile leaves over, which lets stockLine put the tag and the
 * price at opposite ends.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.light },
  line: { borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  texts: { flex: 1 },
  stockLine: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 6,
    paddingTop: 6,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
});
