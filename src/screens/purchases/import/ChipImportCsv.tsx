/*
 * Shows the candidate products for an imported name as a group of chips that acts like radio
 * buttons. It keeps no selection of its own: the marked chip follows from the main product in the
 * props, and a press just reports the candidate to the owner.
 */
import { StyleSheet, View } from 'react-native';
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import PackageCheck from 'lucide-react-native/icons/package-check';

import type { MappingCandidate } from '@/api/purchaseImport';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';
import { toTitleCase } from '@/core/values';

type Props = {
  productList: MappingCandidate[];
  /**
   * Null or undefined while the name is not mapped; then no chip is marked.
   */
  mainProduct?: MappingCandidate | null;
  onProductSelect: (product: MappingCandidate) => void;
};

/** The products that an imported name may mean. */
export const ChipImportCsv = ({ productList, mainProduct, onProductSelect }: Props) => (
  <View role="radiogroup" aria-label="Select One to Map" style={styles.chips}>
    {productList.map((product, index) => {
      // Compares by `value`, because the main product may be another object than the one in the
      // list. The check for undefined comes first: without it, a main product that has no value
      // would mark each candidate that has none either.
      const isSelected = mainProduct?.value !== undefined && product.value === mainProduct.value;
      // The index is part of the key, so two candidates with the same value still get different
      // keys.
      return (
        <AtomPressable
          key={`${index} ${product.value}`}
          role="radio"
          aria-checked={isSelected}
          onPress={() => onProductSelect(product)}
          style={[styles.chip, isSelected && styles.selected]}
        >
          <View style={styles.names}>
            <AtomText
              text={toTitleCase(product.label)}
              theme="headline_4"
              ellipsis
              customStyles={isSelected && styles.selectedLabel}
            />
            <AtomText text={toTitleCase(product.medicine_company_name)} theme="headline_5" ellipsis />
          </View>
          {product.medicine_is_verified ? (
            <BadgeCheck size={16} color={themeColors.green} role="img" aria-label="Verified Product" />
          ) : null}
          {product.is_in_stock ? (
            <PackageCheck size={16} color={themeColors.secondary} role="img" aria-label="Product In Stock" />
          ) : null}
        </AtomPressable>
      );
    })}
  </View>
);

/**
 * A radius of 22 is half the minimum height of 44, which gives a chip round ends. `maxWidth` on
 * the chip and `flexShrink` on the names work together: a long name is cut with an ellipsis and
 * leaves room for the marks beside it.
 */
const styles = StyleSheet.create({
  chips: { alignItems: 'flex-start', gap: 8, marginTop: 4 },
  chip: {
    maxWidth: '100%',
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 22,
  },
  selected: { borderColor: themeColors.secondary, backgroundColor: themeColors.blueAccentBgSec },
  names: { flexShrink: 1 },
  selectedLabel: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
});
