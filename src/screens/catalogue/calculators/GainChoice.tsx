import { StyleSheet, View } from 'react-native';

import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { ovStrings } from '@/core/strings';
import { themeFontFamily } from '@/core/theme';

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
        {...look}
        containerStyles={styles.short}
      />
      <MoleculeCheckboxGroup
        isRadio
        isChecked={isMarkup}
        onPress={() => onChoose(true)}
        inpLabel={stock.cost_markup}
        description={stock.helpful_generic_products}
        {...look}
        containerStyles={styles.long}
      />
    </View>
  );
}

const look = {
  inpLabelFontProperty: { fontTheme: 'headline_4' },
  activeLabelFontProperty: { fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.semi_bold } },
  descriptionFontProperty: { fontTheme: 'headline_5' },
  checkBoxCustomStyles: { marginRight: 12 },
} as const;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, marginBottom: 24 },
  // As their words need, so that each has one line where the window allows it.
  short: { flex: 4 },
  long: { flex: 5 },
});
