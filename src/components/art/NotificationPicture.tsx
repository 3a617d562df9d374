/*
 * Draws a bell between two message cards, with a red dot on its shoulder. Later shapes cover
 * earlier ones, so the clapper comes before the bell and the dot comes last, ringed in the
 * background's colour to set it off. Size and viewBox agree at 200 × 132, so one unit is one
 * layout unit, and screen readers skip the picture.
 */
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';

const { secondary, blueBg, blueAccentBgSec, light, primary, red } = themeColors;

/** A bell that rings over two messages. */
export const NotificationPicture = () => (
  <Svg width={200} height={132} viewBox="0 0 200 132" fill="none" aria-hidden>
    <Circle cx={100} cy={66} r={64} fill={blueAccentBgSec} />
    <G stroke={secondary} strokeWidth={2.5} strokeLinecap="round" strokeLinejoin="round">
      <Rect x={10} y={78} width={66} height={34} rx={8} fill={light} />
      <Rect x={124} y={20} width={66} height={34} rx={8} fill={light} />
      <Path d="M88 92a12 12 0 0 0 24 0" fill={blueBg} />
      <Path d="M72 90c-3 0-5-4-2-7 6-6 8-12 8-25a22 22 0 0 1 44 0c0 13 2 19 8 25 3 3 1 7-2 7z" fill={light} />
      <Path d="M78 58a22 22 0 0 1 44 0v8H78z" fill={blueBg} />
      <Path d="M100 36v-6M62 42c1-8 5-14 11-18M138 66c1 4 0 9-1 13" />
    </G>
    <G strokeWidth={4} strokeLinecap="round">
      <Path d="M22 90h26M136 32h30" stroke={primary} />
      <Path d="M22 101h40M136 43h18" stroke={blueBg} />
    </G>
    <Circle cx={118} cy={42} r={9} fill={red} stroke={blueAccentBgSec} strokeWidth={3} />
  </Svg>
);
