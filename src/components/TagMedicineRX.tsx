import { StyleSheet, View } from 'react-native';
import FileText from 'lucide-react-native/icons/file-text';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText, marginsOf, type Margins } from './AtomText';

type Props = Margins & {
  /** The product's prescription class, such as "H1". */
  tag?: string | null;
};

/** Says under which class a product may only be sold on prescription; nothing for one sold freely. */
export function TagMedicineRX({ tag, ...margins }: Props) {
  if (!tag || tag === 'OTC') return null;
  return (
    <View style={[styles.tag, marginsOf(margins)]}>
      <FileText size={16} color={themeColors.red} role="img" aria-label="On prescription" />
      <View style={styles.badge}>
        <AtomText text={tag} fontProperty={{ fontTheme: 'headline_5', customStyle: badgeText }} />
      </View>
    </View>
  );
}

const badgeText = { color: themeColors.light, fontFamily: themeFontFamily.medium };

const styles = StyleSheet.create({
  tag: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  badge: {
    minWidth: 20,
    minHeight: 20,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: themeColors.red,
  },
});
