/*
 * Draws an opening shop picture with a mark below it while 32 coloured pieces fall over the whole
 * area. Two animated values drive it: `entry` scales the picture and the mark in together, and
 * `fall` is shared by the pieces, which each derive their own height and angle from it. No piece
 * keeps state, so the scene depends on the measured area and those two values.
 */
import { Animated, Easing, StyleSheet, View } from 'react-native';
import Svg from 'react-native-svg';

import { DoneMark } from '@/components/art/goods';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useEntry } from '@/core/hooks/useEntry';
import { useLoop } from '@/core/hooks/useLoop';
import { themeColors } from '@/core/theme';

import { RetailerPicture } from './businessPictures';

/**
 * Also the number of columns: at width 320 the first piece has its left edge at 0 and the last at
 * 310, so the row fills the width exactly.
 */
const PIECES = 32;
const PIECE = 10;
/**
 * Overshoots its end value before settling, which makes the scale swell briefly past full size.
 */
const pop = Easing.out(Easing.back(2));
const colors = [themeColors.secondary, themeColors.blueBg, themeColors.green, themeColors.yellow2];

/** A shop opens under falling confetti. */
export function Celebration() {
  const { width, height } = useDrawArea();
  const fall = useLoop(4200);
  const entry = useEntry(700, pop);

  // Width 360 gives 259.2; from about 417 on, the cap of 300 holds. The height follows at 112/144
  // of it.
  const size = Math.min(width * 0.72, 300);
  return (
    <View aria-hidden style={styles.space}>
      {Array.from({ length: PIECES }, (_, place) => (
        <Piece key={place} place={place} fall={fall} width={width} height={height} />
      ))}
      <Animated.View style={{ width: size, height: (size * 112) / 144, transform: [{ scale: entry }] }}>
        <RetailerPicture />
      </Animated.View>
      <Animated.View style={[styles.mark, { marginTop: -size * 0.12, transform: [{ scale: entry }] }]}>
        <Svg width={88} height={88} viewBox="-22 -22 44 44">
          <DoneMark x={0} y={0} />
        </Svg>
      </Animated.View>
    </View>
  );
}

type PieceProps = { place: number; fall: Animated.Value; width: number; height: number };

/** All pieces follow one value. Each is a little further on its way than the one before, and starts again at the top. */
function Piece({ place, fall, width, height }: PieceProps) {
  // Squaring scatters the starts: places 1, 2 and 3 begin at 0.173, 0.692 and 0.557 of the way.
  const start = (place * place * 0.173) % 1;
  const turn = 1 - start;
  // Part 0 is 20 above the top edge and part 1 is the bottom edge, so the jump back happens out of
  // sight.
  const way = (part: number) => -2 * PIECE + part * (height + 2 * PIECE);
  // The input range must not decrease. For place 0 `turn` is 1, so the last stop has to lie beyond
  // 1.0001.
  const translateY = fall.interpolate({
    inputRange: [0, turn, turn + 0.0001, 1.0002],
    outputRange: [way(start), way(1), way(0), way(start)],
  });
  // 720 degrees are two whole turns, so the angle looks the same when the loop restarts.
  const rotate = fall.interpolate({ inputRange: [0, 1], outputRange: [`${place * 40}deg`, `${place * 40 + 720}deg`] });
  return (
    <Animated.View
      style={[
        styles.piece,
        {
          left: ((place + 0.5) / PIECES) * width - PIECE / 2,
          borderRadius: place % 3 === 0 ? PIECE / 2 : 2,
          backgroundColor: colors[place % colors.length],
          transform: [{ translateY }, { rotate }],
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  space: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  piece: { position: 'absolute', top: 0, width: PIECE, height: PIECE },
  mark: { alignSelf: 'center' },
});
