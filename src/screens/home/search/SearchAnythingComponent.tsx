/*
 * Draws a bar that looks like a search field and rolls through the words of what can be found. The
 * words stand in a column behind a window one line high. The effect slides the column to the
 * current place and sets a timer for the next one, which runs the effect again. Without focus or
 * with reduced motion no timer is set, so the word rests.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import Search from 'lucide-react-native/icons/search';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { offThread } from '@/core/offThread';
import { ovStrings } from '@/core/strings';
import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';

type Props = {
  isFocused: boolean;
  /** The bar stands on the search screen itself, which takes the press. */
  is_input?: boolean;
  /**
   * Runs on each press, also where the component then opens the search screen itself.
   */
  onPress?: () => void;
};

// The first word stands at the end too, so that the jump back to it shows no jump.
const WORDS = ['Invoices', 'Parties', 'Products', 'Compositions', 'Invoices'];
/**
 * The height of a word, the height of the window and the length of a slide all use this value. If
 * one of them differed, parts of two words would show.
 */
const LINE = 24 * textGrowth;

/** Looks like a search field, tells what can be found, and opens the search. */
export function SearchAnythingComponent({ isFocused, is_input, onPress }: Props) {
  const [place, setPlace] = useState(0);
  const isStill = useReducedMotion();
  // Made inside useState so that one Animated.Value lives through all renders.
  const [offset] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isFocused || isStill) return;
    // Place 0 is set without a slide, straight from the last word.
    if (place === 0) offset.setValue(0);
    else {
      // Place 2 with a LINE of 24 slides to -48.
      Animated.timing(offset, { toValue: -place * LINE, duration: 300, ...offThread }).start();
    }
    // The last word, place 4, waits only 400 ms: 300 for its slide and a little more. Then (4 + 1)
    // % 5 gives 0. The other words stay for 2000 ms.
    const isLast = place === WORDS.length - 1;
    const next = setTimeout(() => setPlace((place + 1) % WORDS.length), isLast ? 400 : 2000);
    // Keeps a single timer pending, and none after the bar has gone or lost focus.
    return () => clearTimeout(next);
  }, [isFocused, isStill, place, offset]);

  return (
    <AtomPressable
      aria-label={ovStrings.dashboard.search_anything}
      onPress={() => {
        onPress?.();
        if (!is_input) openRoute(HomeScreens.ScrGlobalSearch);
      }}
      style={styles.box}
    >
      <AtomText text={ovStrings.dashboard.search} fontProperty={grey} />
      <View style={styles.window}>
        <Animated.View style={{ transform: [{ translateY: offset }] }}>
          {WORDS.map((word, index) => (
            <AtomText key={index} text={word} ellipsis fontProperty={wordFont} />
          ))}
        </Animated.View>
      </View>
      <Search size={24} color={themeColors.dark} />
    </AtomPressable>
  );
}

const grey = { customStyle: { color: themeColors.gray4 } };
const wordFont = { customStyle: { height: LINE, lineHeight: 24, fontFamily: themeFontFamily.semi_bold } };

const styles = StyleSheet.create({
  box: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginHorizontal: 16,
    paddingHorizontal: 15,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
    backgroundColor: themeColors.light,
  },
  window: { flex: 1, height: LINE, overflow: 'hidden' },
});
