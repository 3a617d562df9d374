/*
 * Heads the form with the product: its tile, its name in title case with a badge if it is
 * verified, and the company below. It has no state and shows just what the given product says.
 */
import { StyleSheet, View } from 'react-native';
import BadgeCheck from 'lucide-react-native/icons/badge-check';

import { AtomText } from '@/components/AtomText';
import { ProductTile } from '@/components/ProductTile';
import { themeColors } from '@/core/theme';
import { toTitleCase } from '@/core/values';

import type { Product } from '../types';

/** Whose batch it is. */
export const BatchProduct = ({ product }: { product: Product }) => (
  <View style={styles.row}>
    <ProductTile product={product} />
    <View style={styles.texts}>
      <View style={styles.name}>
        <AtomText
          text={toTitleCase(product.medicine_name)}
          numberOfLines={2}
          theme="headline_3"
          customStyles={styles.shrinking}
        />
        {product.medicine_is_verified ? <BadgeCheck size={20} color={themeColors.green} aria-label="Verified" style={styles.tick} /> : null}
      </View>
      <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" />
    </View>
  </View>
);

/**
 * The name and its tick share a line. In React Native nothing shrinks unless told to, so without
 * `shrinking` a long name would push the tick out of the row; with it the name wraps, to two lines
 * at most, and the tick keeps its full width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, justifyContent: 'center' },
  name: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  tick: { flexShrink: 0 },
});
