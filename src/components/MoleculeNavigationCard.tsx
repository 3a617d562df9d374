/*
 * Stacks three layers in a card of fixed height: a drawn banner at the back, the two texts on the
 * left, and an icon or arrow on the right. The banner is sized by the draw area and cut off by the
 * card, while the texts and the icon are placed by the card itself.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';

type Props = {
  header?: string;
  details?: string;
  /**
   * Only null or undefined brings the arrow; `false` from a condition leaves the place empty.
   */
  icon?: ReactNode;
  bannerColor?: string;
  /**
   * Applied after the card's own style, so it can override the height or width.
   */
  customStyle?: StyleProp<ViewStyle>;
};

/** A coloured banner that leads somewhere. It takes no presses itself: wrap it in an `AtomPressable`. */
export function MoleculeNavigationCard({ header, details, icon, bannerColor = themeColors.primary, customStyle }: Props) {
  // The factor 0.4 is the viewBox's own ratio, 156 / 390, so the drawing fills its width
  // undistorted. At a width of 390 it is 156 high and the card shows the top 92; from a width of
  // 230 on it covers that height.
  const { width } = useDrawArea();
  return (
    <View style={[styles.card, customStyle]}>
      <View style={styles.banner}>
        <Svg width={width} height={0.4 * width} viewBox="0 0 390 156" aria-hidden>
          <Rect width={390} height={156} fill={bannerColor} />
          <Circle cx={352} cy={10} r={92} fill={themeColors.translucentBorder} opacity={0.5} />
          <Path d="M0 92c60-34 116 12 178-8s96-52 212-30v102H0z" fill={themeColors.translucentBorder} opacity={0.35} />
        </Svg>
      </View>
      <View style={styles.texts}>
        <AtomText
          text={header}
          numberOfLines={2}
          fontProperty={{
            fontTheme: 'headline_4',
            customStyle: { color: themeColors.light, fontFamily: themeFontFamily.semi_bold },
          }}
        />
        <AtomText
          text={details}
          numberOfLines={2}
          fontProperty={{ fontTheme: 'headline_5', customStyle: { color: themeColors.light } }}
        />
      </View>
      <View style={styles.icon}>
        {icon ?? (
          <View style={styles.arrow}>
            <ArrowRight size={24} color={themeColors.light} />
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * The texts take 80% of the width to stay clear of the icon: in a card 390 wide 78 remain, and the
 * arrow needs 40 plus its 16 from the edge.
 */
const styles = StyleSheet.create({
  card: { width: '100%', height: 92, justifyContent: 'center', overflow: 'hidden' },
  banner: { position: 'absolute', top: 0, left: 0 },
  texts: { width: '80%', padding: 16 },
  icon: { position: 'absolute', right: 16, top: 0, bottom: 0, justifyContent: 'center' },
  arrow: {
    width: 40,
    height: 40,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: themeColors.lightBorder,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
