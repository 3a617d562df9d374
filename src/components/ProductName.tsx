import { StyleSheet, View } from 'react-native';

import { toTitleCase } from '@/core/values';

import { RowArrow } from './art/RowArrow';
import { AtomHighlightText } from './AtomHighlightText';
import { AtomText, ROW_FONT } from './AtomText';
import { TagMedicineVerified } from './TagMedicineVerified';

type Props = {
  product: { medicine_name?: string; medicine_company_name?: string; medicine_is_verified?: boolean | null };
  /** Marked in the name. */
  matchText?: string;
  /** For a row that opens something. */
  hasArrow?: boolean;
};

/** Strength and form stand at the end of a name: without them the wrong tablet would be picked. */
const NAME_LINES = 2;

/** How a row names a product: its name with the verified mark, over its company. */
export function ProductName({ product, matchText, hasArrow }: Props) {
  const name = toTitleCase(product.medicine_name);
  return (
    <>
      <View style={styles.line}>
        {matchText ? (
          <AtomHighlightText
            text={name}
            matchText={matchText}
            numberOfLines={NAME_LINES}
            fontProperty={ROW_FONT}
            customTextStyle={styles.name}
          />
        ) : (
          <AtomText text={name} numberOfLines={NAME_LINES} fontProperty={ROW_FONT} customStyles={styles.name} />
        )}
        <TagMedicineVerified isVerified={product.medicine_is_verified} />
        {hasArrow && (
          <View style={styles.arrow}>
            <RowArrow size={20} />
          </View>
        )}
      </View>
      <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" />
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1 },
  arrow: { marginLeft: 'auto' },
});
