import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomText } from '@/components/AtomText';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';

const linkFont = {
  fontTheme: 'headline_5' as const,
  customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
};

/** The bolder words of the chosen one may run into the gap beside them, or they would break into two lines. */
const chosenLabel = { customStyle: { fontFamily: themeFontFamily.semi_bold, marginRight: -12 } };

/** Where two halves are too narrow for their words, these are smaller. On the smallest phones each takes the width of its own. */
const narrowLabel = { fontTheme: 'headline_4' as const };
const narrowChosen = { fontTheme: 'headline_4' as const, customStyle: { fontFamily: themeFontFamily.semi_bold } };

/** With the round mark before a label. */
const lettersOf = (label: string) => label.length + 5;
const LETTER_WIDTH = 9;
/** Larger words that do not fit beside each other go below each other. */
const leastWidth = (label: string) => (textGrowth > 1 ? lettersOf(label) * LETTER_WIDTH * textGrowth : undefined);

type Props = {
  title: string;
  /** Explains the choice. */
  link?: { text: string; onPress: () => void };
  /** Two of them, side by side. */
  options: { label: string; icon?: LucideIcon; isChosen: boolean; onPress: () => void }[];
};

/** A choice between two ways to bill: "Cash Sale" or "Customer", "Invoice" or "Delivery Challan". */
export function BillChoice({ title, link, options }: Props) {
  const { width, isNarrow } = useDrawArea();
  const isSmallest = width < 360;
  return (
    <View role="radiogroup" aria-label={title} style={styles.choice}>
      <View style={styles.title}>
        <AtomText text={title} fontProperty={LABEL_FONT} />
        {link && <AtomText text={link.text} onPress={link.onPress} fontProperty={linkFont} />}
      </View>
      <View style={fieldRows.row}>
        {options.map(({ label, icon: Icon, isChosen, onPress }) => (
          <MoleculeCheckboxGroup
            key={label}
            isRadio
            inpLabel={label}
            isChecked={isChosen}
            onPress={onPress}
            mark={Icon && !isSmallest ? <Icon size={18} color={themeColors.gray4} /> : undefined}
            inpLabelFontProperty={isNarrow ? narrowLabel : undefined}
            activeLabelFontProperty={isNarrow ? narrowChosen : Icon ? undefined : chosenLabel}
            containerStyles={[styles.option, { flexGrow: isSmallest ? lettersOf(label) : 1, minWidth: leastWidth(label) }]}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { paddingHorizontal: 16, paddingBottom: 12 },
  title: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  option: { width: 'auto', minHeight: 44, alignItems: 'center', flexBasis: 0 },
});
