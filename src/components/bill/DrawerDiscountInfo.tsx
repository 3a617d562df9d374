/*
 * Explains one entry of a sale's line in a drawer. `type` picks a function from a table, which
 * turns the product's data into lines of text; whatever the table does not know gets the discount
 * range. The product's name, in title case, heads the drawer and can also appear in the text.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { toTitleCase } from '@/core/values';
import type { Amount } from '@/store/types';

type Explained = { medicine_name?: string; min_sale_discount?: Amount; max_sale_discount?: Amount };

type Props = DrawerProps & {
  /** Without one it tells the range of the product's discount. */
  type?: string;
  /** The product or line that it speaks of. */
  data?: Explained;
};

const HOW_TO_CHANGE = 'To change this: ';

/**
 * A key here is a value of `type`. Each text also serves as its React key, so no two lines of one
 * explanation may be the same.
 */
const explanations: Record<string, (data: Explained) => string[]> = {
  loose_billing: ({ medicine_name = '' }) => [
    `Billing in Loose is Disabled for ${medicine_name}`,
    HOW_TO_CHANGE,
    'Product Settings -> Billing in Loose -> Enable',
  ],
  scheme: () => [
    'Enter Scheme Qty + Free Qty to calculate and fill the Scheme %',
    'TIP: You can also Auto-Copy the Purchase Scheme to Sale',
    "More Section -> Sale Settings -> Copy Purchase Scheme to Sale -> 'Enable'",
  ],
  zero_qty_batches: () => [
    'Not showing Zero Qty Batches (Recommended)',
    HOW_TO_CHANGE,
    "More Section -> Sale Settings -> Zero Qty Batches -> 'Show'",
  ],
};

/**
 * A limit that is null or undefined reads as 0: with no minimum and a maximum of 12 the lines say
 * 0% and 12%.
 */
const range = ({ min_sale_discount, max_sale_discount }: Explained) => [
  `Minimum Discount: ${min_sale_discount ?? 0}%`,
  `Maximum Discount: ${max_sale_discount ?? 0}%`,
];

/** Says why an entry of a sale's line is as it is, and where that can be changed. */
export function DrawerDiscountInfo({ type = '', data = {}, ...drawer }: Props) {
  const medicine_name = toTitleCase(data.medicine_name);
  // The name comes after the spread, so the title-cased one replaces that of `data`. An empty
  // `type` finds no entry and falls through to `range`.
  const texts = (explanations[type] ?? range)({ ...data, medicine_name });
  return (
    <MoleculeBottomDrawer {...drawer} modalTitle={medicine_name || 'Information'}>
      <View style={styles.texts}>
        {texts.map((text) => (
          <AtomText key={text} text={text} />
        ))}
      </View>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({ texts: { gap: 8, padding: 16, paddingBottom: 24 } });
