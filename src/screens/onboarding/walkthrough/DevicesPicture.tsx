/*
 * Draws three devices that stand still and three people above them who hop in turn. A single
 * `progress` is shared, and the `from` of each person shifts the hop within it, so no timers have
 * to be kept in step. The dashed lines between people and devices belong to the still layer and do
 * not follow the hops.
 */
import { Circle, G, Path, Rect } from 'react-native-svg';

import { useLoop } from '@/core/hooks/useLoop';
import { themeColors } from '@/core/theme';

import { Moving, Scene, type PictureProps } from './Scene';

const { secondary, light, blueBg, blueAccentBgSec, primary, green } = themeColors;

/**
 * Each hop takes 0.33 of the loop, so these starts let one begin as the last one ends: 0.33 gives
 * stops at 0, 0.33, 0.49, 0.66 and 1. Stops must ascend and stay within 1, which limits `from` to
 * 0.67. `x` is also the React key and has to differ from person to person.
 */
const people = [
  { x: 26, y: 62, color: blueBg, from: 0 },
  { x: 130, y: 26, color: secondary, from: 0.33 },
  { x: 234, y: 62, color: blueBg, from: 0.66 },
];

/** One after the other rises a little, and comes down again. */
const hop = (from: number) => [
  { at: 0 },
  ...(from > 0 ? [{ at: from }] : []),
  { at: from + 0.16, y: -10 },
  { at: from + 0.33 },
  ...(from < 0.6 ? [{ at: 1 }] : []),
];

/** Three people who work in one shop, each on a device of their own. */
export function DevicesPicture({ scale, isRunning }: PictureProps) {
  const progress = useLoop(3600, { isRunning });
  // The dashed lines start under the middle of each 60-unit figure: for the first, x is 26 + 30 =
  // 56 and y is 62 + 60 = 122. Moving someone in `people` means changing this path too. The stand
  // is drawn before the screen, which covers its upper end.
  return (
    <Scene
      scale={scale}
      moving={people.map(({ x, y, color, from }) => (
        <Moving key={x} scale={scale} at={[x, y, 60, 60]} progress={progress} stops={hop(from)}>
          <Circle cx={30} cy={30} r={27} fill={light} stroke={secondary} strokeWidth={3} />
          <Circle cx={30} cy={23} r={8} fill={color} stroke={secondary} strokeWidth={2} />
          <Path d="M14 46a16 14 0 0 1 32 0" fill={color} stroke={secondary} strokeWidth={2} strokeLinecap="round" />
        </Moving>
      ))}
    >
      <Path
        d="M56 122v40M160 86v52M264 122v40"
        stroke={secondary}
        strokeWidth={2.5}
        strokeDasharray="2 7"
        strokeLinecap="round"
      />
      <G stroke={secondary} strokeWidth={3}>
        <Path d="M148 248h24v44h-24z" fill={blueBg} />
        <Path d="M122 300a8 8 0 0 1 8-8h60a8 8 0 0 1 8 8z" fill={light} />
        <Rect x={92} y={144} width={136} height={106} rx={10} fill={light} />
        <Path d="M92 166v-12a10 10 0 0 1 10-10h116a10 10 0 0 1 10 10v12z" fill={secondary} />
        <Rect x={26} y={186} width={60} height={114} rx={11} fill={light} />
        <Path d="M26 208v-11a11 11 0 0 1 11-11h38a11 11 0 0 1 11 11v11z" fill={secondary} />
        <Rect x={234} y={186} width={60} height={114} rx={11} fill={light} />
        <Path d="M234 208v-11a11 11 0 0 1 11-11h38a11 11 0 0 1 11 11v11z" fill={secondary} />
      </G>
      <Path d="M112 234v-20M130 234v-34M148 234v-26M166 234v-44" stroke={blueBg} strokeWidth={10} />
      <Path d="M186 190h26M186 204h18M186 218h26" stroke={primary} strokeWidth={4} strokeLinecap="round" />
      <G strokeWidth={4} strokeLinecap="round">
        <Path d="M38 224h24M38 250h18M246 224h24M246 250h18" stroke={primary} />
        <Path d="M38 237h34M38 263h28M246 237h34M246 263h28" stroke={blueBg} />
      </G>
      <Rect x={38} y={276} width={36} height={10} rx={5} fill={green} />
      <Rect x={246} y={276} width={36} height={10} rx={5} fill={green} />
      <Path d="M102 155h34" stroke={blueAccentBgSec} strokeWidth={4} strokeLinecap="round" />
    </Scene>
  );
}
