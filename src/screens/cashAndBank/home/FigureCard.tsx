/*
 * Shows one amount with its label as a card that can be pressed as a whole, and sets the amount in
 * smaller type once its formatted text is longer than 12 characters.
 */
import { StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { INR } from '@/core/values';

/**
 * `amount` may be missing. The length test then allows for `INR` giving no text and counts that as
 * 0, which keeps the normal size.
 */
type Props = { amount?: number; label: string; onPress: () => void };

/** The till, or the cheques that are still to be cleared. */
export const FigureCard = ({ amount, label, onPress }: Props) => (
  <AtomPressable onPress={onPress} style={styles.card}>
    <AtomText
      text={INR(amount, 0)}
      ellipsis
      maxGrowth={1.2}
      theme="headline_3"
      customStyles={(INR(amount, 0)?.length ?? 0) > 12 && styles.long}
    />
    <AtomText text={label} maxGrowth={1.2} theme="headline_5" />
    <View style={styles.link}>
      <AtomText
        text="Tap For Detail"
        maxGrowth={1.2}
        fontProperty={{ fontTheme: 'headline_5' }}
        customStyles={{ color: themeColors.secondary }}
      />
      <ChevronRight size={16} color={themeColors.secondary} />
    </View>
  </AtomPressable>
);

/**
 * `flex: 1` lets cards side by side in a row share its width equally, which is why a long amount
 * has to shrink instead of widening its card.
 */
const styles = StyleSheet.create({
  card: {
    flex: 1,
    gap: 2,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: themeColors.gray2,
    borderRadius: 12,
    backgroundColor: themeColors.light,
  },
  // More than ten crore, or one below zero, on a small phone.
  long: { fontSize: 14 },
  link: { flexDirection: 'row', alignItems: 'center', gap: 2, marginTop: 4 },
});
