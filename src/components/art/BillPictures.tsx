/*
 * Draws two sample bills as line art, each with a highlighted box around the place where the tax
 * details stand. Both share one frame and one label style, and in both the sheet's outline is open
 * at the bottom edge of the viewBox, so the paper seems to run on below.
 */
import Svg, { G, Path, Rect, Text } from 'react-native-svg';

import { themeColors, themeFontFamily } from '@/core/theme';

const { secondary, blueBg, light, primary, textHighlight } = themeColors;

const label = { fill: secondary, fontFamily: themeFontFamily.semi_bold, fontSize: 12 };

/**
 * "xMidYMax meet" keeps the whole drawing in view and sets it on the bottom edge, where the open
 * outline has to end. In a space of 358 × 360 it stays 180 high and leaves the upper 180 empty.
 * `as const` keeps values such as "img" as literal types, which the spread into `Svg` needs.
 */
const picture = {
  width: '100%',
  height: '100%',
  viewBox: '0 0 358 180',
  preserveAspectRatio: 'xMidYMax meet',
  fill: 'none',
  role: 'img',
} as const;

/** Where a bill shows its GST number: below the name of who wrote it. */
export const GstBillPicture = () => (
  <Svg {...picture} aria-label="A bill with the GST number below its heading">
    <Path d="M79 180V32a8 8 0 0 1 8-8h184a8 8 0 0 1 8 8v148" fill={light} stroke={secondary} strokeWidth={3} />
    <Rect x={99} y={62} width={160} height={28} rx={6} fill={textHighlight} stroke={secondary} strokeWidth={2} />
    <Text x={109} y={80} {...label}>
      GST No.
    </Text>
    <G strokeLinecap="round" strokeWidth={7}>
      <Path d="M103 45h84" stroke={secondary} />
      <Path d="M168 76h80" stroke={primary} />
      <Path d="M103 112h70M231 112h24M103 134h92M231 134h24M103 156h58M231 156h24" stroke={blueBg} />
    </G>
  </Svg>
);

/** Where a purchase invoice shows its tax: a column of GST amounts. */
export const PurchaseInvoicePicture = () => (
  <Svg {...picture} aria-label="A purchase invoice with a column of GST amounts">
    <Path d="M59 180V32a8 8 0 0 1 8-8h224a8 8 0 0 1 8 8v148" fill={light} stroke={secondary} strokeWidth={3} />
    <Rect x={173} y={60} width={52} height={104} rx={6} fill={textHighlight} stroke={secondary} strokeWidth={2} />
    <Text x={186} y={79} {...label}>
      GST
    </Text>
    <G strokeLinecap="round" strokeWidth={7}>
      <Path d="M83 43h96" stroke={secondary} />
      <Path d="M83 75h48M245 75h30" stroke={secondary} />
      <Path d="M83 100h66M245 100h30M83 122h46M245 122h30M83 144h58M245 144h30" stroke={blueBg} />
      <Path d="M187 100h24M187 122h24M187 144h24" stroke={primary} />
    </G>
  </Svg>
);
