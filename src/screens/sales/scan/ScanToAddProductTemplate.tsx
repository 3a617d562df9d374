import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';

import { AtomButton } from '@/components/AtomButton';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import type { LineContext } from '@/core/sales/lineContext';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { toTitleCase } from '@/core/values';
import type { SaleLine } from '@/store/addSale';

import { ProductPicture } from './ProductPicture';
import { quantityText, stockText } from './scannedLine';

type Props = { product: SaleLine; context: LineContext; editProduct: () => void };

/** One line of the bill, below the camera. */
export function ScanToAddProductTemplate({ product, context, editProduct }: Props) {
  const { stock } = ovStrings;
  const left = stockText(product);
  return (
    <View style={styles.card}>
      <ProductPicture product={product} height={72} />
      <AtomText text={toTitleCase(product.medicine_name)} numberOfLines={2} fontProperty={ROW_FONT} />
      <AtomText text={toTitleCase(product.medicine_company_name)} ellipsis theme="headline_5" />
      <AtomText text={`${stock.batch}: ${product.batch_no ?? '-'}`} ellipsis theme="headline_5" />
      <AtomText text={quantityText(product, context)} fontProperty={ROW_FONT} />
      <AtomText text={left && `Stock: ${left}`} ellipsis theme="headline_5" />
      <View style={styles.button}>
        <AtomButton
          title={`${ovStrings.edit} Product`}
          state="smallOutline"
          iconName={<Pencil size={16} color={themeColors.primary} />}
          fontProperty={ROW_FONT}
          onPress={editProduct}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    width: 184,
    gap: 2,
    padding: 12,
    borderWidth: 1,
    borderColor: themeColors.gray2,
    borderRadius: 12,
    backgroundColor: themeColors.light,
  },
  button: { marginTop: 'auto', paddingTop: 8 },
});
