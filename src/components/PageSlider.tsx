/*
 * Draws pages side by side in a slider as wide as the draw area, with a strip of thumbnails below
 * it, and keeps both on the same page. The slider's scroll position is the source of truth: its
 * scroll events set `seen`, from which `current` follows, and `current` marks a thumbnail and
 * moves the strip. A press on a thumbnail sets no state itself; it scrolls the slider, whose
 * events then do the rest. When the list of pages grows, the slider moves to the last one.
 */
import { useEffect, useRef, useState, type ReactNode } from 'react';
import { Image, ScrollView, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import X from 'lucide-react-native/icons/x';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';

type Props<Page> = {
  pages: Page[];
  /** Puts a cross on each page. */
  onRemove?: (page: Page) => void;
  /** Below each page: what else can be done with it. */
  renderActions?: (page: Page) => ReactNode;
};

/**
 * The styles and the centring sum in the effect both use these, so the strip's layout and its
 * scroll position change together.
 */
const [THUMBNAIL, GAP, SIDE] = [80, 12, 16];

/** One page after the other, and all of them small below. */
export function PageSlider<Page extends { key: string; source?: string }>(props: Props<Page>) {
  const { pages, onRemove, renderActions } = props;
  // Paging stops at multiples of the slider's own width, so the slider has to be exactly this wide
  // for `index * width` to meet a page.
  const { width } = useDrawArea();
  const isStill = useReducedMotion();
  const slider = useRef<ScrollView>(null);
  const strip = useRef<ScrollView>(null);
  // Starts at the first count, so that the first layout does not count as an addition and jump to
  // the end.
  const countBefore = useRef(pages.length);
  // May point past the end after a removal; what is drawn uses `current` instead.
  const [seen, setSeen] = useState(0);
  // The last page can have been removed.
  const current = Math.min(seen, pages.length - 1);

  const show = (index: number) => slider.current?.scrollTo({ x: index * width, animated: !isStill });
  // With a width of 400, an offset of 200 gives ceil(0) = 0 and 201 gives ceil(0.0025) = 1.
  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    // The first page of which at least half is seen.
    const index = Math.ceil(nativeEvent.contentOffset.x / width - 0.5);
    // Bouncing past an edge gives offsets outside the pages: at width 400, -250 gives -1, which
    // becomes 0.
    setSeen(Math.min(Math.max(index, 0), pages.length - 1));
  };
  // Only then is there room to scroll to a new page.
  const showAdded = () => {
    // Going from 2 to 3 pages at width 400 scrolls to 800. A removal or a mere change of width
    // scrolls nowhere.
    if (pages.length > countBefore.current) show(pages.length - 1);
    // Also lowered after a removal, or else removing one page and adding another would go
    // unnoticed.
    countBefore.current = pages.length;
  };
  // Centres the current thumbnail. At width 400, index 5 gives 16 + 5 * 92 + 40 - 200 = 316, while
  // index 0 gives -144, which becomes 0. The page count is a dependency because the strip's
  // content changes with it even when `current` does not.
  useEffect(() => {
    const x = SIDE + current * (THUMBNAIL + GAP) + THUMBNAIL / 2 - width / 2;
    strip.current?.scrollTo({ x: Math.max(0, x), animated: !isStill });
  }, [current, pages.length, width, isStill]);

  const nameOf = (index: number) => `${ovStrings.bills.page} ${index + 1}`;
  return (
    <>
      <ScrollView
        ref={slider}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        onScroll={follow}
        scrollEventThrottle={16}
        onContentSizeChange={showAdded}
        style={styles.slider}
      >
        {pages.map((page, index) => (
          <View key={page.key} style={[styles.page, { width }]}>
            <View style={styles.place}>
              <Image source={{ uri: page.source }} resizeMode="contain" alt={nameOf(index)} style={styles.picture} />
            </View>
            {renderActions?.(page)}
            {onRemove && (
              <AtomPressable
                aria-label={`${ovStrings.remove} ${nameOf(index)}`}
                onPress={() => onRemove(page)}
                style={styles.remove}
              >
                <X size={20} color={themeColors.light} />
              </AtomPressable>
            )}
          </View>
        ))}
      </ScrollView>
      <ScrollView
        ref={strip}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.thumbnails}
      >
        {pages.map(({ key, source }, index) => {
          const isCurrent = index === current;
          return (
            <AtomPressable
              key={key}
              aria-label={nameOf(index)}
              aria-selected={isCurrent}
              onPress={() => show(index)}
              style={styles.thumbnail}
            >
              <View style={[styles.frame, isCurrent && styles.currentFrame]}>
                <Image source={{ uri: source }} resizeMode="cover" alt="" style={styles.small} />
              </View>
              <AtomText
                text={nameOf(index)}
                theme="headline_5"
                textAlign="center"
                customStyles={isCurrent && styles.currentName}
              />
            </AtomPressable>
          );
        })}
      </ScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  slider: { flex: 1, backgroundColor: themeColors.grayBackground },
  // A browser's library lays a view around each page.
  page: { flexGrow: 1 },
  place: { flex: 1 },
  picture: { position: 'absolute', top: 16, bottom: 16, left: 16, right: 16 },
  small: { width: '100%', height: '100%' },
  remove: {
    position: 'absolute',
    top: 16,
    right: 16,
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
    backgroundColor: themeColors.primary,
  },
  strip: { flexGrow: 0 },
  thumbnails: { gap: GAP, paddingHorizontal: SIDE, paddingVertical: 12 },
  thumbnail: { width: THUMBNAIL, gap: 4 },
  frame: {
    height: THUMBNAIL,
    overflow: 'hidden',
    borderWidth: 2,
    borderColor: themeColors.gray2,
    borderRadius: 8,
  },
  currentFrame: { borderWidth: 4, borderColor: themeColors.blueBg },
  // As the colour of the letters it could not be read.
  currentName: { borderRadius: 6, backgroundColor: themeColors.blueBg, color: themeColors.dark },
});
