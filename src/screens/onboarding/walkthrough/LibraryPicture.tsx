/*
 * Draws three still shelves of goods and moves a magnifier over them in a layer of its own. The
 * stops lead it along the first shelf to the right, along the second to the left and along the
 * third to the right again, then straight back to the start, so the loop closes without a jump.
 */
import { Circle, Path } from 'react-native-svg';

import { Bottle, Carton, Jar, Shelf, Strip } from '@/components/art/goods';
import { useLoop } from '@/core/hooks/useLoop';
import { themeColors } from '@/core/theme';

import { Moving, Scene, type PictureProps } from './Scene';

const { secondary, light } = themeColors;

/** Shelves full of medicines, and a magnifier that looks through them. */
export function LibraryPicture({ scale, isRunning }: PictureProps) {
  const progress = useLoop(7000, { isRunning });
  // Bottles and cartons end 2 units above their shelf, so `y` plus `h` is 88, 156 or 224 for
  // shelves at 90, 158 and 226; a new height needs a new `y`. The middle of the lens starts at 22
  // + 34 = 56, and the shifts of 70 and 138 bring it to 126 and 194, level with the goods of the
  // lower shelves.
  return (
    <Scene
      scale={scale}
      moving={
        <Moving
          scale={scale}
          at={[52, 22, 84, 84]}
          progress={progress}
          stops={[
            { at: 0 },
            { at: 0.25, x: 130 },
            { at: 0.35, x: 130, y: 70 },
            { at: 0.6, x: -10, y: 70 },
            { at: 0.7, x: 20, y: 138 },
            { at: 0.85, x: 110, y: 138 },
            { at: 1 },
          ]}
        >
          <Circle cx={34} cy={34} r={29} fill={light} fillOpacity={0.45} stroke={secondary} strokeWidth={5} />
          <Path d="M57 57l18 18" stroke={secondary} strokeWidth={9} strokeLinecap="round" />
          <Path d="M18 30a17 17 0 0 1 10-13" stroke={light} strokeWidth={4} strokeLinecap="round" fill="none" />
        </Moving>
      }
    >
      <Shelf from={28} to={292} y={90} />
      <Bottle x={42} y={46} w={26} h={42} />
      <Carton x={78} y={54} w={36} h={34} isDark />
      <Bottle x={124} y={52} w={22} h={36} isDark />
      <Carton x={158} y={46} w={28} h={42} />
      <Bottle x={198} y={44} w={28} h={44} />
      <Carton x={238} y={60} w={40} h={28} isDark />
      <Shelf from={28} to={292} y={158} />
      <Carton x={40} y={122} w={40} h={34} />
      <Bottle x={92} y={114} w={26} h={42} isDark />
      <Bottle x={126} y={120} w={22} h={36} />
      <Carton x={160} y={116} w={30} h={40} isDark />
      <Carton x={198} y={126} w={36} h={30} />
      <Bottle x={248} y={112} w={28} h={44} />
      <Shelf from={28} to={292} y={226} />
      <Bottle x={44} y={182} w={26} h={42} isDark />
      <Carton x={80} y={188} w={30} h={36} />
      <Carton x={116} y={196} w={38} h={28} isDark />
      <Bottle x={168} y={180} w={28} h={44} />
      <Bottle x={206} y={188} w={22} h={36} isDark />
      <Carton x={242} y={184} w={32} h={40} />
      <Jar x={56} y={246} />
      <Strip x={206} y={264} />
    </Scene>
  );
}
