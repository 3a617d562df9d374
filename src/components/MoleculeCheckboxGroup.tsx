/*
 * Draws a check box or radio button, its label and an optional description inside one pressable
 * row. The row carries the role, the state and the press handler, while `CheckboxInRow` receives
 * the same props to draw the mark. The component keeps no state: `isChecked` comes from the owner,
 * who changes it in answer to `onPress`.
 */
import { useContext, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { CheckboxInRow, type AtomCheckboxProps } from './AtomCheckbox';
import { AtomPressable } from './AtomPressable';
import { AtomText, marginsOf, type FontProperty, type Margins } from './AtomText';
import { ReadOnly } from './inputs/readOnly';

type Props = AtomCheckboxProps &
  Margins & {
    inpLabel?: string;
    inpLabelFontProperty?: FontProperty;
    /**
     * Used while checked, in place of `checkedFont`. It replaces that font whole, so a caller who
     * wants semi-bold text must ask for it here.
     */
    activeLabelFontProperty?: FontProperty;
    description?: string;
    descriptionFontProperty?: FontProperty;
    /** After the label. */
    mark?: ReactNode;
    containerStyles?: StyleProp<ViewStyle>;
  };

const checkedFont: FontProperty = { customStyle: { fontFamily: themeFontFamily.semi_bold } };
const standardDescription: FontProperty = { fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } };

/** A check box or radio button with its label: one control, pressable as a whole row. */
export function MoleculeCheckboxGroup(props: Props) {
  const { isChecked, isRadio, onPress, inpLabel, description } = props;
  const isReadOnly = useContext(ReadOnly);
  // Either source is enough to lock the row. The result goes to the pressable and, placed after
  // the spread, also overrides the caller's own `isDisabled` for the mark, so both agree.
  const isDisabled = props.isDisabled || isReadOnly;
  // The description is joined to the spoken label, so "Cash" with "Paid today" is announced as
  // "Cash, Paid today"; without one the label stands alone. An undefined `isChecked` is turned
  // into false, so the row still reports a state.
  return (
    <AtomPressable
      role={isRadio ? 'radio' : 'checkbox'}
      aria-label={description ? `${inpLabel}, ${description}` : inpLabel}
      aria-checked={Boolean(isChecked)}
      disabled={isDisabled}
      isPlain
      onPress={onPress}
      style={[styles.row, marginsOf(props), props.containerStyles]}
    >
      <CheckboxInRow {...props} isDisabled={isDisabled} />
      <View style={[styles.texts, props.mark !== undefined && styles.marked]}>
        <AtomText
          text={inpLabel}
          fontProperty={isChecked ? (props.activeLabelFontProperty ?? checkedFont) : props.inpLabelFontProperty}
        />
        {props.mark}
        <AtomText text={description} marginTop={4} fontProperty={props.descriptionFontProperty ?? standardDescription} />
      </View>
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', width: '100%', borderRadius: 4 },
  texts: { flex: 1 },
  marked: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
