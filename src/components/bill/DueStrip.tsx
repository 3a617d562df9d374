import { StyleSheet } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

type Props = {
  /** As it is shown. */
  amount?: string;
  /** Red instead of green: the business owes it. */
  isOwed?: boolean;
  onPress: () => void;
};

/**
 * What stands open with the party of a bill. It hangs from the party's field, which gets `removeBottomBorderRadius` and
 * `marginBottom={0}`.
 */
export function DueStrip({ amount, isOwed, onPress }: Props) {
  const color = isOwed ? themeColors.red : themeColors.greenDark;
  return (
    <AtomPressable onPress={onPress} style={[styles.strip, isOwed && styles.owed]}>
      <AtomText
        text={ovStrings.bills.previous_due_amount}
        ellipsis
        fontProperty={{ fontTheme: 'headline_4' }}
        customStyles={styles.label}
      />
      <AtomText text={amount} fontProperty={ROW_FONT} customStyles={{ color }} />
      <RowArrow size={16} color={color} />
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  strip: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    marginBottom: 24,
    paddingHorizontal: 15,
    borderWidth: 1,
    borderTopWidth: 0,
    borderColor: themeColors.greenLightBorderSecondary,
    borderBottomLeftRadius: 8,
    borderBottomRightRadius: 8,
    backgroundColor: themeColors.greenLightBackground,
  },
  owed: { borderColor: themeColors.redBorderPrimary, backgroundColor: themeColors.pinkLightBg },
  label: { flex: 1 },
});
