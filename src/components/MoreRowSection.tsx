/*
 * Lays out a settings row as an icon, a title with optional extras, and a control on the right,
 * all within one pressable area. With an `onPress` the row is a button that reports its title;
 * without one it has neither role nor press. It keeps no state, so what it shows follows from the
 * props alone.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPill } from './AtomPill';
import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';

type Props = {
  /** Also what `onPress` is told. */
  title?: string;
  leftIcon?: ReactNode;
  /** An arrow, or a control with a press of its own. */
  rightIcon?: ReactNode;
  isNew?: boolean;
  suffixIcon?: ReactNode;
  theme?: 'secondary';
  /**
   * Nothing here looks at who is signed in: when true the row is left out for everybody, so the
   * caller decides.
   */
  hideForEmployee?: boolean;
  onPress?: (title: string) => void;
};

/**
 * The fonts stand outside the component, so each render passes on the same objects.
 */
const titleFont = { fontTheme: 'headline_3' as const, customStyle: { fontFamily: themeFontFamily.regular } };
const linkFont = { fontTheme: 'headline_3' as const, customStyle: { color: themeColors.secondary } };
const newFont = {
  fontTheme: 'headline_5' as const,
  customStyle: { color: themeColors.greenDark, fontFamily: themeFontFamily.medium },
};

/** One entry of a list of settings. */
export function MoreRowSection({ title = '', onPress, ...props }: Props) {
  if (props.hideForEmployee) return null;
  return (
    <AtomPressable role={onPress ? 'button' : 'none'} onPress={onPress && (() => onPress(title))} style={styles.row}>
      <View style={styles.icon}>{props.leftIcon}</View>
      <View style={styles.rest}>
        <View style={styles.texts}>
          <View style={styles.titleLine}>
            <AtomText
              text={title}
              fontProperty={props.theme === 'secondary' ? linkFont : titleFont}
              customStyles={styles.shrinking}
            />
            {props.isNew && <AtomPill text={ovStrings.more.new} color={themeColors.greenBg} fontProperty={newFont} />}
            {props.suffixIcon}
          </View>
        </View>
        {props.rightIcon}
      </View>
    </AtomPressable>
  );
}

/**
 * The bottom line belongs to `rest`, so it starts 54 from the left edge: 16 padding, 24 icon
 * column and 14 margin. That column keeps its width even without an icon, which aligns the titles
 * of neighbouring rows.
 */
const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingLeft: 16, backgroundColor: themeColors.light },
  icon: { width: 24, marginRight: 14, alignItems: 'center' },
  rest: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingVertical: 12,
    paddingRight: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
  },
  texts: { flex: 1, gap: 2 },
  titleLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
});
