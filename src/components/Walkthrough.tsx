/*
 * Shows slides in a sideways pager above a panel with the current slide's words, its dots and its
 * buttons. The scroll position leads: buttons merely scroll the pager, `followPager` turns the
 * offset into `current`, and the words, dots and buttons follow from that. "Skip" goes to the last
 * slide, where the one button that calls `onDone` stands.
 */
import { useEffect, useRef, useState, type ReactElement, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomButton } from './AtomButton';
import { AtomText } from './AtomText';

/**
 * The header is also the React key of the page and of its dot, so no two slides may share one.
 */
export type Slide = { header: string; text: string };

type Props = {
  /**
   * Must hold at least one slide, since the header and text of `slides[0]` are read on the first
   * render.
   */
  slides: Slide[];
  /** Fills the pager. */
  renderPicture: (page: number, isCurrent: boolean) => ReactElement;
  /** On the last slide, in place of "Skip" and "Next". */
  lastButton: string;
  onDone: () => void;
  /** Stands above the pager. */
  header?: ReactNode;
};

/**
 * The panel's least share of the height, written as "38%" in the styles. Longer words may make it
 * taller, at the pager's cost.
 */
const PANEL_SHARE = 0.38;
export const PICTURE_SHARE = 1 - PANEL_SHARE;
/**
 * Serves as radius and as negative top margin: the panel slides 16 up over the pager, so the
 * picture shows behind its rounded corners and loses its lowest 16 to the panel.
 */
const CORNER = 16;

/** Slides that show what the application does. */
export function Walkthrough({ slides, renderPicture, lastButton, onDone, header: top }: Props) {
  const { width } = useDrawArea();
  const isStill = useReducedMotion();
  const pager = useRef<ScrollView>(null);
  const [current, setCurrent] = useState(0);
  const last = slides.length - 1;
  const { header, text } = slides[current];

  // Runs once per mount. `void` drops what the call returns, because React takes an effect's
  // return value for a cleanup function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Onboarding_Walkthrough_Landed), []);

  /** A page is the current one as soon as half of it is in view. */
  const followPager = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    // With a width of 360, an offset of 179 still gives page 0 and 180 gives page 1.
    const page = Math.round(nativeEvent.contentOffset.x / width);
    // Scrolling can overshoot either end. Without the limits `slides[current]` could be undefined
    // and the render would throw; with three slides, page 3 becomes 2.
    setCurrent(Math.min(Math.max(page, 0), last));
  };
  // Leaves `current` alone; the scroll events it causes update it. Under reduced motion the pager
  // jumps instead of gliding.
  const showPage = (page: number) => pager.current?.scrollTo({ x: page * width, animated: !isStill });

  return (
    <View style={styles.screen}>
      {top}
      <ScrollView
        ref={pager}
        horizontal
        pagingEnabled
        onScroll={followPager}
        scrollEventThrottle={16}
        style={styles.pager}
        contentContainerStyle={styles.pages}
      >
        {slides.map(({ header: name }, page) => (
          <View key={name} style={[styles.page, { width }]}>
            {renderPicture(page, page === current)}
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
          {slides.map(({ header: name }, page) => (
            <View key={name} style={[styles.dot, page === current && styles.currentDot]} />
          ))}
        </View>
        {current === last ? (
          <AtomButton title={lastButton} state="primary" onPress={onDone} />
        ) : (
          <View style={styles.buttons}>
            <AtomText text={ovStrings.skip} theme="link" customStyles={styles.skip} onPress={() => showPage(last)} />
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
