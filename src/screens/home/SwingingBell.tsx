/*
 * Draws a bell from two stacked layers, clapper and body, which loop over the same cycle. Lists of
 * angles become the ranges that each layer hands to its LoopingView, and the clapper swings wider
 * and reaches each angle later, so it seems to trail behind the body.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { themeColors } from '@/core/theme';
import { LoopingView } from '@/platform/LoopingView';

const FRAMES = 140;
/**
 * 140 frames at 60 a second make a cycle of about 2333 ms.
 */
const CYCLE = (FRAMES / 60) * 1000;

/** Swings to and fro, less each time, and hangs still for the rest of the cycle. */
const swing = (angles: number[], start: number, step: number) => ({
  inputRange: [0, ...angles.map((_, index) => (start + (index + 1) * step) / FRAMES), 1],
  outputRange: ['0deg', ...angles.map((angle) => `${angle}deg`), '0deg'],
});
const body = swing([16, -14, 11, -8, 5, -3, 1, 0], 0, 10);
/**
 * The angles fall at frames 25 to 95, the body's at 10 to 80. The last one must stay below FRAMES,
 * or the input range no longer rises up to its closing 1.
 */
const clapper = swing([24, -20, 16, -11, 7, -4, 2, 0], 15, 10);

/** Calls the eye to the notices; rests while another screen is in front. */
export function SwingingBell({ isRunning }: { isRunning: boolean }) {
  const layer = (turn: typeof body, d: string) => (
    <LoopingView duration={CYCLE} isRunning={isRunning} moves="rotate" {...turn} style={styles.layer}>
      <Svg width={42} height={42} viewBox="0 0 42 42">
        <Path d={d} fill={themeColors.dark} />
      </Svg>
    </LoopingView>
  );
  // The clapper comes first, so the body is painted over it.
  return (
    <View style={styles.bell}>
      {layer(clapper, 'M17 32.500h8a4 4 0 0 1-8 0z')}
      {layer(
        body,
        'M21 7a2 2 0 0 0-2 2v.7a8.300 8.300 0 0 0-6.300 8v5.600c0 1.600-.5 2.500-1.600 3.700-1.300 1.500-.5 3.500 1.400 3.500h17c1.900 0 2.700-2 1.400-3.500-1.100-1.200-1.600-2.100-1.600-3.700v-5.600a8.300 8.300 0 0 0-6.300-8V9a2 2 0 0 0-2-2z',
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bell: { width: 42, height: 42 },
  layer: { position: 'absolute', transformOrigin: '50% 17%' },
});
