import { memo } from 'react';
import { StyleSheet, Text, type StyleProp, type TextStyle } from 'react-native';

import { MAX_GROWTH } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';

import { fontStyle, grownLines, marginsOf, type FontProperty, type Margins } from './AtomText';

type Props = Margins & {
  text?: string;
  matchText?: string;
  highlightColor?: string;
  fontProperty?: FontProperty;
  customTextStyle?: StyleProp<TextStyle>;
  textUnderLine?: boolean;
  ellipsis?: boolean;
  numberOfLines?: number;
};

type Run = { text: string; isMatch: boolean };

const splitAtMatches = (text: string, matchText: string): Run[] => {
  const [lowerText, lowerMatch] = [text.toLowerCase(), matchText.toLowerCase()];
  const runs: Run[] = [];
  let plainFrom = 0;
  for (let at = lowerText.indexOf(lowerMatch); at >= 0; at = lowerText.indexOf(lowerMatch, plainFrom)) {
    runs.push({ text: text.slice(plainFrom, at), isMatch: false });
    plainFrom = at + matchText.length;
    runs.push({ text: text.slice(at, plainFrom), isMatch: true });
  }
  return [...runs, { text: text.slice(plainFrom), isMatch: false }];
};

function HighlightText(props: Props) {
  const { text, matchText, highlightColor = themeColors.textHighlight } = props;
  const isMarked = Boolean(matchText) && typeof text === 'string' && /^[a-z\d]/i.test(text);
  return (
    <Text
      numberOfLines={grownLines(props.ellipsis ? 1 : props.numberOfLines)}
      maxFontSizeMultiplier={MAX_GROWTH}
      style={[marginsOf(props), fontStyle(props.fontProperty), props.customTextStyle, props.textUnderLine && styles.underlined]}
    >
      {isMarked
        ? splitAtMatches(text!, matchText!).map(({ text: run, isMatch }, index) =>
            isMatch ? (
              // Blended, since a browser paints the ground over the dots of a cut text.
              <Text key={index} style={{ backgroundColor: highlightColor, mixBlendMode: 'multiply' }}>
                {run}
              </Text>
            ) : (
              run
            ),
          )
        : text && `${text} `}
    </Text>
  );
}

/**
 * A search result's text with the search text marked in it. It stands in long lists that are drawn again with every
 * letter, so only these three make it draw again; give it fixed styles.
 */
export const AtomHighlightText = memo(
  HighlightText,
  (old, next) => old.text === next.text && old.matchText === next.matchText && old.highlightColor === next.highlightColor,
);

const styles = StyleSheet.create({
  underlined: { textDecorationLine: 'underline', textDecorationStyle: 'solid', textDecorationColor: themeColors.fullBlack },
});
