/*
 * Draws one scene in two layers: the box and the phone stand still, while the red reading line and
 * the bill move above them. Both moving parts follow the same `progress`, so their stops can be
 * compared directly: the line has gone down once by 0.25, and the bill starts to appear after 0.3.
 */
import { G, Path, Rect } from 'react-native-svg';

import { BillPhone, DoneMark } from '@/components/art/goods';
import { useLoop } from '@/core/hooks/useLoop';
import { themeColors } from '@/core/theme';

import { Moving, Scene, type PictureProps } from './Scene';

const { secondary, light, blueBg, primary, red } = themeColors;

/** A box whose barcode is read, and the bill that goes from the phone to the customer. */
export function BillingPicture({ scale, isRunning }: PictureProps) {
  // At 0.6 the bill stands in its place and is fully seen, while at 0 it is transparent. It is
  // transparent at 1 as well, which hides its jump back by 30 and 40 units when the loop starts
  // over.
  const progress = useLoop(4000, { isRunning, rest: 0.6 });
  // The line is drawn at 204 + 3 = 207 and goes down 62 units to 269, so it crosses the bars,
  // which reach from 218 to 254. If the bars are moved, its `at` or its stops have to follow.
  return (
    <Scene
      scale={scale}
      moving={
        <>
          <Moving
            scale={scale}
            at={[40, 204, 112, 6]}
            progress={progress}
            stops={[{ at: 0 }, { at: 0.25, y: 62 }, { at: 0.5 }, { at: 0.75, y: 62 }, { at: 1 }]}
          >
            <Path d="M3 3h106" stroke={red} strokeWidth={4} strokeLinecap="round" />
          </Moving>
          <Moving
            scale={scale}
            at={[44, 52, 122, 92]}
            progress={progress}
            stops={[
              { at: 0, x: 30, y: 40, opacity: 0 },
              { at: 0.3, x: 30, y: 40, opacity: 0 },
              { at: 0.5 },
              { at: 0.9 },
              { at: 1, opacity: 0 },
            ]}
          >
            <Path
              d="M18 6h72a14 14 0 0 1 14 14v34a14 14 0 0 1-14 14h-4l8 16-24-16H18A14 14 0 0 1 4 54V20A14 14 0 0 1 18 6z"
              fill={light}
              stroke={secondary}
              strokeWidth={3}
              strokeLinejoin="round"
            />
            <G strokeWidth={4} strokeLinecap="round">
              <Path d="M20 24h34M20 50h22" stroke={primary} />
              <Path d="M20 37h46M56 50h14" stroke={blueBg} />
            </G>
            <DoneMark x={100} y={22} />
          </Moving>
        </>
      }
    >
      <Path d="M36 186l14-16h92l14 16z" fill={blueBg} stroke={secondary} strokeWidth={3} strokeLinejoin="round" />
      <Rect x={36} y={186} width={120} height={114} rx={6} fill={light} stroke={secondary} strokeWidth={3} />
      <Path
        d="M58 218v36M66 218v36M78 218v36M92 218v36M100 218v36M112 218v36M124 218v36M134 218v36"
        stroke={primary}
        strokeWidth={4}
      />
      <Path d="M72 218v36M86 218v36M106 218v36M118 218v36" stroke={primary} strokeWidth={2} />
      <Path d="M58 280h76" stroke={blueBg} strokeWidth={5} strokeLinecap="round" />
      <BillPhone x={184} y={114} />
    </Scene>
  );
}
