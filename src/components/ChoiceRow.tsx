import { StyleSheet } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';

type Props = {
  title: string;
  value: string;
  /** Opens what changes it; without it the value is settled. */
  onPress?: () => void;
};

/** At the top of a form, what kind of record it is about. */
export const ChoiceRow = ({ title, value, onPress }: Props) => (
  <AtomPressable disabled={!onPress} onPress={onPress} style={styles.row}>
    <AtomText text={title} customStyles={styles.title} />
    <AtomText text={value} theme={onPress ? 'link' : undefined} fontProperty={{ fontTheme: 'headline_3' }} />
    {onPress ? <ChevronRight size={20} color={themeColors.secondary} /> : null}
  </AtomPressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  title: { flex: 1 },
});
