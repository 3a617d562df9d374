import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText, type FontProperty } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily } from '@/core/theme';

const CORNER = 8;
const FONT: FontProperty = {
  fontTheme: 'headline_4',
  customStyle: { color: themeColors.light, fontFamily: themeFontFamily.regular, lineHeight: 18 },
};

/**
 * The error text that hangs from a field's box. It covers what lies below and moves nothing. Draw it before the box:
 * it starts behind it, so that its red bar also fills the round corners.
 */
export function FieldCallout({ id, text, isWide }: { id: string; text: string; isWide?: boolean }) {
  const { width } = useDrawArea();
  const [boxWidth, setBoxWidth] = useState(0);
  return (
    <View pointerEvents="none" style={styles.place} onLayout={({ nativeEvent }) => setBoxWidth(nativeEvent.layout.width)}>
      <View
        id={id}
        role="alert"
        accessibilityLiveRegion="polite"
        style={[styles.callout, { minWidth: isWide ? boxWidth : Math.min(boxWidth, width / 2 - 24) }]}
      >
        <View style={styles.text}>
          <AtomText text={text} fontProperty={FONT} />
        </View>
      </View>
    </View>
  );
}

/** Points from the callout up to the error mark; lies over the box. */
export function FieldCalloutArrow() {
  return <View pointerEvents="none" style={styles.arrow} />;
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: '100%', left: 0, right: 0, marginTop: -CORNER, alignItems: 'flex-end' },
  callout: {
    maxWidth: '100%',
    paddingTop: CORNER + 4,
    backgroundColor: themeColors.redError,
    borderBottomLeftRadius: 6,
    borderBottomRightRadius: 6,
    overflow: 'hidden',
  },
  text: { backgroundColor: themeColors.fullBlack, paddingHorizontal: 6, paddingBottom: 1, maxHeight: 66 },
  arrow: {
    position: 'absolute',
    right: 18,
    bottom: 0,
    width: 0,
    height: 0,
    borderLeftWidth: 6,
    borderRightWidth: 6,
    borderBottomWidth: 6,
    borderLeftColor: themeColors.transparent,
    borderRightColor: themeColors.transparent,
    borderBottomColor: themeColors.redError,
  },
});
