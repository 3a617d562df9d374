/*
 * Lists products that resemble the one being created, each with its details, a bar for its score
 * and a link to select it. Both ways out go through the same callback: a row passes its product,
 * the button in the footer passes null. Closing the sheet is a separate callback and gives no
 * answer. Nothing is kept here, so the caller decides through its props when the sheet is shown
 * and what is in it.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import type { MedicineSuggestion } from '@/api/medicines';
import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT, type FontProperty } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { themeColors } from '@/core/theme';
import { checkValidField, INR, roundOffDecimals } from '@/core/values';

/**
 * Title, visibility and closing are passed on untouched to the bottom drawer; only the suggestions
 * and onPress are used here.
 */
type Props = {
  modalTitle: string;
  isModalVisible: boolean;
  onCloseModal: () => void;
  /**
   * Drawn in the order given, without sorting. The row key joins the index to the id, so two
   * entries with the same id still get different keys.
   */
  medicineSuggestions: MedicineSuggestion[];
  /** Null says that none of them is the product. */
  onPress: (product: MedicineSuggestion | null) => void;
};

/**
 * Takes over the row font and changes size and colour, so the word Select stands out as a link but
 * keeps the typeface of the row.
 */
const link: FontProperty = { customStyle: { ...ROW_FONT.customStyle, fontSize: 14, color: themeColors.secondary } };
/** Shows products like the one that is about to be created, so that none is created twice. */
export const DrawerCheckProductSuggestions = ({ medicineSuggestions, onPress, ...drawer }: Props) => (
  <MoleculeBottomDrawer
    {...drawer}
    hasOwnScroll
    footer={
      <View style={styles.footer}>
        <AtomButton state="primary" title="My Product is Not Listed Here" onPress={() => onPress(null)} />
      </View>
    }
  >
    <View style={styles.band}>
      <AtomText text="Check if your product is listed below" theme="headline_4" />
    </View>
    <ScrollView style={styles.list}>
      {medicineSuggestions.map((product, index) => (
        <Suggestion key={`${index} ${product.medicine_id}`} product={product} onSelect={() => onPress(product)} />
      ))}
    </ScrollView>
  </MoleculeBottomDrawer>
);

/**
 * Knows nothing of the answer it leads to: the parent binds the product into onSelect. Only the
 * Select link reacts to a press, not the whole row. A product without an MRP shows 'NA', and one
 * without a valid pack size shows '-'.
 */
function Suggestion({ product, onSelect }: { product: MedicineSuggestion; onSelect: () => void }) {
  // The score is a fraction, so 0.5 becomes 50, and a missing score counts as 0. The same number
  // is used as the label and as the width of the filled part. That works because the bar is 100
  // wide, which makes one percent one unit; a change to the bar's width would need the filled
  // width to be scaled too. Anything above 100 is clipped by the bar's hidden overflow.
  const percent = roundOffDecimals((product.score_composite ?? 0) * 100);
  return (
    <View style={styles.suggestion}>
      <View style={styles.line}>
        <View style={styles.name}>
          <AtomText text={product.medicine_name} numberOfLines={2} fontProperty={ROW_FONT} customStyles={styles.shrinking} />
          <TagMedicineVerified isVerified={product.medicine_is_verified} />
          {product.is_in_stock && <TagInStock is_in_stock is_stock_in_out />}
        </View>
        <AtomText text={INR(product.mrp ?? null) ?? 'NA'} fontProperty={ROW_FONT} />
      </View>
      <View style={styles.line}>
        <AtomText text={product.medicine_company_name} ellipsis theme="headline_5" customStyles={styles.shrinking} />
        <AtomText
          text={checkValidField(product.medicine_primary_pack) ? `${product.medicine_primary_pack} Units/Pack` : '-'}
          theme="headline_5"
        />
      </View>
      <AtomText text={product.composition_name} numberOfLines={2} theme="headline_5" />
      <View style={styles.match}>
        <View style={styles.bar}>
          <View style={[styles.filled, { width: percent }]} />
        </View>
        <AtomText text={`${percent}% Match`} theme="headline_5" />
        <AtomPressable onPress={onSelect} aria-label={`Select ${product.medicine_name}`} style={styles.select}>
          <AtomText text="Select" fontProperty={link} />
          <ChevronRight size={20} color={themeColors.secondary} />
        </AtomPressable>
      </View>
    </View>
  );
}

/**
 * The list neither grows nor insists on its height: a few products leave no stretched gap, while
 * many make it shrink to the room left and scroll, with the footer still in view. In the match
 * strip the negative margin of 8 and the padding of 8 cancel out, so its background reaches past
 * the text while its content stays in line with the rows above.
 */
const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.grayBackground },
  list: { flexGrow: 0, flexShrink: 1 },
  suggestion: { ...listRow, gap: 4, paddingVertical: 16 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  // A long name tells the strength at its end: the marks give way to it.
  name: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 2 },
  shrinking: { flexShrink: 1 },
  match: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginTop: 4,
    marginHorizontal: -8,
    paddingHorizontal: 8,
    borderRadius: 6,
    backgroundColor: themeColors.gray7,
  },
  bar: { width: 100, height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: themeColors.gray8 },
  filled: { height: 6, backgroundColor: themeColors.green },
  select: { flexDirection: 'row', alignItems: 'center', marginLeft: 'auto' },
  footer: { padding: 16 },
});
