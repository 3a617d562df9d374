import { StyleSheet } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';

import type { FontProperty } from '@/components/AtomText';
import { MoleculeDropdown } from '@/components/MoleculeDropdown';
import { themeColors, themeFontFamily } from '@/core/theme';

export const linkFont: FontProperty = {
  fontTheme: 'headline_4',
  customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
};

type Props<Choice extends string> = {
  choices: Choice[];
  chosen: Choice;
  placeholder: string;
  onChoose: (choice: Choice) => void;
};

/** At the right end of a field: how its amount is meant. */
export const FieldChoice = <Choice extends string>({ choices, chosen, placeholder, onChoose }: Props<Choice>) => (
  <MoleculeDropdown
    data={choices.map((label) => ({ label }))}
    bindLabel="label"
    placeholder={placeholder}
    selectedItem={{ label: chosen }}
    onSelect={({ label }) => onChoose(label)}
    valueFontStyles={linkFont}
    dropDownBtnIcon={<ChevronDown size={16} color={themeColors.secondary} />}
    dropDownBtnStyles={styles.button}
  />
);

const styles = StyleSheet.create({ button: { height: 54, gap: 6 } });
