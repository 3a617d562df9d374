import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, NOTE_FONT, ROW_FONT } from '@/components/AtomText';
import { MoleculeDropdown } from '@/components/MoleculeDropdown';
import { themeColors } from '@/core/theme';

type Props = {
  title?: string;
  description?: string;
  /** The control at the right end. */
  children?: ReactNode;
};

/** What a setting is about, and the control that changes it. */
export const SettingRow = ({ title, description, children }: Props) => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <AtomText text={title} fontProperty={ROW_FONT} />
      <AtomText text={description} fontProperty={NOTE_FONT} />
    </View>
    {children}
  </View>
);

/** The present choice, as the way to the drawer with all of them. */
export const SettingAction = ({ title, value, onPress }: { title?: string; value?: string; onPress: () => void }) => (
  <AtomPressable aria-label={[title, value].filter(Boolean).join(', ')} onPress={onPress} style={styles.action}>
    <Pencil size={16} color={themeColors.secondary} />
    <AtomText text={value} theme="link" fontProperty={linkFont} customStyles={styles.value} />
  </AtomPressable>
);

type ChoiceProps<Option extends { label: string }> = {
  title?: string;
  options: Option[];
  /** What the closed list shows, be it among the options or not. */
  label?: string;
  onSelect: (option: Option) => void;
};

/** One of several short values. */
export const SettingChoice = <Option extends { label: string }>({ title, options, label, onSelect }: ChoiceProps<Option>) => (
  <MoleculeDropdown
    name={title}
    data={options}
    bindLabel="label"
    selectedItem={{ label } as Partial<Option>}
    isBorder
    valueFontStyles={ROW_FONT}
    dropDownBtnStyles={styles.list}
    dropDownMenuCustomStyles={styles.menu}
    onSelect={onSelect}
  />
);

/** How many of something the printer makes, and what the closed list says of it. */
export const COUNTS = [{ label: '1' }, { label: '2' }, { label: '3' }];
export const countLabel = (count?: number | null) => (count ? ` Qty ${count}` : COUNTS[0].label);
const linkFont = { fontTheme: 'headline_4' as const };

const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
  },
  texts: { flex: 1, gap: 2 },
  action: { minHeight: 24, maxWidth: '50%', flexDirection: 'row', alignItems: 'center', gap: 6 },
  value: { flexShrink: 1 },
  list: { height: 44, paddingHorizontal: 12, gap: 8 },
  // Under its button, not over the texts of the row.
  menu: { left: 'auto', minWidth: 124 },
});
