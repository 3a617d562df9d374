/*
 * Draws two decorative pictures, a pharmacy and a delivery van, as vectors on one common
 * background. Both hand their shapes to Frame, which puts a tinted disc behind them and a ground
 * line in front. All shapes share Frame's 144 by 112 coordinate grid, so whatever stands on the
 * ground has to end near y 104. The goods from the art components are placed on the same grid.
 */
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';

import { Bottle, Carton, Shelf } from '@/components/art/goods';
import { themeColors } from '@/core/theme';

/**
 * Read once when the module loads, so both pictures draw their outlines and fills from the same
 * four theme colours.
 */
const { secondary, light, blueBg, blueAccentBgSec } = themeColors;

/**
 * The order of the children is the order of painting: the disc lies under the picture, and the
 * ground line covers the lower edge of what stands on it. The shop's wall ends exactly there (34 +
 * 70 = 104), and the van's wheels reach 103 before their stroke is added (93 + 10). The width and
 * height of 100% leave the size to the parent, while the viewBox keeps the proportions. Screen
 * readers pass over the picture because of aria-hidden.
 */
const Frame = ({ children }: { children: React.ReactNode }) => (
  <Svg width="100%" height="100%" viewBox="0 0 144 112" aria-hidden>
    <Circle cx={72} cy={56} r={54} fill={blueAccentBgSec} />
    {children}
    <Path d="M6 104H138" stroke={secondary} strokeWidth={3} strokeLinecap="round" />
  </Svg>
);

/** A pharmacy with its awning. */
export const RetailerPicture = () => (
  <Frame>
    <Rect x={26} y={34} width={92} height={70} fill={light} stroke={secondary} strokeWidth={3} />
    <Shelf from={36} to={76} y={88} />
    <Bottle x={40} y={64} w={13} h={23} />
    <Bottle x={58} y={60} w={14} h={27} isDark />
    <Rect x={86} y={60} width={22} height={44} rx={3} fill={blueBg} stroke={secondary} strokeWidth={3} />
    <G stroke={secondary} strokeWidth={3} strokeLinejoin="round">
      <Path
        d="M26 18h92l8 22a10 10 0 0 1-20 2 11 11 0 0 1-22 0 12 12 0 0 1-24 0 11 11 0 0 1-22 0 10 10 0 0 1-20-2z"
        fill={light}
      />
      <Path d="M49 18h15l-4 24a11 11 0 0 1-22 0zM80 18h15l11 24a11 11 0 0 1-22 0z" fill={blueBg} />
    </G>
  </Frame>
);

/** A van that brings cartons. */
export const DistributorPicture = () => (
  <Frame>
    <Carton x={16} y={30} w={32} h={28} />
    <Carton x={52} y={22} w={32} h={36} isDark />
    <G stroke={secondary} strokeWidth={3} strokeLinejoin="round">
      <Path d="M10 58h78v34H10z" fill={light} />
      <Path d="M88 42h22l20 24v26H88z" fill={blueBg} />
      <Path d="M97 51h10l11 14H97z" fill={light} />
      <Circle cx={34} cy={93} r={10} fill={light} />
      <Circle cx={108} cy={93} r={10} fill={light} />
    </G>
    <Path d="M22 75h36" stroke={blueBg} strokeWidth={6} strokeLinecap="round" />
  </Frame>
);
