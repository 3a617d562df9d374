/*
 * Draws a sheet of paper with even room on all sides inside four corner marks. The sheet spans 125
 * to 265 across and 44 to 256 down, the marks 100 to 290 and 24 to 276, which leaves 25 at the
 * sides and 20 above and below. Move one and the other has to follow.
 */
import Svg, { G, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';

const { secondary, blueBg, blueAccentBgSec, light, primary } = themeColors;

/** How to take the picture of a bill: flat, whole, inside the frame. */
export const ScanImagePicture = () => (
  <Svg
    width="100%"
    height="100%"
    viewBox="0 0 390 300"
    fill="none"
    role="img"
    aria-label="A bill that lies whole inside the camera's frame"
  >
    <Rect width={390} height={300} fill={blueAccentBgSec} />
    <Rect x={125} y={44} width={140} height={212} rx={8} fill={light} stroke={secondary} strokeWidth={3} />
    <G strokeLinecap="round" strokeWidth={7}>
      <Path d="M146 72h58" stroke={secondary} />
      <Path d="M146 102h48M226 102h18M146 126h60M226 126h18M146 150h40M226 150h18M146 174h54M226 174h18" stroke={blueBg} />
      <Path d="M190 222h54" stroke={primary} />
    </G>
    <Path d="M146 198h98" stroke={blueBg} strokeWidth={2} strokeDasharray="5 5" />
    <Path
      d="M100 62V36a12 12 0 0 1 12-12h26M252 24h26a12 12 0 0 1 12 12v26M290 238v26a12 12 0 0 1-12 12h-26M138 276h-26a12 12 0 0 1-12-12v-26"
      stroke={primary}
      strokeWidth={6}
      strokeLinecap="round"
    />
  </Svg>
);
