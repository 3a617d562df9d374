import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ProductTile } from '@/components/ProductTile';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { themeColors } from '@/core/theme';
import { INR, readDecimal, toTitleCase } from '@/core/values';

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
  return (
    <AtomPressable onPress={onPress} style={[styles.row, !last && styles.line]}>
      <ProductTile product={item} />
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <AtomHighlightText
            text={toTitleCase(item.medicine_name)}
            matchText={textToHighlight}
            ellipsis
            fontProperty={ROW_FONT}
            customTextStyle={styles.name}
          />
          <TagMedicineVerified isVerified={item.medicine_is_verified} showText={false} color={themeColors.green} />
          <View style={styles.arrow}>
            <RowArrow size={20} />
          </View>
        </View>
        <AtomText text={toTitleCase(item.medicine_company_name)} ellipsis theme="headline_5" />
        <View style={styles.stockLine}>
          <TagInStock is_in_stock={item.is_in_stock} is_stock_in_out={item.is_stock_in_out} />
          <AtomText text={(readDecimal(item.mrp) && INR(item.mrp)) || '-'} fontProperty={ROW_FONT} />
        </View>
      </View>
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.light },
  line: { borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  texts: { flex: 1 },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  arrow: { marginLeft: 'auto' },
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
