/*
 * Draws one pressable row for a product sold before: tile, name, stock tag and date of the last
 * sale on top, four figures in columns below. Values that are missing or unusable become undefined
 * while the figures are gathered, and turn into a dash only when they are drawn. The labels, the
 * values and the column widths are matched by position.
 */
import { StyleSheet, View } from 'react-native';

import type { SoldProduct } from '@/api/medicines';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { ProductName } from '@/components/ProductName';
import { ProductTile } from '@/components/ProductTile';
import { TagInStock } from '@/components/TagInStock';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import {
  checkValidField,
  customMoment,
  getNameInitials,
  INR,
  readDecimal,
  roundOffDecimals,
  shownPercent,
  type Amount,
} from '@/core/values';

type Props = {
  item: SoldProduct;
  onPress: () => void;
  /** The last row can be scrolled out from under the floating button. */
  last?: boolean;
};

/**
 * Gives undefined instead of a formatted amount when the value does not pass as numeric, so that
 * the row shows a dash and not a broken price.
 */
const rupees = (value: Amount) => (checkValidField(value, 'numeric') ? INR(value) : undefined);

/** A product with its last sale to the customer who is being billed. */
export function FrequentlySearchProductItem({ item, onPress, last }: Props) {
  const { medicine_name, prescription_type, sale_transaction_quantity: quantity } = item;
  // The order here decides which width of COLUMNS a figure gets, and the labels serve as keys, so
  // they must differ from each other. A quantity that reads as 0 shows a dash; 12 / 14 of a pack
  // is 0.857… and shows as "0.86 Packs".
  const figures = [
    [ovStrings.bills.mrp, rupees(item.mrp)],
    [ovStrings.bills.sale_rate, rupees(item.sale_transaction_rate)],
    [ovStrings.bills.discount, shownPercent(item.sale_transaction_item_discount)],
    [ovStrings.bills.qty_sold, readDecimal(quantity) ? `${roundOffDecimals(quantity)} Packs` : undefined],
  ] as const;
  return (
    <AtomPressable onPress={onPress} style={[styles.row, last ? styles.last : styles.line]}>
      <View style={styles.top}>
        <ProductTile product={{ medicine_name: getNameInitials(medicine_name), prescription_type }} />
        <View style={styles.texts}>
          <ProductName product={item} hasArrow />
          <View style={styles.stockLine}>
            <TagInStock is_in_stock={item.is_in_stock} is_stock_in_out={item.is_stock_in_out} />
            <AtomText text={`Last Txn: ${customMoment(item.sale_invoice_date)?.format('DD/MM/YY') ?? '-'}`} theme="headline_5" />
          </View>
        </View>
      </View>
      <View style={styles.figures}>
        {figures.map(([label, value], index) => {
          // Only the last column is aligned right, so that it ends at the row's edge.
          const textAlign = index === figures.length - 1 ? 'right' : 'left';
          return (
            <View key={label} style={{ width: `${COLUMNS[index]}%` }}>
              <AtomText text={label} textAlign={textAlign} theme="headline_5" />
              <AtomText text={value ?? '-'} textAlign={textAlign} theme="headline_7" />
            </View>
          );
        })}
      </View>
    </AtomPressable>
  );
}

/**
 * Percentages of the row's width, one for each figure in the same order. They add up to 100 (25 +
 * 25 + 23 + 27); a fifth figure would need a width here and less for the others.
 */
const COLUMNS = [25, 25, 23, 27];

const styles = StyleSheet.create({
  row: { paddingHorizontal: 16, paddingVertical: 12, gap: 8 },
  line: { borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  last: { marginBottom: 88 },
  top: { flexDirection: 'row', gap: 12 },
  texts: { flex: 1 },
  stockLine: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 4 },
  figures: { flexDirection: 'row', paddingTop: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
