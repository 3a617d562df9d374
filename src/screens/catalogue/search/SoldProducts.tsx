import { StyleSheet, View } from 'react-native';

import type { SoldProduct } from '@/api/medicines';
import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';

import { FrequentlySearchProductItem } from '../FrequentlySearchProductItem';

type Props = { products: SoldProduct[]; onPick: (product: SoldProduct) => void };

/** What the customer who is being billed buys most often. */
export const SoldProducts = ({ products, onPick }: Props) =>
  products.length > 0 ? (
    <View>
      <AtomText
        text={ovStrings.bills.frequently_sold_products}
        role="heading"
        theme="headline_3"
        customStyles={styles.heading}
      />
      {products.map((item, index) => (
        <FrequentlySearchProductItem
          key={`${index} ${item.medicine_id}`}
          item={item}
          last={index === products.length - 1}
          onPress={() => onPick(item)}
        />
      ))}
    </View>
  ) : null;

const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 4 },
});
