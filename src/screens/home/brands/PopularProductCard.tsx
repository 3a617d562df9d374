/*
 * Renders one product of a brand as a card with its prices, its stock tag and two buttons. The
 * upper area and the detail button both hand the product to onOpen, while the cart button goes
 * through useOrderCart, which is given onAdded. The card keeps no product state of its own:
 * whether the product is in the cart is read from the product, so the owner of the list has to
 * pass a changed one.
 */
import { StyleSheet, View } from 'react-native';

import type { PopularProduct } from '@/api/popularStocks';
import type { Product } from '@/api/stock';
import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { CartButton } from '@/components/CartButton';
import { ProductName } from '@/components/ProductName';
import { ProductTile } from '@/components/ProductTile';
import { TagInStock } from '@/components/TagInStock';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, readAmount, roundOffDecimals } from '@/core/values';

/**
 * Both callbacks receive the product, so one pair of functions can serve all rows of a list.
 */
type Props = {
  product: PopularProduct;
  onOpen: (product: Product) => void;
  onAdded: (product: Product) => void;
};

/** A product of one brand: what it costs, and whether the shop has it. */
export function PopularProductCard({ product, onOpen, onAdded }: Props) {
  const { stock } = ovStrings;
  // Each card calls the hook for itself, so the loading state shows on the button that was pressed
  // and not on its neighbours.
  const [isAdding, addToCart] = useOrderCart(onAdded);
  // A missing margin is read as 0, and a 0 passes undefined to its column instead of '0%'. A
  // margin of 12.5 goes through roundOffDecimals and gets its percent sign.
  const margin = readAmount(product.margin ?? 0);
  return (
    <View style={styles.card}>
      <AtomPressable onPress={() => onOpen(product)} style={styles.details}>
        <ProductTile product={product} />
        <View style={styles.texts}>
          <ProductName product={product} />
          <View style={styles.line}>
            <AtomText text={`${product.medicine_primary_pack ?? ''} ${stock.units_per_pack}`} theme="headline_5" />
            {product.is_in_stock ? <TagInStock is_in_stock is_stock_in_out={product.is_stock_in_out} /> : null}
          </View>
          <CaptionColumns
            columns={[
              { caption: stock.mrp, value: INR(product.mrp) },
              { caption: stock.ptr, value: INR(product.purchase_transaction_rate ?? null) },
              { caption: stock.margin, value: margin ? `${roundOffDecimals(margin)}%` : undefined },
            ]}
          />
        </View>
      </AtomPressable>
      <View style={styles.buttons}>
        <View style={styles.half}>
          <AtomButton title={stock.view_detail} state="outline" onPress={() => onOpen(product)} />
        </View>
        <View style={styles.half}>
          <CartButton
            of={product.medicine_name}
            state="primary"
            isInCart={product.is_in_cart}
            isLoading={isAdding}
            onPress={() => {
              // The button stays pressable for a product already in the cart, so the press is
              // answered with a message and no second request to add it is made.
              if (product.is_in_cart) showFailure('Already Present in Cart');
              else addToCart(product);
            }}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * Both button holders have flex 1, so they share the row equally whatever the length of their
 * titles. The texts take what the tile leaves free.
 */
const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderBottomWidth: 4, borderBottomColor: themeColors.grayBackground },
  details: { flexDirection: 'row', gap: 12 },
  texts: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  buttons: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
});
