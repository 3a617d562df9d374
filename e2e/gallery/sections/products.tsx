/*
 * Shows product tags and the product rows of two lists, each with ordinary, oversized and nearly
 * empty data. The samples are plain objects built on one another by spreading, and nothing here
 * holds state or reacts to a press.
 */
import { StyleSheet, View } from 'react-native';

import { TagInStock } from '@/components/TagInStock';
import { TagMedicineRX } from '@/components/TagMedicineRX';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { FrequentlySearchProductItem } from '@/screens/catalogue/FrequentlySearchProductItem';
import { SearchProductItem } from '@/screens/catalogue/SearchProductItem';

import { Group } from '../parts';

const product = {
  medicine_name: 'MIVOVANCE 650MG TABLET',
  medicine_company_name: 'SURYODAYA LIFE SCIENCES LIMITED',
  medicine_is_verified: true,
  is_in_stock: true,
  is_stock_in_out: true,
  mrp: 33.6,
};
/**
 * Overrides come after the spread, so the verified and in-stock flags are kept from `product`
 * while the names, price and `is_stock_in_out` change. This item is searched with "(60", whose
 * unclosed bracket would be an invalid pattern if it went into a regular expression unescaped.
 */
const long = {
  ...product,
  medicine_name: 'MIVOVANCE PAEDIATRIC ORAL SUSPENSION WITH STRAWBERRY (60ML)',
  medicine_company_name: 'BRAHMAPUTRA HEALTHCARE AND LIFE SCIENCES PRIVATE LIMITED',
  prescription_type: 'H1',
  is_stock_in_out: false,
  mrp: 12458635.75,
};
/**
 * Merged over a product to give it a past sale. The rate is the price of 33.6 less 10 percent,
 * 30.24; the long sample replaces it after the merge.
 */
const sold = {
  sale_invoice_date: '2025-07-08',
  sale_transaction_rate: 30.24,
  sale_transaction_item_discount: 10,
  sale_transaction_quantity: 2,
};

const noop = () => {};

export const Products = () => (
  <>
    <Group title="Tags">
      <TagInStock is_in_stock is_stock_in_out />
      <TagInStock is_in_stock />
      <TagInStock />
      <TagInStock is_expired />
      <TagMedicineRX tag="H1" />
      <TagMedicineVerified isVerified />
      <TransactionPacksUnits stock_qty_packs={3} stock_qty_units={4} />
    </Group>
    <Group title="Found products" isWide>
      <View style={styles.rows}>
        <SearchProductItem item={product} textToHighlight="mivo" onPress={noop} />
        <SearchProductItem item={long} textToHighlight="(60" onPress={noop} />
        <SearchProductItem item={{ medicine_name: 'MIVOVANCE GEL' }} last onPress={noop} />
      </View>
    </Group>
    <Group title="Products sold before" isWide>
      <View style={styles.rows}>
        <FrequentlySearchProductItem item={{ ...product, ...sold }} onPress={noop} />
        <FrequentlySearchProductItem item={{ ...long, ...sold, sale_transaction_rate: 12458635.75 }} onPress={noop} />
        <FrequentlySearchProductItem item={{ medicine_name: 'MIVOVANCE GEL' }} last onPress={noop} />
      </View>
    </Group>
  </>
);

/**
 * Declared below its use, which works because `Products` reads it when rendering, after the module
 * has run.
 */
const styles = StyleSheet.create({
  rows: { marginHorizontal: -16 },
});
