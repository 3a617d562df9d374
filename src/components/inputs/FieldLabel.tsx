import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText, type FontProperty } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

export const LABEL_FONT: FontProperty = {
  fontTheme: 'headline_5',
  customStyle: { color: themeColors.black, fontFamily: themeFontFamily.regular },
};

type Props = {
  title?: string;
  fontProperty?: FontProperty;
  icon?: ReactNode;
  isRequired?: boolean;
  isOptional?: boolean;
  /** The two marks follow the label's own size. */
  optionalColor?: string;
  isOptionalAtEnd?: boolean;
};

/** The row above a field: its name, an icon, "*" or "(Optional)". */
export function FieldLabel({
  title,
  fontProperty = LABEL_FONT,
  icon,
  isRequired,
  isOptional,
  optionalColor = themeColors.gray6,
  isOptionalAtEnd,
}: Props) {
  if (!title) return null;
  const markStyle = { fontFamily: themeFontFamily.regular, fontSize: fontProperty.customStyle?.fontSize };
  const markFont = (color: string): FontProperty => ({
    fontTheme: fontProperty.fontTheme ?? 'headline_5',
    customStyle: markStyle.fontSize ? { ...markStyle, color } : { fontFamily: markStyle.fontFamily, color },
  });
  return (
    <View style={[styles.row, isOptional && styles.wrapping]}>
      <View style={styles.title}>
        <AtomText text={title} fontProperty={fontProperty} ellipsis />
      </View>
      {isRequired && <AtomText text="*" fontProperty={markFont(themeColors.redError)} />}
      {icon}
      {isOptional && (
        <View style={isOptionalAtEnd ? styles.atEnd : styles.after}>
          <AtomText text={`(${ovStrings.optional})`} fontProperty={markFont(optionalColor)} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 18, marginBottom: 4 },
  // On a narrow phone the mark goes below the name, which it would cut.
  wrapping: { flexWrap: 'wrap' },
  title: { flexShrink: 1 },
  atEnd: { marginLeft: 'auto', paddingLeft: 8 },
  after: { marginLeft: 4 },
});
