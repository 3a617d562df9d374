/*
 * Draws the application's logo as a dark rounded square with a two-toned ring, alone or beside the
 * name. The ring is exported as a bare group, so it needs an `Svg` with the same 48-unit viewBox
 * around it.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { G, Path, Rect } from 'react-native-svg';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

const { secondary, light, blueBg } = themeColors;

/** The ring in the logo, in two halves, for a viewBox of 48. */
export const LogoRing = () => (
  <G fill="none" strokeWidth={7}>
    <Path d="M15.5 32.5A12 12 0 0 1 32.5 15.5" stroke={light} />
    <Path d="M32.5 15.5A12 12 0 0 1 15.5 32.5" stroke={blueBg} />
  </G>
);

type Props = { size?: number; /** Without the ring, for one that turns. */ isBare?: boolean };

/**
 * The viewBox stays at 48 whatever the size, so 96 simply doubles square and ring, corners and
 * stroke included.
 */
export const Logo = ({ size = 48, isBare }: Props) => (
  <Svg width={size} height={size} viewBox="0 0 48 48" role="img" aria-label="Orvanta">
    <Rect width={48} height={48} rx={14} fill={secondary} />
    {!isBare && <LogoRing />}
  </Svg>
);

export const LogoWithName = () => (
  <View style={styles.row}>
    <Logo />
    <AtomText text="Orvanta" fontProperty={{ fontTheme: 'headline_1', customStyle: { color: secondary } }} />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 },
});
