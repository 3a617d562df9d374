import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { offThread, ownLayer } from '@/core/offThread';
import { themeColors } from '@/core/theme';

type Props = { type?: string; length?: number; fixedHeight?: number };

const PULSE_TIME = 900;
// On white this turns `gray2` into `gray7`.
const PALE = 0.5;

/** Grey placeholder rows in the place of a list whose first page loads. */
export function AtomSkeletonLoader({ type, length = 6, fixedHeight }: Props) {
  const { width } = useDrawArea();
  const isStill = useReducedMotion();
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (isStill) return;
    const turn = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: PULSE_TIME, ...offThread });
    const pulse = Animated.loop(Animated.sequence([turn(PALE), turn(1)]));
    pulse.start();
    return () => {
      pulse.stop();
      opacity.setValue(1);
    };
  }, [isStill, opacity]);

  return (
    <View
      role="progressbar"
      aria-label="Loading"
      style={[styles.loader, fixedHeight === undefined ? styles.filling : { minHeight: fixedHeight, maxHeight: fixedHeight }]}
    >
      <Animated.View style={[styles.rows, ownLayer, { opacity }]}>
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
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  loader: { overflow: 'hidden' },
  filling: { flex: 1 },
  rows: { gap: 20, paddingHorizontal: 16, paddingVertical: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 20 },
  circle: { width: 60, height: 60, borderRadius: 30, backgroundColor: themeColors.gray2 },
  bars: { gap: 6 },
  bar: { height: 20, borderRadius: 4, backgroundColor: themeColors.gray2 },
});
