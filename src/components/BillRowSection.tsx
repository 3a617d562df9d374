/*
 * Draws one pressable row with optional icons at both ends. Between them stand the title with its
 * tag, the details and any label and value lines; a part that isn't given takes no space, because
 * nothing is drawn for it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';

type Props = {
  title?: string;
  theme?: 'primary';
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
  tag?: ReactNode;
  details?: string;
  /**
   * The label is also the React key, so the labels of one row must differ. `{ label: 'Due', value:
   * 0 }` is drawn as `Due:- 0`.
   */
  bottomInfo?: { label: string; value: string | number }[];
  onPress?: () => void;
};

/**
 * `plain` serves a row without a theme. A theme added to `Props` needs its entry here too.
 */
const titleFonts: Record<'primary' | 'plain', FontProperty> = {
  plain: { fontTheme: 'headline_3', customStyle: { fontFamily: themeFontFamily.regular } },
  primary: { fontTheme: 'headline_3', customStyle: { color: themeColors.primary } },
};

/** A row of an action drawer: what it does, with an icon and, where needed, a line that explains it. */
export function BillRowSection({ title, theme, details, bottomInfo = [], onPress, ...props }: Props) {
  // Limits the details to the draw width less 100, for example 260 of 360.
  const { width } = useDrawArea();
  return (
    <AtomPressable onPress={onPress} style={styles.row}>
      {props.leftIcon ? <View style={styles.icon}>{props.leftIcon}</View> : null}
      <View style={styles.rest}>
        <View style={styles.texts}>
          <View style={styles.titleLine}>
            <AtomText text={title} fontProperty={titleFonts[theme ?? 'plain']} customStyles={styles.title} />
            {props.tag ? <View style={styles.tag}>{props.tag}</View> : null}
          </View>
          <AtomText
            text={details}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4, maxWidth: width - 100 } }}
          />
          {bottomInfo.map(({ label, value }) => (
            <AtomText key={label} text={`${label}:- ${value}`} theme="headline_5" />
          ))}
        </View>
        {props.rightIcon}
      </View>
    </AtomPressable>
  );
}

/**
 * The lower border belongs to `rest` and not to `row`, so the line between rows starts after the
 * left icon. `title` may shrink, so a long one wraps and leaves the tag its place.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingTop: 16, paddingLeft: 16 },
  icon: { marginRight: 14 },
  rest: {
    flex: 1,
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 8,
    paddingBottom: 16,
    paddingRight: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray5,
  },
  texts: { flex: 1, gap: 4 },
  titleLine: { flexDirection: 'row', gap: 8 },
  title: { flexShrink: 1 },
  tag: { marginTop: -6 },
});
