import { StyleSheet, View } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';

import { AtomText, ROW_FONT } from '@/components/AtomText';
import { amountSize } from '@/core/amountSize';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';
import { INR } from '@/core/values';

export type RangeBalances = { opening: number; closing: number };

/** What the account held before and after the days shown. */
export function BalanceBar({ opening, closing }: RangeBalances) {
  const rise = closing - opening;
  const figures = [
    { amount: opening, label: 'Opening Balance' },
    { amount: Math.abs(rise), color: rise < 0 ? themeColors.red : themeColors.greenDarkAccent },
    { amount: closing, label: 'Closing Balance' },
  ];
  // One size for all three, which share the line.
  const room = useDrawArea().width - 2 * SIDE - 2 * GAP;
  const fontSize = amountSize(figures.map(({ amount }) => INR(amount)).join(''), room, 14);
  const labelStyle = [styles.label, room < 300 && styles.small];
  return (
    <View style={styles.bar}>
      {figures.map(({ amount, label, color }, index) => (
        <View key={index} style={places[index]}>
          <AtomText
            text={INR(amount)}
            maxGrowth={1.2}
            fontProperty={ROW_FONT}
            customStyles={[{ fontSize }, color && { color }]}
          />
          {label ? (
            <AtomText text={label} maxGrowth={1.2} theme="headline_5" customStyles={labelStyle} />
          ) : (
            <ArrowRight size={16} color={themeColors.gray4} />
          )}
        </View>
      ))}
    </View>
  );
}

const SIDE = 16;
const GAP = 4;

const places = [{}, { alignItems: 'center', marginLeft: 'auto' }, { alignItems: 'flex-end', marginLeft: 'auto' }] as const;

const styles = StyleSheet.create({
  bar: {
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: GAP,
    paddingHorizontal: SIDE,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  label: { color: themeColors.gray4 },
  small: { fontSize: 11 },
});
