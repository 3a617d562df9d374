/*
 * Draws a strip that leads to the help search and, below it, a picture that leads to the page
 * about the desktop application. Both presses go through open, which enters the "more" stack. The
 * picture comes from the promotion banners that HomeDashboardCarousel stores, so it can appear
 * later than the strip, or not at all.
 */
import { Image, StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

const open = (screen: RouteName) => navigateToStackThenPage(RootStack.MoreStack, screen, false, { isQuickAction: true });

/** The way to the answers, and to the desktop application. */
export function HomeQuestionsBanner() {
  const { width } = useDrawArea();
  // Takes the second entry of the stored list by position, without the carousel's filter for
  // current banners. Reordering that list changes this picture; a shorter list, or an entry
  // without an image address, leaves the strip alone.
  const desktop = useAppSelector((state) => state.home.promotion_banners?.[1]);
  // The circles come first among the strip's children, so text and arrow are drawn over them. The
  // picture's height follows the draw area, 108 at a width of 360. Its image has an empty alt
  // because the pressable around it carries the label.
  return (
    <View style={styles.block}>
      <AtomPressable onPress={() => open(MoreScreens.ScrHelpAndSupportSearch)} style={styles.questions}>
        <Svg width={160} height={48} viewBox="0 0 160 48" style={styles.ground}>
          <Circle cx={40} cy={52} r={38} fill={themeColors.blueBg} opacity={0.5} />
          <Circle cx={108} cy={2} r={30} fill={themeColors.blueBg} opacity={0.5} />
        </Svg>
        <AtomText
          text={ovStrings.dashboard.got_any_questions}
          fontProperty={{ fontTheme: 'headline_4' }}
          customStyles={styles.text}
        />
        <AtomText text={ovStrings.dashboard.ask_here} fontProperty={LINK_FONT} />
        <RowArrow size={20} color={themeColors.secondary} />
      </AtomPressable>
      {desktop?.image_url ? (
        <AtomPressable
          aria-label={ovStrings.dashboard.use_ov_desktop}
          onPress={() => open(MoreScreens.ScrOrvantaOnDesktop)}
          style={[styles.picture, { height: 0.3 * width }]}
        >
          <Image source={{ uri: desktop.image_url }} resizeMode="cover" alt="" style={styles.whole} />
        </AtomPressable>
      ) : null}
    </View>
  );
}

/**
 * The ground is positioned absolutely and takes no room from the text in the row. The circles
 * reach beyond the strip's height of 48, the first from 14 to 90, so overflow must stay hidden; in
 * the picture it rounds the image's corners.
 */
const styles = StyleSheet.create({
  block: { gap: 12, paddingHorizontal: 16 },
  questions: {
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: themeColors.blueAccentBgSec,
  },
  ground: { position: 'absolute', right: 0 },
  text: { flex: 1 },
  picture: { borderRadius: 12, overflow: 'hidden' },
  whole: { width: '100%', height: '100%' },
});
