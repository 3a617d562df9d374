/*
 * Draws a tilted bill inside four corner marks and lays a moving line over it. The drawing is a
 * still SVG; the line is a separate view placed on top, so its measures derive from the same width
 * and height as the picture.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { G, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';
import { LoopingView } from '@/platform/LoopingView';

const { secondary, blueBg, light, primary } = themeColors;
const WIDTH = 208;
/**
 * Keeps the viewBox's proportions of 130 to 117: 208 wide gives 187.2 high, 1.6 to the unit.
 */
const HEIGHT = (WIDTH * 117) / 130;
/**
 * How far the line strays from the middle, about 52.4 each way: from some 41 to 146 below the
 * picture's top.
 */
const REACH = 0.28 * HEIGHT;

/** A bill in the scanner's frame, over which the scanning line moves. */
export function BillScanPicture({ label }: { label: string }) {
  // The ranges take the line down to its lowest point by 0.75 and back to the top in the last
  // quarter; at 0.25, the value of `rest`, it is in the middle.
  return (
    <View role="img" aria-label={label} style={styles.picture}>
      <Svg width={WIDTH} height={HEIGHT} viewBox="0 0 130 117" fill="none">
        <G transform="rotate(6 65 62)" strokeLinecap="round" strokeWidth={4}>
          <Rect x={36} y={20} width={58} height={82} rx={5} fill={light} stroke={secondary} strokeWidth={2.5} />
          <Path d="M46 34h24" stroke={secondary} strokeWidth={5} />
          <Path d="M46 48h20M78 48h6M46 60h24M78 60h6M46 72h16M78 72h6" stroke={blueBg} />
          <Path d="M62 88h22" stroke={primary} strokeWidth={5} />
        </G>
        <Path
          d="M20 30V18a6 6 0 0 1 6-6h12M92 12h12a6 6 0 0 1 6 6v12M110 88v12a6 6 0 0 1-6 6H92M38 106H26a6 6 0 0 1-6-6V88"
          stroke={primary}
          strokeWidth={4}
          strokeLinecap="round"
        />
      </Svg>
      <LoopingView
        duration={3000}
        rest={0.25}
        moves="translateY"
        inputRange={[0, 0.25, 0.75, 1]}
        outputRange={[-REACH, 0, REACH, -REACH]}
        style={styles.line}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  picture: { width: WIDTH, height: HEIGHT },
  line: {
    position: 'absolute',
    top: HEIGHT / 2,
    left: 0.12 * WIDTH,
    right: 0.12 * WIDTH,
    height: 4,
    borderRadius: 2,
    backgroundColor: secondary,
  },
});
