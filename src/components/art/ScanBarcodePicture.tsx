/*
 * Draws a bottle and a box on a tinted ground, with the box's barcode enlarged inside a scanning
 * frame. It fills its container but keeps the proportions of 390 × 300, so a container of another
 * shape shows bare strips beside the tinted ground.
 */
import Svg, { G, Path, Rect } from 'react-native-svg';

import { themeColors } from '@/core/theme';

const { secondary, blueBg, blueAccentBgSec, light, primary } = themeColors;

/**
 * Nine upright bars, each 34 high, at uneven distances. The closest stand 4 apart, so the stroke
 * of 3 leaves a gap of 1; a thicker stroke would soon merge them. They centre on (233, 175), as do
 * the frame's corners and the scanning line, and the group's shift by (-2, 16) moves all three
 * together.
 */
const BARS = 'M206 158v34M213 158v34M217 158v34M226 158v34M231 158v34M238 158v34M247 158v34M251 158v34M260 158v34';

/** Where the barcode of a medicine stands: on the narrow side of its box, and at the foot of a bottle's label. */
export const ScanBarcodePicture = () => (
  <Svg
    width="100%"
    height="100%"
    viewBox="0 0 390 300"
    fill="none"
    role="img"
    aria-label="The barcode on a medicine's box and bottle"
  >
    <Rect width={390} height={300} fill={blueAccentBgSec} />
    <G stroke={secondary} strokeWidth={3} strokeLinejoin="round" strokeLinecap="round">
      <Rect x={66} y={56} width={48} height={22} rx={5} fill={blueBg} />
      <Path d="M58 96c0-10 8-10 8-18h48c0 8 8 8 8 18v140a10 10 0 0 1-10 10H68a10 10 0 0 1-10-10z" fill={light} />
      <Path d="M58 118h64v96H58z" fill={blueBg} />
      <Path d="M160 116l28-26h158l-28 26z" fill={light} />
      <Path d="M318 116l28-26v130l-28 26z" fill={blueBg} />
      <Path d="M160 116h158v130H160z" fill={light} />
    </G>
    <Path d="M176 134h70M176 146h44" stroke={primary} strokeWidth={5} strokeLinecap="round" />
    <Rect x={70} y={182} width={40} height={22} rx={2} fill={light} />
    <Path d="M75 186v14M79 186v14M84 186v14M88 186v14M94 186v14M98 186v14M104 186v14" stroke={primary} strokeWidth={2} />
    <G transform="translate(-2 16)">
      <Path d={BARS} stroke={primary} strokeWidth={3} />
      <G stroke={secondary} strokeWidth={4} strokeLinecap="round" strokeLinejoin="round">
        <Path d="M194 160v-10h12M260 150h12v10M272 190v10h-12M206 200h-12v-10" />
        <Path d="M186 175h94" strokeWidth={2.5} />
      </G>
    </G>
  </Svg>
);
