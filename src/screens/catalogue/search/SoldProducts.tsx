/*
 * Lists products under a heading and hands the pressed one to its caller; an empty list draws
 * nothing, so no heading stands alone.
 */
import { View } from 'react-native';

import type { SoldProduct } from '@/api/medicines';
import { SearchHeading } from '@/components/search/SearchHeading';
import { ovStrings } from '@/core/strings';

import { FrequentlySearchProductItem } from '../FrequentlySearchProductItem';

/**
 * A medicine_id may repeat, since the row's index is part of its key.
 */
type Props = { products: SoldProduct[]; onPick: (product: SoldProduct) => void };

/** What the customer who is being billed buys most often. */
export const SoldProducts = ({ products, onPick }: Props) =>
  products.length > 0 ? (
    <View>
      <SearchHeading text={ovStrings.bills.frequently_sold_products} />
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
