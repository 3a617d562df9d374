/*
 * Draws a still cup, a carton and a bottle, with a shield and steam moving above them as layers of
 * their own. One `progress` drives both: the shield rises 8 units by the middle and comes back,
 * while the steam appears, drifts upwards and fades.
 */
import { Circle, G, Path, Rect } from 'react-native-svg';

import { Bottle, Carton, DoneMark } from '@/components/art/goods';
import { useLoop } from '@/core/hooks/useLoop';
import { themeColors } from '@/core/theme';

import { Moving, Scene, type PictureProps } from './Scene';

const { secondary, light, blueBg } = themeColors;

/** A shield over the stock, and time for a cup of tea. */
export function CalmPicture({ scale, isRunning }: PictureProps) {
  // At 0.5 the shield is at its highest and the steam is fully seen; at 0 the steam would be
  // missing. The steam ends 16 units above its place and starts 12 below it, a jump that is not
  // seen because its opacity is 0 at both ends.
  const progress = useLoop(4000, { isRunning, rest: 0.5 });
  // The order of drawing matters: the right half of the shield is painted over the whole one, and
  // the cup covers the inner part of the ring that forms its handle.
  return (
    <Scene
      scale={scale}
      moving={
        <>
          <Moving scale={scale} at={[94, 30, 132, 156]} progress={progress} stops={[{ at: 0 }, { at: 0.5, y: -8 }, { at: 1 }]}>
            <G stroke={secondary} strokeWidth={4} strokeLinejoin="round">
              <Path d="M66 6l56 20v46c0 38-24 62-56 78-32-16-56-40-56-78V26z" fill={light} />
              <Path d="M66 6l56 20v46c0 38-24 62-56 78z" fill={blueBg} />
            </G>
            <Path
              d="M40 78l18 18 36-38"
              fill="none"
              stroke={secondary}
              strokeWidth={10}
              strokeLinecap="round"
              strokeLinejoin="round"
            />
          </Moving>
          <Moving
            scale={scale}
            at={[52, 190, 48, 44]}
            progress={progress}
            stops={[{ at: 0, y: 12, opacity: 0 }, { at: 0.4 }, { at: 0.6, y: -4 }, { at: 1, y: -16, opacity: 0 }]}
          >
            <Path
              d="M14 40c-8-10 8-16 0-28M32 40c-8-10 8-16 0-28"
              fill="none"
              stroke={secondary}
              strokeWidth={3}
              strokeLinecap="round"
            />
          </Moving>
        </>
      }
    >
      <G stroke={secondary} strokeWidth={3}>
        <Circle cx={108} cy={262} r={11} fill="none" strokeWidth={5} />
        <Path d="M44 242h62v30a18 18 0 0 1-18 18H62a18 18 0 0 1-18-18z" fill={light} />
        <Path d="M45 256h60v16a17 17 0 0 1-17 17H62a17 17 0 0 1-17-17z" fill={blueBg} strokeWidth={0} />
        <Rect x={32} y={290} width={86} height={9} rx={4.5} fill={light} />
      </G>
      <Carton x={190} y={246} w={46} h={53} />
      <Bottle x={246} y={230} w={42} h={69} isDark />
      <DoneMark x={236} y={242} />
    </Scene>
  );
}
