/*
 * Draws a text in a coloured tag, which `rounded` turns into a wider pill.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';

/** A suggested name for the store. */
export const OnlineStoreTag = ({ value, rounded = false }: { value: string; rounded?: boolean }) => (
  <View style={[styles.tag, rounded && styles.rounded]}>
    <AtomText text={value} fontProperty={font} />
  </View>
);

/**
 * `as const` keeps the literal type; otherwise `fontTheme` would widen to `string`.
 */
const font = {
  fontTheme: 'headline_4' as const,
  customStyle: { color: themeColors.primary, fontFamily: themeFontFamily.semi_bold },
};

/**
 * `rounded` comes later in the style array, so its padding and radius replace those of `tag`,
 * while the background stays.
 */
const styles = StyleSheet.create({
  tag: { paddingHorizontal: 16, paddingVertical: 6, borderRadius: 8, backgroundColor: themeColors.accent },
  rounded: { paddingHorizontal: 24, paddingVertical: 8, borderRadius: 24 },
});
