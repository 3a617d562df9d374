import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { toTitleCase } from '@/core/values';

import { AtomText, ROW_FONT } from './AtomText';
import { ProductTile } from './ProductTile';
import { TagMedicineVerified } from './TagMedicineVerified';

type Props = {
  product: {
    medicine_name?: string;
    medicine_company_name?: string;
    medicine_is_verified?: boolean | null;
    front_medicine_image_url?: string | null;
    back_medicine_image_url?: string | null;
    prescription_type?: string | null;
  };
  /** At the right end of the name's line: what can be done with the product. */
  action?: ReactNode;
  /** One of many, in smaller type. */
  isCard?: boolean;
  /** A press on the product's picture shows it large. */
  opensPicture?: boolean;
  /** Under the company. */
  children?: ReactNode;
};

/** Which product a form or card is about. */
export const ProductHead = ({ product, action, isCard, opensPicture, children }: Props) => (
  <View style={styles.row}>
    <ProductTile product={product} opensPicture={opensPicture} />
    <View style={styles.texts}>
      <View style={styles.line}>
        <View style={styles.name}>
          <AtomText
            text={toTitleCase(product.medicine_name)}
            numberOfLines={2}
            fontProperty={isCard ? ROW_FONT : { fontTheme: 'headline_3' }}
            customStyles={styles.shrinking}
          />
          <TagMedicineVerified isVerified={product.medicine_is_verified} />
        </View>
        {action}
      </View>
      <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" />
      {children}
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, justifyContent: 'center' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
});
