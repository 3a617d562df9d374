/*
 * Shows the batches of one stock row beneath it, with a link to the product's settings. It loads
 * them itself when mounted and again when the row object or changeCount differs, and keeps the
 * last good list while a new one is on its way. Taps and failures are passed to the owner through
 * callbacks; after a batch has changed, the owner must raise changeCount to have the list read
 * again.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Settings from 'lucide-react-native/icons/settings';

import { getStockBatches, type StockBatch, type StockItem } from '@/api/stock';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, type FontProperty } from '@/components/AtomText';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, formatStringFromCount, INR } from '@/core/values';

type Props = {
  /**
   * Compared by identity: a new object for the same product loads the batches again, so the owner
   * should keep the same one until its row is renewed.
   */
  stock: StockItem;
  /** Another number after each change of a batch: the list takes longer to renew its row. */
  changeCount: number;
  onEditBatch: (batch: StockBatch) => void;
  onOpenSettings: () => void;
  /**
   * Gets the message of a reply with a status other than 200; nothing is shown here for it.
   */
  onFailure: (message: string) => void;
};

/**
 * Gives the theme font its semi-bold family along with the colour, for the batch number and the
 * settings link.
 */
const semiBold = (color: string): FontProperty => ({
  fontTheme: 'headline_4',
  customStyle: { color, fontFamily: themeFontFamily.semi_bold },
});

/** The batches of one product of the stock list, read again whenever the list has renewed its row. */
export function StockBatches({ stock, changeCount, onEditBatch, onOpenSettings, onFailure }: Props) {
  // Undefined means not loaded yet and shows the skeleton; an empty array means loaded with
  // nothing in it and shows the text for no entries.
  const [batches, setBatches] = useState<StockBatch[]>();
  const { ask } = useNewestReply();

  // As an effect event it reads the newest stock and onFailure without being a dependency, so a
  // callback made anew at each render of the owner starts no request. It may be called from
  // effects only.
  const load = useEffectEvent(() => {
    const { stock_id, is_in_stock } = stock;
    const request = getStockBatches({ stock_id, is_in_stock, batch_order: 'FIFO', is_stock_transfer: false });
    void ask(request, ({ data, statusCode, message }) => {
      // A reply without batches counts as an empty list. After a failure the state isn't touched,
      // so batches already shown stay.
      if (statusCode === 200) setBatches(data.batches ?? []);
      else onFailure(message);
    });
  });
  // changeCount isn't read by load; it stands here to start it again when a batch has changed but
  // the row is still the old object.
  useEffect(() => load(), [stock, changeCount]);

  // The heading has three states: no text before the first reply, the text for no entries at zero,
  // and the count with its word otherwise. Each batch is one touch area that hands the whole batch
  // to onEditBatch.
  return (
    <View style={styles.fold}>
      <View style={styles.head}>
        <AtomText
          text={
            batches?.length === 0
              ? ovStrings.parties.no_entries
              : batches && `${batches.length} ${formatStringFromCount('batch', batches.length, 'es')}`
          }
          theme="headline_5"
        />
        <AtomPressable onPress={onOpenSettings} style={styles.link}>
          <Settings size={20} color={themeColors.secondary} />
          <AtomText text={ovStrings.more.settings} fontProperty={semiBold(themeColors.secondary)} />
        </AtomPressable>
      </View>
      {batches ? (
        batches.map((batch) => (
          <AtomPressable key={batch.batch_id} onPress={() => onEditBatch(batch)} style={styles.batch}>
            <View style={styles.texts}>
              <View style={styles.line}>
                <AtomText
                  text={batch.batch_no}
                  ellipsis
                  fontProperty={semiBold(themeColors.dark)}
                  customStyles={styles.shrinking}
                />
                <TransactionPacksUnits
                  stock_qty_packs={Number(batch.number_of_packs)}
                  stock_qty_units={Number(batch.loose_units)}
                  fontTheme="headline_7"
                  isAlignRight
                />
              </View>
              <View style={styles.line}>
                <AtomText
                  text={`Expiry Date: ${customMoment(batch.batch_expiry_date)?.format('MM/YY') ?? '-'}`}
                  fontProperty={{ fontTheme: 'headline_5', customStyle: batch.is_expired ? expired : undefined }}
                />
                <AtomText text={`${ovStrings.stock.mrp} ${INR(batch.batch_mrp) ?? '-'}`} theme="headline_5" />
              </View>
            </View>
            <RowArrow size={20} />
          </AtomPressable>
        ))
      ) : (
        <AtomSkeletonLoader type="list" length={1} fixedHeight={64} />
      )}
    </View>
  );
}

/**
 * Applied when the batch itself says is_expired; the expiry day isn't compared with today here.
 * Being a constant, it may stand below the component, which reads it only when rendering.
 */
const expired = { color: themeColors.redError, fontFamily: themeFontFamily.semi_bold };

/**
 * In a batch row the texts take the free width, which keeps the arrow at the end, and the
 * shrinking batch number is cut before the quantity beside it.
 */
const styles = StyleSheet.create({
  fold: { paddingHorizontal: 16, paddingBottom: 8, backgroundColor: themeColors.grayBackground },
  head: { minHeight: 44, flexDirection: 'row', alignItems: 'center' },
  link: { flexDirection: 'row', alignItems: 'center', gap: 8, marginLeft: 'auto' },
  batch: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
});
