import { StyleSheet } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

type Props = {
  /** What the catalogue lacks. */
  name: string;
  action: string;
  onPress: () => void;
};

/** Stays below a search and offers to create what it has not found. */
export const CreateRow = ({ name, action, onPress }: Props) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <AtomText text={`'${name}'`} ellipsis theme="headline_3" customStyles={styles.name} />
    <Plus size={18} color={themeColors.secondary} />
    <AtomText text={action} fontProperty={{ fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } }} />
  </AtomPressable>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray5,
    backgroundColor: themeColors.light,
  },
  name: { flex: 1 },
});
