/*
 * Draws four small sample photos of a medicine pack and offers them as ready-made elements. One
 * component draws them all; its single prop decides the ground, the blur, the print on the pack
 * and the text across it. The elements are built once, when the module loads, and hold no state.
 */
import Svg, { Defs, FeGaussianBlur, Filter, G, Rect, Text } from 'react-native-svg';

import { themeColors } from '@/core/theme';

const { secondary, light, blueBg, gray2, gray4 } = themeColors;

type Flaw = 'watermark' | 'blurred' | 'blank';

/** A pack in front of a white or a coloured ground, as a good or a bad photo shows it. */
function Photo({ flaw }: { flaw?: Flaw }) {
  // Blur and fade apply to the pack alone, not to the ground. Each picture defines the filter
  // under the same id, so its definition must not depend on the flaw.
  const isBlurred = flaw === 'blurred';
  return (
    <Svg width={200} height={200} viewBox="0 0 200 200" aria-hidden>
      <Defs>
        <Filter id="unsharp">
          <FeGaussianBlur in="SourceGraphic" stdDeviation={5} />
        </Filter>
      </Defs>
      <Rect width={200} height={200} rx={12} fill={flaw ? gray2 : light} stroke={gray2} strokeWidth={2} />
      <G filter={isBlurred ? 'url(#unsharp)' : undefined} opacity={isBlurred ? 0.55 : 1}>
        <Rect x={40} y={58} width={120} height={84} rx={6} fill={light} stroke={secondary} strokeWidth={3} />
        <Rect x={42} y={114} width={116} height={26} fill={blueBg} />
        {flaw === 'blank' ? null : (
          <>
            <Text x={52} y={86} fill={secondary} fontSize={15} fontWeight="bold">
              Kelvomune
            </Text>
            <Text x={52} y={104} fill={gray4} fontSize={12}>
              500 mg Tablets
            </Text>
          </>
        )}
      </G>
      {flaw === 'watermark' ? (
        <Text
          x={100}
          y={112}
          fill={gray4}
          fontSize={26}
          fontWeight="bold"
          textAnchor="middle"
          opacity={0.75}
          rotation={-28}
          origin="100, 100"
        >
          SHOP BRAND
        </Text>
      ) : null}
    </Svg>
  );
}

/**
 * `white` is the picture without a flaw. All are hidden from screen readers, so whoever shows one
 * has to describe it in text.
 */
export const photos = {
  watermark: <Photo flaw="watermark" />,
  white: <Photo />,
  blurred: <Photo flaw="blurred" />,
  blank: <Photo flaw="blank" />,
};
