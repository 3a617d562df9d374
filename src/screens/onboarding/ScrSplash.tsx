/*
 * Shows the animated brand on a gradient for a moment, then moves on to the login or, while
 * `onBoardingVisted` is not set, to the choice of language. The timer and the looping animation
 * both follow the focus of the screen. Meanwhile the events are fetched if the store has none; the
 * way on does not wait for them.
 */
import { useEffect } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

import { Logo, LogoRing } from '@/components/art/Logo';
import { AtomText } from '@/components/AtomText';
import { useEntry } from '@/core/hooks/useEntry';
import { useLoop } from '@/core/hooks/useLoop';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { getAllEvents } from '@/core/marketing';
import { themeColors } from '@/core/theme';
import { rootNavigate } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store } from '@/store';

/**
 * In milliseconds, counted from the moment the screen gains focus.
 */
const SHOWN_TIME = 1000;

/** The first screen of every start: shows the brand, and chooses the way in. */
export function ScrSplash() {
  const isFocused = useScreenFocus();

  useEffect(() => {
    if (store.getState().events.length === 0) void getAllEvents();
  }, []);

  useEffect(() => {
    if (!isFocused) return;
    // Losing the focus clears the timer, so a screen that was opened over this one is not
    // navigated away from. With the focus back, the full time runs again.
    const timer = setTimeout(() => {
      // Read when the timer fires, not when it is set, so a flag that changes in between still
      // counts.
      const { onBoardingVisted } = store.getState().application;
      rootNavigate(onBoardingVisted ? LandingScreens.ScrLogin : LandingScreens.ScrLanguageSelection);
    }, SHOWN_TIME);
    return () => clearTimeout(timer);
  }, [isFocused]);

  return (
    <View style={styles.screen}>
      <Svg width="100%" height="100%" style={styles.ground} aria-hidden>
        <Defs>
          <LinearGradient id="splash" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor="#FE316A" />
            <Stop offset="1" stopColor="#832E8B" />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill="url(#splash)" />
      </Svg>
      <Brand isRunning={isFocused} />
    </View>
  );
}

const LOGO = 120;
const rise = Easing.out(Easing.cubic);

/** The logo stands where the system's own start picture showed it; its ring turns, and the name comes up below. */
function Brand({ isRunning }: { isRunning: boolean }) {
  const turn = useLoop(2400, { isRunning });
  const entry = useEntry(450, rise);

  // One value drives the ring and the halo. At 0.5 the ring stands at 180 degrees, and the halo
  // has 1.6 times its size at an opacity of 0.15. The jump from 1 back to 0 does not show: 360
  // degrees look like 0, and the halo has faded out by then.
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  const scale = turn.interpolate({ inputRange: [0, 1], outputRange: [1, 2.2] });
  const fade = turn.interpolate({ inputRange: [0, 1], outputRange: [0.3, 0] });
  // The name fades in while it rises. When `entry` is 0.875, which the cubic easing reaches at
  // half the time, 3 of the 24 points are left to go.
  const translateY = entry.interpolate({ inputRange: [0, 1], outputRange: [24, 0] });
  return (
    <View style={styles.logo}>
      <Animated.View style={[styles.halo, { opacity: fade, transform: [{ scale }] }]} />
      <View>
        <Logo size={LOGO} isBare />
      </View>
      <Animated.View style={[styles.ring, { transform: [{ rotate }] }]}>
        <Svg width={LOGO} height={LOGO} viewBox="0 0 48 48">
          <LogoRing />
        </Svg>
      </Animated.View>
      <Animated.View style={[styles.name, { opacity: entry, transform: [{ translateY }] }]}>
        <AtomText
          text="Orvanta"
          textAlign="center"
          fontProperty={{ fontTheme: 'headline_0', customStyle: { color: themeColors.light } }}
        />
      </Animated.View>
    </View>
  );
}

/**
 * Ring, halo and name are positioned absolutely, so only the logo itself takes part in the
 * centring. The name's box reaches 60 beyond the logo on both sides, which makes it 240 wide, and
 * starts 24 below it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  ground: { position: 'absolute' },
  logo: { width: LOGO, height: LOGO },
  halo: { position: 'absolute', inset: 0, borderRadius: 35, backgroundColor: themeColors.light },
  ring: { position: 'absolute' },
  name: { position: 'absolute', top: LOGO + 24, left: -60, right: -60 },
});
