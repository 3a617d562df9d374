/*
 * Shows one stock batch: its stock tag, its head, a row of rates and, for those allowed to see it,
 * a margin band. The rates depend on three things read here: the margin permission, whether the
 * business is a retailer, and the sale settings passed in. The same content is drawn inside a
 * pressable or a plain view, depending on `onPress`, and the edit control is laid over it as a
 * sibling.
 */
import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';

import type { SaleSettings } from '@/api/business';
import type { StockBatch } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { BatchHead } from '@/components/BatchHead';
import { CaptionColumns } from '@/components/CaptionColumns';
import { TagInStock } from '@/components/TagInStock';
import { themeColors } from '@/core/theme';
import { INR, isPermissionAllowed, rateOrDash } from '@/core/values';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { GainBand } from './GainBand';

type Props = {
  data: StockBatch;
  /** "Edit Batch" */
  onItemClicked?: (batch: StockBatch) => void;
  /** For a card that can be picked as a whole. */
  onPress?: () => void;
  /**
   * Without it, or with `show_sale_rate` off, a retailer gets no Sale Rate column.
   */
  sale_settings?: SaleSettings;
};

/** One batch with all that it costs and earns. */
export function CardStockBatches({ data, onItemClicked, onPress, sale_settings }: Props) {
  const business = useAppSelector((state) => state.business.business);
  // One answer governs the purchase rate, the net rate and the margin band, so they appear or
  // vanish together. The check runs inside the selector, which ignores its state argument.
  const seesMargin = useAppSelector(() => isPermissionAllowed('stock_margin_view'));
  const isRetail = isRetailer(business);
  const { margin } = data;

  // The column list is put together by spreading either the extra columns or an empty array, which
  // keeps their order fixed. A retailer with the margin right and `show_sale_rate` on sees Mrp,
  // Purc, Net and Sale Rate; a business that is no retailer and lacks the margin right sees Mrp
  // Rate and PTR.
  const content = (
    <>
      <View style={styles.tag}>
        <TagInStock {...data} />
      </View>
      <BatchHead {...data} pack={data.batch_primary_pack} />
      <View style={styles.rates}>
        <CaptionColumns
          columns={[
            { caption: 'Mrp Rate', value: INR(data.batch_mrp ?? '') },
            ...(seesMargin
              ? [
                  { caption: 'Purc Rate', value: rateOrDash(data.batch_purchase_rate) },
                  { caption: 'Net Rate', value: INR(data.batch_net_rate ?? '') },
                ]
              : []),
            ...(isRetail && sale_settings?.show_sale_rate
              ? [{ caption: 'Sale Rate', value: INR(data.batch_sale_rate ?? '') }]
              : []),
            ...(isRetail ? [] : [{ caption: 'PTR', value: INR(data.batch_price_to_retailer ?? '') }]),
          ]}
        />
      </View>
      {seesMargin && <GainBand caption="Margin" gain={margin} text={margin ? `${margin}% ` : ''} />}
    </>
  );

  return (
    <View style={styles.card}>
      {onPress ? (
        <AtomPressable onPress={onPress} style={styles.content}>
          {content}
        </AtomPressable>
      ) : (
        <View style={styles.content}>{content}</View>
      )}
      {/* Beside the content, not in it: inside another control a screen reader would not find it. */}
      {onItemClicked && (
        <AtomPressable aria-label={`Edit Batch ${data.batch_no ?? ''}`} onPress={() => onItemClicked(data)} style={styles.edit}>
          <Pencil size={16} color={themeColors.secondary} />
          <AtomText text="Edit Batch" theme="link" fontProperty={ROW_FONT} />
        </AtomPressable>
      )}
    </View>
  );
}

/**
 * `edit` is absolute, so it takes no room in the layout and lies over the top right corner of the
 * content, level with the tag. It must stay after the content in the tree to be drawn above it and
 * to receive its own presses.
 */
const styles = StyleSheet.create({
  card: { borderBottomWidth: 8, borderBottomColor: themeColors.gray2, backgroundColor: themeColors.light },
  content: { alignItems: 'stretch', gap: 2, paddingHorizontal: 16, paddingVertical: 12 },
  tag: { flexDirection: 'row', marginBottom: 4 },
  rates: { marginTop: 8, paddingTop: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
  edit: { position: 'absolute', top: 0, right: 16, height: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
});
