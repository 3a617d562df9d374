/*
 * Draws a field's box as one pressable: prefix, value or placeholder, then whatever the caller
 * puts at its end. The value is turned into text once, and that text decides over the label, the
 * colour and whether suffix and icon appear.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

import { FieldPrefix } from './FieldPrefix';
import type { FieldLook } from './fieldProps';
import { textOf } from './requiredCheck';
import { valueStyle } from './valueStyle';

type Props = FieldLook & {
  boxStyle: StyleProp<ViewStyle>;
  end: ReactNode;
  /**
   * Space at the left edge. A prefix takes it over when there is one, and the value then keeps 8
   * from it.
   */
  inset: number;
  isNarrow: boolean;
  error?: string;
  /**
   * The id of the element with the error text; referred to only while there is an error.
   */
  calloutId: string;
  onPress: () => void;
};

/** A field that opens something instead of taking text: for the finger, the keyboard and a screen reader a button. */
export function FieldButton(props: Props) {
  const { inpPlaceholder, inputPrefix, inset, isDisabled } = props;
  // An empty text counts as no value: the placeholder is drawn instead, in grey unless the field
  // is disabled, and is read out after the title.
  const value = textOf(props.inpValue);
  const style = valueStyle(props, value, props.isNarrow);
  return (
    <AtomPressable
      aria-label={[props.componentTitle, value || inpPlaceholder].filter(Boolean).join(', ')}
      accessibilityHint={props.error}
      {...{ 'aria-describedby': props.error ? props.calloutId : undefined }}
      disabled={isDisabled}
      onPress={props.onPress}
      style={props.boxStyle}
    >
      {inputPrefix ? <FieldPrefix text={inputPrefix} color={props.inputColor} inset={inset} /> : null}
      <View style={[styles.value, { paddingLeft: inputPrefix ? 8 : inset, paddingRight: props.isNarrow ? 4 : 8 }]}>
        <View style={styles.text}>
          <AtomText
            text={value ? value + (props.inputSuffix ?? '') : inpPlaceholder}
            numberOfLines={props.isMultilineInput ? undefined : 1}
            fontProperty={{ customStyle: value || isDisabled ? style : { ...style, color: themeColors.gray3 } }}
          />
        </View>
        {value ? props.rightIconSuffix : null}
      </View>
      {props.end}
    </AtomPressable>
  );
}

/**
 * The text gives way and the icon does not: a long value is cut short before it pushes the icon
 * out of the box.
 */
const styles = StyleSheet.create({
  value: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { flexShrink: 1 },
});
