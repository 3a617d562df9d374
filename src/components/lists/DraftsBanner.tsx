import { StyleSheet, View } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

/** Leads to the bills that were begun and never saved. */
export const DraftsBanner = ({ count = 0, onPress }: { count?: number; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.banner}>
    <View style={styles.texts}>
      <AtomText text="You have " fontProperty={{ fontTheme: 'headline_4' }} />
      <AtomText text={count ? `${count} Unsaved Drafts` : 'Unsaved Drafts'} fontProperty={ROW_FONT} underline />
    </View>
    <AtomText text="View" fontProperty={ROW_FONT} customStyles={styles.link} />
    <ArrowRight size={18} color={themeColors.secondary} />
  </AtomPressable>
);

const styles = StyleSheet.create({
  banner: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    backgroundColor: themeColors.yellowLight,
  },
  texts: { flex: 1, flexDirection: 'row' },
  link: { color: themeColors.secondary },
});
