/*
 * Lays out one stock row: picture, name, quantity, then expiry, rack and price, with the strip for
 * expired stock at the end. It keeps no state, so the row follows from `stock` alone. Missing
 * values become a dash, which keeps the columns in place from row to row.
 */
import { StyleSheet, View } from 'react-native';
import Clock from 'lucide-react-native/icons/clock';

import type { StockItem } from '@/api/stock';
import { AtomText, FACT_FONT } from '@/components/AtomText';
import { ProductName } from '@/components/ProductName';
import { ProductTile } from '@/components/ProductTile';
import { TagInStock } from '@/components/TagInStock';
import { TagRack } from '@/components/TagRack';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { themeColors } from '@/core/theme';
import { RUPEE_SYMBOL } from '@/core/values';

import { ExpiredStrip } from './cards/ExpiredStrip';

/** A product of the stock list with what is held of it. */
export function CardViewStock({ stock }: { stock: StockItem }) {
  // These are used more than once or tested below; the rest is read from `stock` where it is
  // shown.
  const { is_stock_in_out, earliest_expiry, stock_location, stock_mrp } = stock;
  // Of a sold-out product only what has expired is left to look at.
  const expiryColor = is_stock_in_out || !earliest_expiry ? themeColors.gray4 : themeColors.red;
  // Clock and date share `expiryColor`: red needs a date and a falsy `is_stock_in_out`, so a lone
  // dash stays gray. The price tests `stock_mrp` before adding the symbol, so a missing price
  // gives '-' and not a rupee sign with nothing behind it.
  return (
    <View style={styles.card}>
      <ProductTile product={stock} />
      <View style={styles.texts}>
        <ProductName product={stock} />
        <View style={styles.spread}>
          <TagInStock is_in_stock={stock.is_in_stock} is_stock_in_out={is_stock_in_out} />
          <TransactionPacksUnits
            stock_qty_packs={stock.stock_qty_packs}
            stock_qty_units={stock.stock_qty_units}
            fontTheme="headline_7"
            isAlignRight
          />
        </View>
        <View style={styles.spread}>
          <View style={styles.expiry}>
            <Clock size={12} color={expiryColor} role="img" aria-label="Expiry" />
            <AtomText
              text={earliest_expiry || '-'}
              fontProperty={{ fontTheme: 'headline_5', customStyle: { color: expiryColor } }}
            />
          </View>
          <View style={styles.location}>
            <TagRack location={stock_location || '-'} />
          </View>
          <AtomText text={stock_mrp ? `${RUPEE_SYMBOL}${stock_mrp}` : '-'} fontProperty={FACT_FONT} />
        </View>
        <ExpiredStrip stock={stock} />
      </View>
    </View>
  );
}

/**
 * With texts 300 wide, `expiry` takes 90 and the two gaps 24; `location` fills what the price
 * leaves of the other 186, which pushes the price to the right edge.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  texts: { flex: 1, gap: 3 },
  spread: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  // The same in all rows, so that the eye runs down them.
  expiry: { width: '30%', flexDirection: 'row', alignItems: 'center', gap: 4 },
  location: { flex: 1 },
});
