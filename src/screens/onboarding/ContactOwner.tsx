/*
 * Shows a centred picture, a heading, an explanation and one button, for users who have reached
 * the login limit. It holds no state and makes no request: a press goes straight to `onTryAgain`,
 * and the caller decides what trying again means. The measured width only sizes the picture.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * The drawing relies on paint order, since later shapes cover earlier ones. The light box that
 * starts at y 104 hides the ends of the arc, which reach down to 106.
 */
const { secondary, light, blueBg, blueAccentBgSec, red } = themeColors;

/** For users who may not log out devices themselves. */
export function ContactOwner({ onTryAgain }: { onTryAgain: () => void }) {
  // The picture keeps the 270 by 200 ratio of its view box inside a height of 216. At width 360 it
  // gets 252, a scale of about 0.93; above roughly 417 the height becomes the limit instead. The
  // figures at x 53 and 217 sit on the middles of the outer rectangles, such as 22 + 62 / 2.
  const { width } = useDrawArea();
  return (
    <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
      <View style={styles.picture}>
        <Svg width={width * 0.7} height="100%" viewBox="0 0 270 200" aria-hidden>
          <Circle cx={135} cy={100} r={96} fill={blueAccentBgSec} />
          <G stroke={secondary} strokeWidth={3}>
            <Rect x={22} y={62} width={62} height={112} rx={10} fill={light} />
            <Rect x={186} y={62} width={62} height={112} rx={10} fill={light} />
            <Rect x={98} y={38} width={74} height={136} rx={12} fill={blueBg} />
            <Path d="M44 74h18M208 74h18M124 52h22" strokeLinecap="round" />
            <Path d="M119 106V94a16 16 0 0 1 32 0v12" fill="none" strokeWidth={6} />
            <Rect x={110} y={104} width={50} height={38} rx={7} fill={light} />
          </G>
          <Path d="M135 118v10" stroke={secondary} strokeWidth={6} strokeLinecap="round" />
          {[53, 217].map((x) => (
            <G key={x}>
              <Circle cx={x} cy={112} r={12} fill={blueBg} />
              <Path d={`M${x - 18} 148a18 18 0 0 1 36 0z`} fill={blueBg} />
            </G>
          ))}
          <Circle cx={172} cy={44} r={17} fill={red} stroke={blueAccentBgSec} strokeWidth={4} />
          <Path d="M166 38l12 12M178 38l-12 12" stroke={light} strokeWidth={3.5} strokeLinecap="round" />
        </Svg>
      </View>
      <AtomText role="heading" text={ovStrings.login_limit} textAlign="center" theme="headline_2" />
      <AtomText text={ovStrings.login_limit_text} textAlign="center" theme="headline_5" marginTop={8} />
      <View style={styles.button}>
        <AtomButton title="Try Again" state="outline" onPress={onTryAgain} />
      </View>
    </ScrollView>
  );
}

/**
 * `flexGrow` lets short content fill the screen and be centred, while taller content still
 * scrolls. The button stretches on its own because the container centres its children.
 */
const styles = StyleSheet.create({
  scroll: { flex: 1 },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 16 },
  picture: { height: 216, marginBottom: 24 },
  button: { alignSelf: 'stretch', marginTop: 16 },
});
