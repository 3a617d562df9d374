/*
 * Draws pulsing grey rows, announced as one progress bar. All rows sit in a single looping view,
 * so they fade together.
 */
import { StyleSheet, View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';
import { LoopingView } from '@/platform/LoopingView';

/**
 * Only the type 'list' gives two bars a row; everything else, also no type, gives a circle with
 * two short bars.
 */
type Props = { type?: string; length?: number; fixedHeight?: number };

/**
 * Milliseconds for one round from full opacity to `PALE` and back.
 */
const PULSE_TIME = 1800;
// On white this turns `gray2` into `gray7`.
const PALE = 0.5;

/** Grey placeholder rows in the place of a list whose first page loads. */
export function AtomSkeletonLoader({ type, length = 6, fixedHeight }: Props) {
  // The wide bars follow the draw area: at a width of 390 they are 328 and 195 wide.
  const { width } = useDrawArea();
  return (
    <View
      role="progressbar"
      aria-label="Loading"
      style={[styles.loader, fixedHeight === undefined ? styles.filling : { minHeight: fixedHeight, maxHeight: fixedHeight }]}
    >
      <LoopingView duration={PULSE_TIME} moves="opacity" inputRange={[0, 0.5, 1]} outputRange={[1, PALE, 1]} style={styles.rows}>
        {Array.from({ length: Math.ceil(length) }, (_, index) =>
          type === 'list' ? (
            <View key={index} style={styles.bars}>
              <View style={[styles.bar, { width: width - 62 }]} />
              <View style={[styles.bar, { width: width / 2 }]} />
            </View>
          ) : (
            <View key={index} style={styles.row}>
              <View style={styles.circle} />
              <View style={styles.bars}>
                <View style={[styles.bar, { width: 120 }]} />
                <View style={[styles.bar, { width: 80 }]} />
              </View>
            </View>
          ),
        )}
      </LoopingView>
    </View>
  );
}

/**
 * The cut overflow lets a fixed height hold more rows than fit. Six rows with circles need 6 * 60
 * + 5 * 20 + 2 * 12 = 484, so a `fixedHeight` of 200 shows the first ones and cuts off the rest.
 */
const styles = StyleSheet.create({
  loader: { overflow: 'hidden' },
  filling: { flex: 1 },
  rows: { gap: 20, paddingHorizontal: 16, paddingVertical: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 20 },
  circle: { width: 60, height: 60, borderRadius: 30, backgroundColor: themeColors.gray2 },
  bars: { gap: 6 },
  bar: { height: 20, borderRadius: 4, backgroundColor: themeColors.gray2 },
});
