import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { StyleSheet, TextInput, View, type TextInputKeyPressEvent } from 'react-native';
import CircleAlert from 'lucide-react-native/icons/circle-alert';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';
import {
  composeDate,
  DATE_TYPES,
  NO_DATE,
  splitDate,
  typeSegment,
  withZero,
  type DateFormat,
  type Segment,
} from './inputs/dateSegments';
import { FieldCallout, FieldCalloutArrow } from './inputs/FieldCallout';
import { bareInput } from './inputs/inputStyle';
import { selectFocused, selectsOnFocus, selectText } from './inputs/selectText';

export { DATE_TYPES } from './inputs/dateSegments';

export type DateInputProps = {
  format?: DateFormat;
  /** "YYYY-MM-DD". Absent empties the field, unless it only answers the field's own "no date yet". */
  value?: string | null;
  /** After each accepted change: the date as "YYYY-MM-DD", or null while there is none. */
  onChangeText?: (date: string | null) => void;
  /** Day of the reported date when only month and year are typed. */
  default_day?: string;
  /** Read out before the name of each segment. */
  label?: string;
  isRequired?: boolean;
  /** The first segment takes the focus when this turns on. */
  isAutoFocus?: boolean;
  /** The submit key after the last segment leads on to another field. */
  hasNextField?: boolean;
  onFocus?: () => void;
  /** The submit key was pressed in the last segment. */
  onSubmit?: () => void;
};

/** An owner's value is not written into the segments this long after a burst of typing began: it is their echo. */
const TYPING = 400;
/** The focus is between two segments for a moment; the field must not flicker then. */
const LEAVING = 15;

const PLACEHOLDERS = {
  [DATE_TYPES.DD_MM_YYYY]: { day: 'DD', month: 'MM', year: 'YYYY' },
  [DATE_TYPES.MM_YY]: { day: '', month: 'MM', year: 'YY' },
};

/** A date typed in segments: the focus walks on by itself. */
export function AtomDateInput(props: DateInputProps) {
  const { format = DATE_TYPES.DD_MM_YYYY, value, onChangeText, default_day, label } = props;
  const calloutId = useId();
  const day = useRef<TextInput>(null);
  const month = useRef<TextInput>(null);
  const year = useRef<TextInput>(null);
  const inputs = { day, month, year };

  const [segments, setSegments] = useState(() => splitDate(value ?? '', format) ?? NO_DATE);
  const [focus, setFocus] = useState<'none' | 'inside' | 'left'>('none');
  const [ahead, setAhead] = useState<Segment | null>(null);
  const burstStart = useRef(0);
  const isRefused = useRef(false);
  const reported = useRef<string | null>(undefined);
  const receivedDay = useRef<string>(undefined);
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);

  const receive = useEffectEvent(() => {
    if (value === undefined) {
      const isOwnEcho = reported.current === null;
      reported.current = undefined;
      if (isOwnEcho) return;
      setSegments(NO_DATE);
    } else {
      const received = splitDate(value ?? '', format);
      if (!received || Date.now() - burstStart.current < TYPING) return;
      reported.current = undefined;
      receivedDay.current = received.day;
      setSegments(received);
    }
    setFocus((old) => (old === 'left' ? 'none' : old));
  });
  useEffect(() => receive(), [value]);

  const focusAhead = useEffectEvent(() => {
    if (!ahead) return;
    inputs[ahead].current?.focus();
    selectText(inputs[ahead].current, segments[ahead].length, segments[ahead].length);
  });
  useEffect(() => focusAhead(), [ahead]);
  useEffect(() => () => clearTimeout(leaving.current), []);

  const start = useEffectEvent(() => {
    if (focus !== 'inside') (day.current ?? month.current)?.focus();
  });
  useEffect(() => {
    if (props.isAutoFocus) start();
    else for (const input of [day, month, year]) input.current?.blur();
  }, [props.isAutoFocus]);

  const type = (segment: Segment, text: string) => {
    if (Date.now() - burstStart.current >= TYPING) burstStart.current = Date.now();
    // A slash ends no number of which a digit was refused: 13/27 is not January.
    const typed = isRefused.current && /\D$/.test(text) ? null : typeSegment(segments, segment, text, format);
    isRefused.current = !typed;
    if (typed) setSegments(typed.segments);
    if (typed?.moveTo && typed.isAhead) setAhead(typed.moveTo);
    else if (typed?.moveTo && typed.moveTo !== segment) inputs[typed.moveTo].current?.focus();
    reported.current = typed && composeDate(typed.segments, format, default_day ?? receivedDay.current);
    onChangeText?.(reported.current);
  };
  const stepBack = (segment: Segment, event: TextInputKeyPressEvent) => {
    const before = segment === 'year' ? month : day;
    if (event.nativeEvent.key !== 'Backspace' || segments[segment] !== '' || !before.current) return;
    // In a browser the same key would go on to delete what stands there.
    event.preventDefault();
    before.current.focus();
  };
  const enter = () => {
    clearTimeout(leaving.current);
    setFocus('inside');
    props.onFocus?.();
  };
  const leave = (segment: Segment) => {
    setAhead(null);
    // Nor is what is left of 13 when the next field follows.
    const isSlip = isRefused.current;
    isRefused.current = false;
    if (segment !== 'year') setSegments((old) => ({ ...old, [segment]: isSlip ? '' : withZero(old[segment]) }));
    clearTimeout(leaving.current);
    leaving.current = setTimeout(() => setFocus('left'), LEAVING);
  };

  const isWrong = focus === 'left' && composeDate(segments, format) === null;
  const webAccessibility = {
    'aria-required': props.isRequired,
    'aria-invalid': isWrong,
    'aria-describedby': isWrong ? calloutId : undefined,
  };
  const segment = (name: Segment, next?: Segment) => (
    <TextInput
      ref={inputs[name]}
      aria-label={label ? `${label}, ${name}` : name}
      accessibilityHint={isWrong ? `Fill in ${format} Format` : undefined}
      {...webAccessibility}
      inputMode="numeric"
      autoComplete="off"
      value={segments[name]}
      placeholder={PLACEHOLDERS[format][name]}
      placeholderTextColor={themeColors.gray3}
      maxFontSizeMultiplier={1.2}
      cursorColor={themeColors.secondary}
      selectionColor={themeColors.accent}
      selectionHandleColor={themeColors.secondary}
      submitBehavior={next || props.hasNextField ? 'submit' : 'blurAndSubmit'}
      enterKeyHint={next || props.hasNextField ? 'next' : 'done'}
      onSubmitEditing={() => (next ? inputs[next].current?.focus() : props.onSubmit?.())}
      onChangeText={(text) => type(name, text)}
      onKeyPress={(event) => stepBack(name, event)}
      selectTextOnFocus={selectsOnFocus && segments[name] !== '' && ahead !== name}
      onFocus={(event) => {
        if (ahead !== name) selectFocused(event);
        enter();
      }}
      onBlur={() => leave(name)}
      style={[styles.segment, name === 'year' ? styles.year : null]}
    />
  );
  const slash = <AtomText text="/" fontProperty={{ customStyle: { color: themeColors.gray4 } }} />;

  return (
    <View style={isWrong ? styles.raised : null}>
      {isWrong && <FieldCallout id={calloutId} text={`Fill in ${format} Format`} isWide />}
      <View style={[styles.box, focus === 'inside' ? styles.focused : null]}>
        {format === DATE_TYPES.DD_MM_YYYY && (
          <>
            {segment('day', 'month')}
            {slash}
          </>
        )}
        {segment('month', 'year')}
        {slash}
        {segment('year')}
        {isWrong && <CircleAlert size={17} color={themeColors.redError} />}
      </View>
      {isWrong && <FieldCalloutArrow />}
    </View>
  );
}

const styles = StyleSheet.create({
  raised: { zIndex: 1 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    paddingLeft: 8,
    paddingRight: 15,
    borderWidth: 1,
    borderColor: themeColors.gray3,
    borderRadius: 8,
    backgroundColor: themeColors.light,
  },
  focused: { borderWidth: 2, borderColor: themeColors.primary, paddingLeft: 7, paddingRight: 14 },
  segment: {
    ...bareInput,
    width: 35,
    height: 52,
    paddingHorizontal: 0,
    textAlign: 'center',
    color: themeColors.black,
    fontFamily: themeFontFamily.semi_bold,
    fontSize: 16,
  },
  year: { flex: 1, minWidth: 0, paddingLeft: 8, textAlign: 'left' },
});
