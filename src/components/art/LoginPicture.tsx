/*
 * Composes a decorative scene from the shared goods, painted from back to front: background,
 * shelves, wares, counter, then what stands on it. "slice" fills the given size and crops the
 * overflow evenly: at 390 × 514 the scale is 2 and 195 are cut off left and right. Wares end 2
 * units above their shelf's line (46 + 38 = 84 for 86), while phone and jar end on the counter at
 * 222 (36 + 186, 168 + 54).
 */
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';

import { BillPhone, Bottle, Carton, DoneMark, Jar, Shelf, Strip } from './goods';

const { secondary, light, blueBg, blueAccentBgSec } = themeColors;

/** A pharmacy's counter with a bill on the phone. */
export const LoginPicture = ({ width, height }: { width: number; height: number }) => (
  <Svg width={width} height={height} viewBox="0 0 390 257" preserveAspectRatio="xMidYMid slice" aria-hidden>
    <Rect width={390} height={257} fill={blueAccentBgSec} />
    <Circle cx={195} cy={140} r={112} fill={light} opacity={0.55} />
    <Shelf from={20} to={128} y={86} />
    <Shelf from={262} to={370} y={86} />
    <Shelf from={20} to={112} y={154} />
    <Shelf from={278} to={370} y={154} />
    <Bottle x={30} y={46} w={24} h={38} />
    <Carton x={62} y={54} w={30} h={30} />
    <Bottle x={100} y={52} w={20} h={32} isDark />
    <Carton x={272} y={50} w={26} h={34} isDark />
    <Bottle x={306} y={44} w={26} h={40} />
    <Carton x={340} y={58} w={22} h={26} />
    <Carton x={30} y={122} w={34} h={30} isDark />
    <Bottle x={72} y={116} w={24} h={36} />
    <Bottle x={292} y={118} w={22} h={34} isDark />
    <Carton x={322} y={124} w={38} h={28} />
    <Rect y={222} width={390} height={35} fill={blueBg} />
    <Path d="M0 222h390" stroke={secondary} strokeWidth={3} />
    <BillPhone x={143} y={36} />
    <DoneMark x={248} y={66} />
    <Jar x={78} y={168} />
    <G transform="rotate(-9 296 200)">
      <Strip x={268} y={182} />
    </G>
  </Svg>
);
