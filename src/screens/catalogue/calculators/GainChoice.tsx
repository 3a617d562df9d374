import { StyleSheet, View } from 'react-native';

import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { ovStrings } from '@/core/strings';

type Props = { marginName: string; isMarkup: boolean; onChoose: (isMarkup: boolean) => void };

/** The two ways in which a trader reckons the own gain. It only decides which of the two is shown. */
export function GainChoice({ marginName, isMarkup, onChoose }: Props) {
  const { stock } = ovStrings;
  return (
    <View role="radiogroup" style={styles.row}>
      <MoleculeCheckboxGroup
        isRadio
        isChecked={!isMarkup}
        onPress={() => onChoose(false)}
        inpLabel={marginName}
        description={stock.helpful_ethical_products}
        containerStyles={styles.option}
      />
      <MoleculeCheckboxGroup
        isRadio
        isChecked={isMarkup}
        onPress={() => onChoose(true)}
        inpLabel={stock.cost_markup}
        description={stock.helpful_generic_products}
        containerStyles={styles.option}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 16, marginBottom: 24 },
  option: { flex: 1 },
});
