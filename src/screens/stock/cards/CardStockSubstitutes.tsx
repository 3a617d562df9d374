/*
 * Lays out one substitute product by filling the slots of `DetailCard`: the product head, a line
 * of tags, the quantity with the pack size, the expiry, and the rates. The whole card is one
 * pressable that hands the row back to the caller, so the "View Now" link of `DetailCard` is not
 * used.
 */
import { StyleSheet, View } from 'react-native';

import type { StockSubstitute } from '@/api/stockDetails';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { ProductHead } from '@/components/ProductHead';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineRX } from '@/components/TagMedicineRX';
import { TagRack } from '@/components/TagRack';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { themeColors } from '@/core/theme';
import { customMoment, INR, toNumber } from '@/core/values';

import { DetailCard } from './DetailCard';

/**
 * Without `onItemClicked` the pressable gets `undefined` as its handler rather than a function
 * that does nothing.
 */
type Props = { data: StockSubstitute; onItemClicked?: (row: StockSubstitute) => void };

/** What can be sold in place of a product. */
export function CardStockSubstitutes({ data, onItemClicked }: Props) {
  // `costlier` is a signed percentage whose sign is shown by colour alone: -12 reads "12 %" in red
  // and 12 reads "12 %" in green. Zero or a missing value drops the column. A missing expiry date
  // likewise leaves its place empty instead of showing a label without a date.
  const { costlier, stock_location, batch_expiry_date } = data;
  return (
    <AtomPressable onPress={onItemClicked && (() => onItemClicked(data))} style={styles.row}>
      <DetailCard
        head={
          <View style={styles.head}>
            <ProductHead product={data} isCard action={<RowArrow color={themeColors.secondary} size={20} />} />
          </View>
        }
        action={
          <View style={styles.tags}>
            <View style={styles.left}>
              <TagInStock is_in_stock={data.is_in_stock} is_stock_in_out={data.is_stock_in_out} />
              <TagMedicineRX tag={data.prescription_type} />
            </View>
            <TagRack location={stock_location} />
          </View>
        }
        left={[
          <TransactionPacksUnits
            key="quantity"
            stock_qty_packs={data.number_of_packs == null ? null : toNumber(data.number_of_packs)}
            stock_qty_units={toNumber(data.loose_units ?? 0)}
            fontTheme="headline_4"
            isSemiBold
          />,
          `${data.batch_primary_pack || '-'} unit(s) per pack`,
        ]}
        right={[
          batch_expiry_date ? `Expiry: ${customMoment(batch_expiry_date)?.format('MMM-YY')}` : undefined,
          data.expiring_in ?? '',
        ]}
        columns={[
          { caption: 'Mrp Rate', value: INR(data.mrp ?? null) },
          { caption: 'Sale Rate', value: INR(data.batch_sale_rate ?? null) },
          { caption: 'Unit Rate', value: INR(data.batch_sale_rate_per_unit ?? null) },
          ...(costlier
            ? [
                {
                  caption: 'Costlier',
                  value: `${Math.abs(costlier)} %`,
                  color: costlier < 0 ? themeColors.red : themeColors.green,
                },
              ]
            : []),
        ]}
      />
    </AtomPressable>
  );
}

/**
 * The negative margins of `head` cancel the 16 and 12 padding of the card in `DetailCard`, so the
 * product head reaches the card's edges; change them together. `tags` needs `flex: 1` to fill the
 * action line, otherwise the rack tag would not be pushed to the far side.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'stretch' },
  head: { marginHorizontal: -16, marginTop: -12 },
  tags: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  left: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
