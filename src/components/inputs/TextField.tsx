import { memo, useId, useState, type RefObject } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';

import { marginsOf } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

import { FieldButton } from './FieldButton';
import { FieldCallout, FieldCalloutArrow } from './FieldCallout';
import { FieldEnd } from './FieldEnd';
import { FieldEntry } from './FieldEntry';
import { FieldLabel } from './FieldLabel';
import { FieldNotes } from './FieldNotes';
import { SPACE_BELOW_FIELD, type FieldEvents, type FieldLook } from './fieldProps';
import { checkRequired, shownError, UNCHECKED } from './requiredCheck';

export type TextFieldProps = FieldLook & { events: RefObject<FieldEvents> };

const SPACE_BELOW_NOTE = 16;
/** Of these two stand beside each other on a phone of 360: a date just fits between closer edges. */
const CLOSE = 158;
/** Here the text is smaller, too. */
const NARROW = 150;

/** `memo` by measurement: one character in a form of 30 fields otherwise draws all 30 again. */
export const TextField = memo(function TextField(props: TextFieldProps) {
  const { inpValue, isDisabled, isRequired, showErrorTooltip, isCorrect, events } = props;
  const calloutId = useId();
  const [isFocused, setIsFocused] = useState(false);
  const [isClose, setIsClose] = useState(false);
  const [isNarrow, setIsNarrow] = useState(false);

  const [check, setCheck] = useState(UNCHECKED);
  let newCheck = check;
  if ((isRequired || check.isEmpty) && !Object.is(inpValue, check.value)) {
    newCheck = checkRequired(check, inpValue, props.minCharacterCount);
  }
  if (showErrorTooltip && isRequired && !inpValue && !newCheck.isEmpty) newCheck = { ...newCheck, isEmpty: true };
  if (newCheck !== check) setCheck(newCheck);
  const { callout, isCounterWrong } = shownError(newCheck, props);

  const isButton = Boolean(props.isKeyboardOpenOnClick) || props.componentType === 'dropdown';
  const isJudged = isFocused && isCorrect !== undefined && isCorrect !== null;
  const border = isJudged ? 2 : 1;
  let borderColor = props.inputBorderColor ?? themeColors.gray3;
  if (isFocused) borderColor = themeColors.black;
  if (isJudged) borderColor = isCorrect ? themeColors.primary : themeColors.redError;

  const height = props.inputBoxHeight ?? 56;
  const boxStyle = [
    styles.box,
    (isButton || props.isMultilineInput) && !props.inputBoxHeight ? { minHeight: height } : { height },
    props.inputBoxHeight ? styles.fromTop : null,
    {
      borderWidth: border,
      borderColor,
      backgroundColor: props.inputBackgroundColor ?? (isDisabled ? themeColors.gray : themeColors.light),
    },
    props.removeBottomBorderRadius ? styles.squareBelow : null,
  ];
  const inset = (isClose ? 12 : 16) - border;
  const end = (
    <FieldEnd
      {...props}
      inset={inset}
      hasErrorMark={Boolean(callout) && !isCounterWrong}
      isCounterWrong={isCounterWrong}
      isClose={isClose}
    />
  );
  const shared = { ...props, boxStyle, end, isNarrow, inset, error: callout, calloutId };
  const hasNote = Boolean(props.verifiedText || props.componentDescription);
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    setIsClose(layout.width < CLOSE);
    setIsNarrow(layout.width < NARROW);
  };

  return (
    <View
      style={{
        ...marginsOf(props),
        marginBottom: props.marginBottom ?? (hasNote ? SPACE_BELOW_NOTE : SPACE_BELOW_FIELD),
        zIndex: callout ? 1 : undefined,
      }}
    >
      <FieldLabel
        title={props.componentTitle}
        fontProperty={props.componentTitleFontProperty}
        icon={props.labelIcon}
        isRequired={isRequired && !isDisabled}
        isOptional={props.isOptional && !isDisabled}
        isOptionalAtEnd
      />
      <View onLayout={measure}>
        {callout ? <FieldCallout id={calloutId} text={callout} /> : null}
        {isButton ? (
          <FieldButton {...shared} onPress={() => events.current.onPress?.()} />
        ) : (
          <FieldEntry {...shared} isFocused={isFocused} onFocusChange={setIsFocused} isWrong={isJudged && !isCorrect} />
        )}
        {callout ? <FieldCalloutArrow /> : null}
      </View>
      <FieldNotes {...props} />
    </View>
  );
});

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', borderRadius: 8 },
  fromTop: { alignItems: 'flex-start', paddingTop: 15 },
  squareBelow: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
});
