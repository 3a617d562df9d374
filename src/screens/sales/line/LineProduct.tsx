/*
 * Draws the head of a line's product with its tags, its saleable stock, its rack and its earliest
 * expiry. The stock is counted in single units first, less what has expired, and then split into
 * packs and units again. It holds no state; the link to the details appears only if the owner
 * passes a handler.
 */
import { StyleSheet, View } from 'react-native';

import type { Product } from '@/api/stock';
import { AtomText } from '@/components/AtomText';
import { ProductHead } from '@/components/ProductHead';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineRX } from '@/components/TagMedicineRX';
import { TagRack } from '@/components/TagRack';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { customMoment, formatStringFromCount, readAmount } from '@/core/values';

type Props = {
  product: Product;
  /** Leads on to the product's sheet. */
  onOpenDetail?: () => void;
};

/** What is being sold, and how much of it there is altogether. Nobody can sell what has expired. */
export function LineProduct({ product, onOpenDetail }: Props) {
  // A batch count of 0 or none gives an empty text, so the rack keeps its row.
  const { number_of_packs, loose_units, non_expired_batch_count: count, stock_location } = product;
  // A missing pack size or one of 0 counts as 1, which keeps the division below from failing. The
  // text "unit(s) per pack" still shows the product's own value.
  const pack = readAmount(product.medicine_primary_pack) || 1;
  // expired_qty is in single units, so packs are multiplied out before it is taken off. With 15 to
  // a pack, 4 packs and 5 units less 20 expired leave 45, shown as 3 packs.
  const units = readAmount(number_of_packs) * pack + readAmount(loose_units) - readAmount(product.expired_qty);
  // An unknown number of packs is passed on as null, not as 0. Math.trunc and % both cut towards
  // zero, so packs and units fit together below zero as well: -12 with a pack of 10 gives -1 and
  // -2.
  return (
    <ProductHead
      product={{ ...product, medicine_company_name: product.medicine_company_name || '-' }}
      action={
        onOpenDetail && <AtomText text="Detail" theme="link" fontProperty={{ fontTheme: 'headline_4' }} onPress={onOpenDetail} />
      }
    >
      <View style={styles.line}>
        <View style={styles.tags}>
          <TagInStock
            is_in_stock={product.is_in_stock}
            is_stock_in_out={product.is_stock_in_out}
            is_expired={product.is_expired}
          />
          <TagMedicineRX tag={product.prescription_type} />
        </View>
        <TransactionPacksUnits
          stock_qty_packs={number_of_packs == null ? null : Math.trunc(units / pack)}
          stock_qty_units={units % pack}
          fontTheme="headline_4"
          isSemiBold
          isAlignRight
        />
      </View>
      <View style={styles.line}>
        <View style={styles.tags}>
          <TagRack location={stock_location} />
          <AtomText text={count ? `${count} ${formatStringFromCount('batch', count, 'es')}` : ''} theme="headline_5" />
        </View>
        <AtomText text={`${product.medicine_primary_pack ?? '-'} unit(s) per pack`} theme="headline_5" />
      </View>
      <AtomText
        text={product.is_in_stock ? `Earliest Expiry: ${customMoment(product.batch_expiry_date)?.format('MM/YY') ?? '-'}` : ''}
        theme="headline_5"
      />
    </ProductHead>
  );
}

const styles = StyleSheet.create({
  // On a narrow phone the right half goes below the left one, rather than to break in two.
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
    marginTop: 2,
  },
  tags: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', columnGap: 12 },
});
