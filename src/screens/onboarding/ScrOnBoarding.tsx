import { useEffect, useRef, useState, type ComponentType } from 'react';
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store } from '@/store';
import { setApplicationOnboardingVisited } from '@/store/application';

import { BillingPicture } from './walkthrough/BillingPicture';
import { CalmPicture } from './walkthrough/CalmPicture';
import { DevicesPicture } from './walkthrough/DevicesPicture';
import { LibraryPicture } from './walkthrough/LibraryPicture';
import { SCENE, type PictureProps } from './walkthrough/Scene';

type Slide = { Picture: ComponentType<PictureProps>; header: string; text: string };

const slides = (): Slide[] => [
  { Picture: LibraryPicture, header: ovStrings.on_boarding_header, text: ovStrings.on_boarding_content_1 },
  { Picture: BillingPicture, header: ovStrings.on_boarding_header_1, text: ovStrings.on_boarding_content_2 },
  { Picture: DevicesPicture, header: ovStrings.on_boarding_header_2, text: ovStrings.on_boarding_content_3 },
  { Picture: CalmPicture, header: ovStrings.on_boarding_header_3, text: ovStrings.on_boarding_content_4 },
];
const LAST = 3;

const PANEL_SHARE = 0.38;
const CORNER = 16;

const getStarted = () => {
  store.dispatch(setApplicationOnboardingVisited(true));
  openRoute(LandingScreens.ScrLogin);
};

/** The walkthrough: four slides about what the application does. */
export function ScrOnBoarding() {
  const { width, height } = useDrawArea();
  const isStill = useReducedMotion();
  const isFocused = useScreenFocus();
  const pager = useRef<ScrollView>(null);
  const [current, setCurrent] = useState(0);
  const { header, text } = slides()[current];

  useEffect(() => void trackMarketingEvent(MarketingEvent.Onboarding_Walkthrough_Landed), []);

  /** A page is the current one as soon as half of it is in view. */
  const followPager = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const page = Math.round(nativeEvent.contentOffset.x / width);
    setCurrent(Math.min(Math.max(page, 0), LAST));
  };
  const showPage = (page: number) => pager.current?.scrollTo({ x: page * width, animated: !isStill });

  const scale = Math.min(width / SCENE.width, (height * (1 - PANEL_SHARE)) / SCENE.height);
  const counter = { height: (SCENE.height - SCENE.counter) * scale, borderTopWidth: 3 * scale };

  return (
    <View style={styles.screen}>
      <ScrollView
        ref={pager}
        horizontal
        pagingEnabled
        onScroll={followPager}
        scrollEventThrottle={16}
        style={styles.pager}
        contentContainerStyle={styles.pages}
      >
        {slides().map(({ Picture, header: name }, page) => (
          <View key={name} style={[styles.page, { width }]}>
            <View style={[styles.counter, counter]} />
            <Picture scale={scale} isRunning={isFocused && page === current} />
          </View>
        ))}
      </ScrollView>
      <View style={styles.panel}>
        {/* Room for the longest words, so that the dots stay where they are from slide to slide. */}
        <View aria-live="polite" style={[styles.words, { minHeight: width < 360 ? 97 : 76 }]}>
          <AtomText role="heading" text={header.trim()} textAlign="center" theme="headline_3" />
          <AtomText
            text={text}
            textAlign="center"
            marginTop={4}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
          />
        </View>
        <View style={styles.dots}>
          {slides().map(({ header: name }, page) => (
            <View key={name} style={[styles.dot, page === current && styles.currentDot]} />
          ))}
        </View>
        {current === LAST ? (
          <AtomButton title={ovStrings.getting_started} state="primary" onPress={getStarted} />
        ) : (
          <View style={styles.buttons}>
            <AtomText
              text={ovStrings.skip}
              theme="link"
              customStyles={styles.skip}
              onPress={() => showPage(LAST)}
            />
            <AtomButton
              title={ovStrings.btn_next}
              state="primary"
              customStyle={styles.next}
              onPress={() => showPage(current + 1)}
            />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: themeColors.blueAccentBgSec },
  pager: { flex: 1 },
  pages: { height: '100%' },
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'flex-end' },
  counter: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    borderTopColor: themeColors.secondary,
    backgroundColor: themeColors.blueBg,
  },
  panel: {
    minHeight: `${PANEL_SHARE * 100}%`,
    padding: 16,
    paddingTop: 24,
    marginTop: -CORNER,
    borderTopLeftRadius: CORNER,
    borderTopRightRadius: CORNER,
    backgroundColor: themeColors.light,
  },
  words: { flexGrow: 1, justifyContent: 'center' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 8, marginVertical: 16 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: themeColors.gray8 },
  currentDot: { width: 26, backgroundColor: themeColors.primary },
  buttons: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  skip: { paddingVertical: 16, paddingRight: 16 },
  next: { width: 168 },
});
