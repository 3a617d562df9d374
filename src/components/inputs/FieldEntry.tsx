import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { Platform, StyleSheet, TextInput, View, type StyleProp, type ViewStyle } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { useTypingPause } from '@/core/hooks/useTypingPause';
import { byHand } from '@/core/messages';
import { MAX_GROWTH } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';

import { FieldPrefix } from './FieldPrefix';
import { bareInput } from './inputStyle';
import { textOf } from './requiredCheck';
import { keepCaret, selectFocused, selectsOnFocus, selectText } from './selectText';
import type { TextFieldProps } from './TextField';
import { standsFor, typedNumber } from './typedNumber';
import { useFieldTap } from './useFieldTap';
import { valueStyle } from './valueStyle';

type Props = TextFieldProps & {
  boxStyle: StyleProp<ViewStyle>;
  end: ReactNode;
  inset: number;
  isNarrow: boolean;
  isFocused: boolean;
  isWrong: boolean;
  error?: string;
  calloutId: string;
  onFocusChange: (isFocused: boolean) => void;
};

const COMPLETION_DELAY = 400;

// A browser's "numeric" keypad has no decimal point; the phone's has one, and a minus.
const NUMERIC_KEYPAD = Platform.OS === 'web' ? ({ inputMode: 'decimal' } as const) : ({ keyboardType: 'numeric' } as const);

export const capitals = (field: { isCapitalizedInput?: boolean; isTitleCaseInput?: boolean }) => {
  if (field.isCapitalizedInput) return 'characters';
  return field.isTitleCaseInput ? 'words' : 'none';
};

const withPoint = (number: string) => (number.includes('.') ? number : `${number}.`);

/** The box of a field that takes typed text. */
export function FieldEntry(props: Props) {
  const { events, isDisabled, isAutoFocus, isFocused, inputSuffix, inputPrefix, inset, error } = props;
  const input = useRef<TextInput>(null);
  const completion = useTypingPause((text) => events.current.onTypeComplete?.(text), COMPLETION_DELAY, true);

  useEffect(() => {
    if (isAutoFocus && !isDisabled) input.current?.focus();
    else input.current?.blur();
  }, [isAutoFocus, isDisabled]);

  const isNumber = props.inpKeyboardType !== 'default';
  const [typed, setTyped] = useState<string>();
  const held = textOf(props.inpValue);
  const isTyped = typed !== undefined && (standsFor(typed, props.inpValue) || typed === withPoint(held));
  const value = isNumber && isTyped ? typed : held;

  const type = (text: string) => {
    keepCaret(input.current, text);
    // The point of a whole number is shown, and says nothing: without it the next digit of 2.5 would make it 25.
    if (isNumber && props.decimals === 0 && text === withPoint(value)) return setTyped(text);
    const taken = isNumber ? typedNumber(text, value, props) : text;
    if (isNumber) {
      // Nothing of it was taken.
      if (taken === value && text !== value) return;
      setTyped(taken);
    }
    byHand(() => events.current.onChangeText?.(taken));
    // An owner that listens only from a later change on must not hear of this one.
    if (events.current.onTypeComplete) completion.typed(taken);
    else completion.cancel();
  };

  // The unit leaves the text as the focus comes, and takes the selection with it on a phone.
  const selectWithoutUnit = useEffectEvent(() => {
    if (isFocused && inputSuffix) selectText(input.current, 0, textOf(props.inpValue).length);
  });
  useEffect(() => selectWithoutUnit(), [isFocused]);

  const tap = useFieldTap(
    () => {
      if (!isDisabled) events.current.onPress?.();
    },
    () => {
      if (!isDisabled) input.current?.focus();
    },
  );

  const style = valueStyle(props, value, props.isNarrow);
  const shown = value && inputSuffix && !isFocused ? value + inputSuffix : value;
  const webAccessibility = {
    'aria-required': props.isRequired || undefined,
    'aria-invalid': error ? true : undefined,
    'aria-describedby': error ? props.calloutId : undefined,
  };

  return (
    <View style={props.boxStyle} {...tap.box}>
      {props.isWrong && <View pointerEvents="none" style={styles.wrong} />}
      {inputPrefix ? <FieldPrefix text={inputPrefix} color={props.inputColor} inset={inset} /> : null}
      <View style={styles.entry}>
        <TextInput
          ref={input}
          {...webAccessibility}
          {...tap.input}
          {...(props.inpKeyboardType === 'default' ? null : NUMERIC_KEYPAD)}
          aria-label={props.componentTitle ?? props.inpPlaceholder}
          accessibilityHint={error ?? (props.isRequired ? 'Required' : undefined)}
          value={shown}
          placeholder={props.inpPlaceholder}
          placeholderTextColor={themeColors.gray3}
          editable={!isDisabled}
          tabIndex={isDisabled ? -1 : undefined}
          autoFocus={isAutoFocus && !isDisabled}
          autoCapitalize={capitals(props)}
          autoComplete={props.autoComplete ?? 'off'}
          autoCorrect={false}
          secureTextEntry={props.secureTextEntry}
          multiline={props.isMultilineInput}
          // A pasted number may be longer before its commas are gone.
          maxLength={isNumber ? undefined : props.maxCharacterCount}
          maxFontSizeMultiplier={MAX_GROWTH}
          cursorColor={themeColors.secondary}
          selectionColor={themeColors.accent}
          selectionHandleColor={themeColors.secondary}
          onChangeText={type}
          // A phone's field would also select its text at the first change of its size after the focus, say when a
          // counter beside it grows: the next character would then replace all that was typed.
          // Of several lines nobody means to replace all: there the caret goes where the finger was.
          selectTextOnFocus={selectsOnFocus && !isFocused && !props.isMultilineInput}
          onFocus={(event) => {
            if (!props.isMultilineInput) selectFocused(event);
            if (isDisabled) return;
            props.onFocusChange(true);
            events.current.onFocus?.();
          }}
          onBlur={() => {
            setTyped(undefined);
            // A field that is disabled while it is being typed into must not keep the look.
            props.onFocusChange(false);
            if (!isDisabled) events.current.onBlur?.();
          }}
          {...(props.hasNextField ? ({ enterKeyHint: 'next', submitBehavior: 'submit' } as const) : null)}
          onSubmitEditing={() => events.current.onSubmit?.()}
          style={[
            styles.input,
            style,
            { paddingLeft: inputPrefix ? 8 : inset, paddingRight: props.isNarrow ? 4 : 8 },
            props.isMultilineInput ? styles.lines : null,
            props.inputBoxHeight ? styles.fromTop : null,
          ]}
        />
        {value && props.rightIconSuffix ? (
          // Unseen text of the same width puts the element right behind what is typed.
          <View pointerEvents="box-none" style={[styles.afterText, { paddingLeft: inputPrefix ? 8 : inset }]}>
            <View pointerEvents="none" aria-hidden style={styles.unseen}>
              <AtomText text={shown} ellipsis fontProperty={{ customStyle: style }} />
            </View>
            {props.rightIconSuffix}
          </View>
        ) : null}
      </View>
      {props.end}
    </View>
  );
}

const styles = StyleSheet.create({
  wrong: { position: 'absolute', inset: 0, borderRadius: 6, backgroundColor: themeColors.orangeAccent },
  entry: { flex: 1, alignSelf: 'stretch', justifyContent: 'center' },
  input: { ...bareInput, flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  // Two lines fill the usual box, three show before it scrolls; a browser's field grows with its text only by `fieldSizing`.
  lines: {
    flexGrow: 0,
    flexBasis: 'auto',
    width: '100%',
    // Around the field, not in it: scrolled lines would show in there.
    marginVertical: 6,
    maxHeight: 63,
    paddingVertical: 0,
    lineHeight: 21,
    ...({ fieldSizing: 'content' } as object),
  },
  // In a box of fixed height the lines fill it from the top, and scroll in it.
  fromTop: { flexGrow: 1, maxHeight: '100%', marginVertical: 0, paddingBottom: 8, textAlignVertical: 'top' },
  afterText: {
    position: 'absolute',
    inset: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingRight: 8,
  },
  unseen: { flexShrink: 1, opacity: 0 },
});
