/*
 * Draws two social network marks as outlines on a 24-unit grid that scales to the given size,
 * hidden from screen readers.
 */
import Svg, { Circle, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';

const line = {
  fill: 'none',
  stroke: themeColors.secondary,
  strokeWidth: 2,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
} as const;

export const FacebookIcon = ({ size = 32 }: { size?: number }) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
    <Circle cx={12} cy={12} r={10} {...line} />
    <Path d="M15.500 7.500H14a2 2 0 0 0-2 2V22M9 13h5.500" {...line} />
  </Svg>
);

/**
 * The last path is almost without length; its round caps turn it into a dot.
 */
export const InstagramIcon = ({ size = 32 }: { size?: number }) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
    <Rect x={2} y={2} width={20} height={20} rx={5} {...line} />
    <Circle cx={12} cy={12} r={4} {...line} />
    <Path d="M17.500 6.500h.01" {...line} />
  </Svg>
);
