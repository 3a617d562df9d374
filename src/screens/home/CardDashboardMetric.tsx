/*
 * Draws a pressable card with an amount above its title and an arrow. It keeps no state: the
 * caller supplies the value, the sizes and the tint, and the tint picks both the card's colours
 * and the title's. A null value reads '-', while 0 is formatted like other amounts.
 */
import { StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { INR } from '@/core/values';

import type { Tint } from './metrics';

type Props = {
  title: string;
  /** Null while nobody knows it, and after a failure. */
  value: number | null;
  /** Of the amount; the same on all cards. */
  fontSize: number;
  /**
   * DataMetricsComponent subtracts this padding and the 1 of the border on both sides when it
   * computes fontSize, so these must change together. At a width of 360 the amount has (360 - 32 -
   * 8) / 2 - 2 × 13 = 134.
   */
  padding: number;
  /**
   * Takes precedence over value: a grey bar stands in for the amount.
   */
  isLoading: boolean;
  /**
   * A further tint needs an entry in both caption and tints.
   */
  tint: Tint;
  onPressed: () => void;
};

/** One of the shop's figures; a press opens the list behind it. */
export const CardDashboardMetric = ({ title, value, fontSize, padding, isLoading, tint, onPressed }: Props) => (
  <AtomPressable onPress={onPressed} style={[styles.card, tints[tint], { paddingHorizontal: padding }]}>
    {isLoading ? (
      <View style={styles.placeholder} />
    ) : (
      <AtomText
        text={value === null ? '-' : INR(value)}
        maxGrowth={1.2}
        fontProperty={{ fontTheme: 'headline_3' }}
        customStyles={{ fontSize }}
      />
    )}
    <View style={styles.line}>
      <AtomText text={title} numberOfLines={2} maxGrowth={1.2} fontProperty={caption[tint]} customStyles={styles.title} />
      <ChevronRight size={16} color={themeColors.dark} />
    </View>
  </AtomPressable>
);

/**
 * Without "as const" the theme's name would widen to a plain string.
 */
const titleOn = (color: string) => ({ fontTheme: 'headline_5' as const, customStyle: { color } });
const caption: Record<Tint, ReturnType<typeof titleOn>> = {
  plain: titleOn(themeColors.gray4),
  good: titleOn(themeColors.dark),
  bad: titleOn(themeColors.dark),
};

/**
 * Two cards at 45% leave room for the grid's gap, and flexGrow then fills the line. A card alone
 * in the last line stretches across it.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    flexBasis: '45%',
    minHeight: 62,
    gap: 2,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 12,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 4 },
  title: { flex: 1 },
  placeholder: { width: '70%', height: 16, marginVertical: 4, borderRadius: 4, backgroundColor: themeColors.gray2 },
});

const tints = StyleSheet.create({
  plain: { borderColor: themeColors.gray2, backgroundColor: themeColors.light },
  good: { borderColor: themeColors.greenLightBorderSecondary, backgroundColor: themeColors.greenLightBackground },
  bad: { borderColor: themeColors.redBorderPrimary, backgroundColor: themeColors.pinkLightBg },
});
