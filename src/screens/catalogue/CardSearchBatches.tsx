/*
 * Draws one batch of a search result as a pressable card. The top line holds the batch number with
 * the searched text marked, and beside it either the stock tag or how well the number matches.
 * Below come the pack size and four columns of figures, the last of which depends on the kind of
 * business. Missing figures turn into a dash before they reach the layout.
 */
import { StyleSheet, View } from 'react-native';

import type { FoundBatch } from '@/api/stock';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { TagInStock } from '@/components/TagInStock';
import { themeColors } from '@/core/theme';
import { customMoment, INR, readDecimal, type Amount } from '@/core/values';
import { isRetailer } from '@/store/business';

type Props = {
  batch_details: FoundBatch;
  business: { business_type_id: number };
  /**
   * May be empty, in which case no match percentage is shown for a batch that is out of stock, as
   * there is nothing to compare with.
   */
  textToHighlight: string;
  onPress: () => void;
};

/**
 * Zero counts as not known: an amount that reads as zero or as nothing gives '-', not a formatted
 * zero.
 */
const rupees = (amount: Amount) => (readDecimal(amount) && INR(amount)) || '-';

/** One batch found by its number. */
export function CardSearchBatches({ batch_details: batch, business, textToHighlight, onPress }: Props) {
  // A retailer sees the GST rate, other businesses the price to retailer. A rate of 12 is shown as
  // '12%', and an empty or zero rate as '-'.
  const lastColumn = isRetailer(business)
    ? ['Gst Rate', readDecimal(batch.batch_gst_rate) ? `${batch.batch_gst_rate}%` : '-']
    : ['PTR Rate', rupees(batch.batch_price_to_retailer)];
  // The order matters, because each column takes its width from columnStyles at the same index.
  // The labels also serve as keys and must differ from each other. An expiry in March 2027 reads
  // '03/27'.
  const columns = [
    ['Expiry', customMoment(batch.batch_expiry_date)?.format('MM/YY') ?? '-'],
    ['MRP', rupees(batch.batch_mrp)],
    ['Purc Rate', rupees(batch.batch_purchase_rate)],
    lastColumn,
  ];
  return (
    <AtomPressable onPress={onPress} style={styles.card}>
      <View style={styles.topLine}>
        <View style={styles.number}>
          <AtomText text="Batch: " fontProperty={ROW_FONT} customStyles={styles.whole} />
          <AtomHighlightText
            text={batch.batch_no}
            matchText={textToHighlight}
            ellipsis
            fontProperty={ROW_FONT}
            customTextStyle={styles.shrinking}
          />
        </View>
        {batch.in_stock ? (
          <TagInStock is_in_stock is_stock_in_out />
        ) : (
          <AtomText text={textToHighlight && `${batch.similarity ?? 0}% Match`} theme="headline_5" />
        )}
        <RowArrow size={20} />
      </View>
      <AtomText text={batch.batch_primary_pack ? `${batch.batch_primary_pack} unit(s) per pack` : ''} theme="headline_5" />
      <View style={styles.columns}>
        {columns.map(([label, value], index) => (
          <View key={label} style={columnStyles[index]}>
            <AtomText text={label} theme="headline_5" />
            <AtomText text={value} theme="headline_7" />
          </View>
        ))}
      </View>
    </AtomPressable>
  );
}

/**
 * The number takes the free width of the top line and pushes tag and arrow to the right. Within it
 * the label 'Batch: ' keeps its size, so a long batch number is what gets cut off.
 */
const styles = StyleSheet.create({
  card: { ...listRow, gap: 4, backgroundColor: themeColors.light },
  topLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  number: { flex: 1, flexDirection: 'row' },
  whole: { flexShrink: 0 },
  shrinking: { flexShrink: 1 },
  columns: { flexDirection: 'row', marginTop: 4 },
});

// The date needs its room with large letters, too.
const columnStyles = [
  { minWidth: '15%', paddingRight: 8 },
  { flex: 29 },
  { flex: 29 },
  { flex: 27, alignItems: 'flex-end' },
] as const;
