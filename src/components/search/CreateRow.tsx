import { StyleSheet } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

type Props = {
  /** What the catalogue lacks. */
  name: string;
  action: string;
  /** The action stands before the name, as in "Create Batch 'B12'". */
  isActionFirst?: boolean;
  onPress: () => void;
};

/** Stays below a search and offers to create what it has not found. */
export const CreateRow = ({ name, action, isActionFirst, onPress }: Props) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <AtomText
      text={isActionFirst ? `${action} '${name}'` : `'${name}'`}
      ellipsis
      fontProperty={isActionFirst ? actionFont : { fontTheme: 'headline_3' }}
      customStyles={styles.name}
    />
    <Plus size={20} color={themeColors.secondary} />
    {isActionFirst ? null : <AtomText text={action} fontProperty={actionFont} />}
  </AtomPressable>
);

const actionFont = { fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } } as const;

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
