/*
 * Shows banners as a row of pages that moves on by itself while the screen is in front. The shown
 * page is the shared state: a timer sets it and scrolls the pager, and a scroll that comes to rest
 * writes it back. A drag, or a resting place the timer did not choose, stops the turning for a
 * while. Reduced motion stops it altogether.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Image, ScrollView, StyleSheet } from 'react-native';

import type { Banner } from '@/api/home';
import { AtomPressable } from '@/components/AtomPressable';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';

const STAY = 5000;
const PAUSE_AFTER_DRAG = 10_000;
const SETTLED = 150;

type Props = { banners: Banner[]; isFocused: boolean; onPress: (banner: Banner) => void };

/**
 * A width of 400 gives a height of 120.
 */
export const bannerHeight = (width: number) => 0.3 * width;

/** Pictures that turn by themselves until the user takes hold of them. */
export function TurningBanners({ banners, isFocused, onPress }: Props) {
  const { width } = useDrawArea();
  const isStill = useReducedMotion();
  const [isHeld, setIsHeld] = useState(false);
  const [page, setPage] = useState(0);
  const pager = useRef<ScrollView>(null);
  const release = useRef<ReturnType<typeof setTimeout>>(undefined);
  const settle = useRef<ReturnType<typeof setTimeout>>(undefined);

  // A new list can be shorter.
  const index = Math.min(page, Math.max(banners.length - 1, 0));
  const turns = isFocused && !isHeld && !isStill && banners.length > 1;
  // As an effect event it reads the newest index and width without restarting the timer when they
  // change. Of three pages, 0 leads to 1 with a slide, while 2 leads to 0 with a jump instead of
  // running back past all pages.
  const turn = useEffectEvent(() => {
    const next = (index + 1) % banners.length;
    pager.current?.scrollTo({ x: next * width, animated: next !== 0 });
    setPage(next);
  });
  // Each turn changes index, which runs this again and so starts the next wait. A swipe does the
  // same, so a new page gets its full stay.
  useEffect(() => {
    if (!turns) return;
    const timer = setTimeout(turn, STAY);
    return () => clearTimeout(timer);
  }, [turns, index]);
  useEffect(
    () => () => {
      clearTimeout(release.current);
      clearTimeout(settle.current);
    },
    [],
  );

  if (banners.length === 0) return null;
  // A further hold clears the earlier release, so the ten seconds count from the last one.
  const hold = () => {
    setIsHeld(true);
    clearTimeout(release.current);
    release.current = setTimeout(() => setIsHeld(false), PAUSE_AFTER_DRAG);
  };
  return (
    <ScrollView
      ref={pager}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={50}
      onScrollBeginDrag={hold}
      onScroll={({ nativeEvent: { contentOffset } }) => {
        // Each scroll event cancels the one before, so the code below runs once the offset has
        // been quiet for 150 ms.
        clearTimeout(settle.current);
        settle.current = setTimeout(() => {
          // An offset of 790 at width 400 rounds to page 2. While the width is still 0, 0 / 0
          // gives NaN, which becomes page 0.
          const shown = Math.round(contentOffset.x / width) || 0;
          // Browsers tell of no drag: where the pictures have not turned by themselves, the user has.
          if (shown !== index) hold();
          setPage(shown);
        }, SETTLED);
      }}
    >
      {banners.map((banner, place) => (
        <AtomPressable
          key={banner.image_url}
          aria-label={banner.title ?? `Offer ${place + 1} of ${banners.length}`}
          onPress={() => onPress(banner)}
          style={[styles.page, { width: width - 32, height: bannerHeight(width) }]}
        >
          <Image source={{ uri: banner.image_url }} resizeMode="cover" alt="" style={styles.picture} />
        </AtomPressable>
      ))}
    </ScrollView>
  );
}

/**
 * The two margins of 16 make up for the 32 taken off the picture's width, so a page fills exactly
 * one paging step.
 */
const styles = StyleSheet.create({
  page: { marginHorizontal: 16, borderRadius: 12, overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
});
