/*
 * Draws a check box or radio button in two forms that share one picture: a control of its own, and
 * a mark for a row that is itself the control. Neither keeps any state: the owner passes
 * `isChecked` and changes it in answer to a press.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Check from 'lucide-react-native/icons/check';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';

export type AtomCheckboxProps = {
  /**
   * Absent counts as not checked.
   */
  isChecked?: boolean;
  isRadio?: boolean;
  isDisabled?: boolean;
  /**
   * Not used by `CheckboxInRow`, where the row takes the press.
   */
  onPress?: () => void;
  /** Called instead while disabled, to say why. */
  onDisablePress?: () => void;
  checkBoxCustomStyles?: StyleProp<ViewStyle>;
  /** Its name for screen readers, where no label stands in the same control. */
  'aria-label'?: string;
};

/** A check box or radio button without a label. */
export function AtomCheckbox({ isChecked, isRadio, isDisabled, ...props }: AtomCheckboxProps) {
  // A disabled box without `onDisablePress` has no handler at all, so `onPress` cannot be reached
  // by it. The box is marked with `aria-disabled` alone, which leaves the explaining press in
  // place.
  const press = isDisabled ? props.onDisablePress : props.onPress;
  return (
    <AtomPressable
      role={isRadio ? 'radio' : 'checkbox'}
      aria-label={props['aria-label']}
      aria-checked={Boolean(isChecked)}
      aria-disabled={isDisabled}
      isPlain
      onPress={press}
      style={[styles.box, props.checkBoxCustomStyles]}
    >
      <CheckboxPicture isChecked={isChecked} isRadio={isRadio} isDisabled={isDisabled} />
    </AtomPressable>
  );
}

/** The box in a row that is the control itself. Only a disabled one has a press of its own. */
export function CheckboxInRow(props: AtomCheckboxProps) {
  const { isDisabled, onDisablePress } = props;
  const style = [styles.box, props.checkBoxCustomStyles];
  // A plain view takes no press, so a touch on the box goes to the row around it.
  if (!isDisabled || !onDisablePress) {
    return (
      <View style={style}>
        <CheckboxPicture {...props} />
      </View>
    );
  }
  // Takes the touch before the row does. It is kept from screen readers and from the keyboard
  // focus, since the row already stands for the control there and would otherwise be met twice.
  return (
    <AtomPressable
      testID="disabled-box"
      role="none"
      accessible={false}
      focusable={false}
      isPlain
      onPress={onDisablePress}
      style={style}
    >
      <CheckboxPicture {...props} />
    </AtomPressable>
  );
}

/**
 * Purely visual: role and checked state are given by whoever draws it.
 */
function CheckboxPicture({ isChecked, isRadio, isDisabled }: AtomCheckboxProps) {
  if (isRadio) {
    const color = isDisabled ? themeColors.gray6 : themeColors.secondary;
    return (
      <View style={[styles.mark, styles.round, isChecked && { borderColor: color }]}>
        {isChecked && <View style={[styles.dot, { backgroundColor: color }]} />}
      </View>
    );
  }
  return (
    <View style={[styles.mark, isChecked && styles.filled]}>
      {isChecked && <Check size={14} strokeWidth={3} color={themeColors.light} />}
    </View>
  );
}

/**
 * The radii of `round` and `dot` are half their sizes, 10 of 20 and 5 of 10, which makes them
 * circles.
 */
const styles = StyleSheet.create({
  box: { marginTop: 1, marginRight: 18, borderRadius: 4 },
  mark: {
    width: 20,
    height: 20,
    borderWidth: 2,
    borderRadius: 4,
    borderColor: themeColors.gray6,
    alignItems: 'center',
    justifyContent: 'center',
  },
  round: { borderRadius: 10 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  filled: { borderColor: themeColors.secondary, backgroundColor: themeColors.secondary },
});
