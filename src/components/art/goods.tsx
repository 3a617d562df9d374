/*
 * Supplies the building blocks of the drawings as SVG groups, to be placed inside a caller's
 * `Svg`. Bottles and cartons stretch to the size they are given, whereas the other objects have
 * fixed measures and are merely moved into place. Outlines are centred on the edges, so each shape
 * reaches half a stroke beyond its stated size.
 */
import { Circle, G, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';

const { secondary, light, blueBg, blueAccentBgSec } = themeColors;

/** Left upper corner and size, in the drawing's own units. */
type Box = { x: number; y: number; w: number; h: number };
/**
 * `isDark` swaps the two fills, body against cap or lower band, so that neighbours on a shelf
 * differ.
 */
type Goods = Box & { isDark?: boolean };

/** What stands on the shelves of the drawings. */
export const Bottle = ({ x, y, w, h, isDark }: Goods) => (
  <G stroke={secondary} strokeWidth={2}>
    <Rect x={x + w * 0.16} y={y} width={w * 0.68} height={h * 0.2} rx={3} fill={isDark ? light : blueBg} />
    <Rect x={x} y={y + h * 0.2} width={w} height={h * 0.8} rx={6} fill={isDark ? blueBg : light} />
    <Rect x={x} y={y + h * 0.42} width={w} height={h * 0.34} fill={blueAccentBgSec} />
  </G>
);

/**
 * A box whose lower part is a band of the other colour, drawn as a path because only its bottom
 * corners are round. The width must be at least 10 and the height at least 14, or the path folds
 * back on itself.
 */
export const Carton = ({ x, y, w, h, isDark }: Goods) => {
  // One unit inside the edge, as at the sides, so the band stops where the outline's inner half
  // begins.
  const bottom = y + h - 1;
  // The band starts at 62% of the height. At x 62, y 54 and 30 × 30 it runs from 72.6 to 83 and
  // from 63 to 91; its bottom edge is 20 long, the 28 less two corners of 4.
  const line = y + h * 0.62;
  return (
    <>
      <Rect x={x} y={y} width={w} height={h} rx={4} fill={isDark ? blueBg : light} stroke={secondary} strokeWidth={2} />
      <Path
        d={`M${x + 1} ${line}h${w - 2}V${bottom - 4}a4 4 0 0 1-4 4h${10 - w}a4 4 0 0 1-4-4z`}
        fill={isDark ? light : blueBg}
      />
    </>
  );
};

export const Shelf = ({ from, to, y }: { from: number; to: number; y: number }) => (
  <Path d={`M${from} ${y}H${to}`} stroke={secondary} strokeWidth={3} strokeLinecap="round" />
);

/** A jar of 46 × 54 and a blister strip of 66 × 36, from their left upper corners. */
export const Jar = ({ x, y }: Pick<Box, 'x' | 'y'>) => (
  <G transform={`translate(${x} ${y})`} stroke={secondary} strokeWidth={3}>
    <Rect x={6} width={34} height={12} rx={4} fill={blueBg} />
    <Rect y={10} width={46} height={44} rx={8} fill={light} />
    <Path d="M16 32h14M23 25v14" strokeWidth={4} strokeLinecap="round" />
  </G>
);

/**
 * Columns at 14, 33 and 52 leave 14 at either side of the 66, and rows at 10 and 26 leave 10 above
 * and below.
 */
export const Strip = ({ x, y }: Pick<Box, 'x' | 'y'>) => (
  <G transform={`translate(${x} ${y})`}>
    <Rect width={66} height={36} rx={7} fill={light} stroke={secondary} strokeWidth={3} />
    {[14, 33, 52].map((place) => (
      <G key={place}>
        <Circle cx={place} cy={10} r={5} fill={secondary} />
        <Circle cx={place} cy={26} r={5} fill={blueBg} />
      </G>
    ))}
  </G>
);

/** A phone of 104 × 186 that shows a bill. */
export const BillPhone = ({ x, y }: Pick<Box, 'x' | 'y'>) => (
  <G transform={`translate(${x} ${y})`} strokeLinecap="round">
    <Rect width={104} height={186} rx={16} fill={light} stroke={secondary} strokeWidth={3} />
    <Path d="M0 16A16 16 0 0 1 16 0h72a16 16 0 0 1 16 16v20H0z" fill={secondary} />
    <Path d="M15 22h38" stroke={light} strokeWidth={5} />
    <Path d="M15 54h42M77 54h12M15 86h46M77 86h12" stroke={themeColors.primary} strokeWidth={4} />
    <Path d="M15 70h32M77 70h12M15 102h28M77 102h12" stroke={blueBg} strokeWidth={4} />
    <Path d="M13 118h78" stroke={blueBg} strokeWidth={2} strokeDasharray="4 4" strokeLinecap="butt" />
    <G transform="translate(14 127) scale(.92)" stroke={secondary} strokeWidth={2.6} strokeLinejoin="round" fill="none">
      <Path d="M6 3h12M6 8h12m-12 5 8.5 8M6 13h3m0 0c6.667 0 6.667-10 0-10" />
    </G>
    <Path d="M47 139h42" stroke={secondary} strokeWidth={6} />
    <Rect x={13} y={160} width={78} height={14} rx={7} fill={themeColors.primary} />
  </G>
);

/**
 * Here `x` and `y` are the centre, not the upper corner. With its ring the mark reaches 19 each
 * way.
 */
export const DoneMark = ({ x, y }: Pick<Box, 'x' | 'y'>) => (
  <G transform={`translate(${x} ${y})`} strokeLinecap="round" strokeLinejoin="round">
    <Circle r={17} fill={themeColors.green} stroke={blueAccentBgSec} strokeWidth={4} />
    <Path d="M-7.5 .5l5.5 5.5 10-10.5" stroke={light} strokeWidth={3.5} fill="none" />
  </G>
);
