/*
 * A text box that shows typing at once but reports it for searching only after a pause. Each
 * keystroke goes into local state, to `onChangeText` and into the typing-pause hook, which later
 * hands the settled text to `onTypeComplete`. The state also remembers the last reported text, so
 * that an echo from the owner can be told from a new value. Clearing bypasses the pause, and a
 * value from outside cancels the search for the text it replaced.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import Search from 'lucide-react-native/icons/search';
import X from 'lucide-react-native/icons/x';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useTypingPause } from '@/core/hooks/useTypingPause';
import { MAX_GROWTH } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { marginsOf, type Margins } from './AtomText';
import { capitals } from './inputs/FieldEntry';
import { FieldLabel } from './inputs/FieldLabel';
import { bareInput } from './inputs/inputStyle';
import { keepCaret, selectFocused, selectsOnFocus } from './inputs/selectText';

type Props = Margins & {
  /** A new value replaces what is typed, except the one that only repeats what was just reported. */
  value?: string;
  placeholder?: string;
  autoFocus?: boolean;
  componentTitle?: string;
  isRequired?: boolean;
  /**
   * Typed text is turned into capitals; a `value` from the owner is shown as it comes.
   */
  isCapitalizedInput?: boolean;
  onChangeText?: (text: string) => void;
  /** 500 ms after the last keystroke; at once with "" on clearing. */
  onTypeComplete?: (text: string) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  onClear?: () => void;
  focusOnClear?: boolean;
};

const COMPLETION_DELAY = 500;

/** The search box above lists. It keeps the typed text itself, so that a keystroke redraws no list. */
export function MoleculeSearchField(props: Props) {
  // Without a `value` this is "" on every render, so the comparison below finds no change and the
  // typed text stays.
  const { value = '', autoFocus, onChangeText, onTypeComplete, focusOnClear = true } = props;
  const input = useRef<TextInput>(null);
  const [isFocused, setFocused] = useState(false);
  const isNarrow = useDrawArea().width < 360;
  // `text` is what the box shows, `value` the prop last taken in, `reported` the last text told to
  // the owner or received from it.
  const [typed, setTyped] = useState({ text: value, value, reported: value });

  // The owner passes back what it was told. By then more may have been typed, which must stay.
  if (value !== typed.value) {
    // Set during rendering, so the outdated text is not painted first; storing `value` as well
    // keeps this from repeating. With "mi" reported and "mivo" typed, an incoming "mi" keeps
    // "mivo", while "bravanox" replaces it.
    setTyped({ value, reported: value, text: value === typed.reported ? typed.text : value });
  }

  const { text } = typed;
  const completion = useTypingPause(
    (completed) => {
      // Without this record the owner's echo would look like a new value and wipe out the letters
      // typed since.
      setTyped((old) => ({ ...old, reported: completed }));
      onTypeComplete?.(completed);
    },
    COMPLETION_DELAY,
    false,
  );
  const dropReplaced = useEffectEvent(() => {
    // After a keystroke both texts are equal and the wait goes on. After a replacement from
    // outside the pending text differs and must not be searched for.
    if (completion.pendingText() !== text) completion.cancel();
  });
  useEffect(() => dropReplaced(), [text]);

  useEffect(() => {
    if (!autoFocus) return;
    const next = setTimeout(() => input.current?.focus(), 0);
    return () => clearTimeout(next);
  }, [autoFocus]);

  const type = (entry: string) => {
    keepCaret(input.current, entry);
    // Converted before it is stored and passed on: if "MI" were shown while "mi" was pending, the
    // comparison after each change would cancel the search.
    const newText = props.isCapitalizedInput ? entry.toUpperCase() : entry;
    setTyped((old) => ({ ...old, text: newText }));
    completion.typed(newText);
    onChangeText?.(newText);
  };
  const clear = () => {
    // Noted as reported, so that an owner answering with "" does not erase what is typed right
    // after clearing.
    setTyped((old) => ({ ...old, text: '', reported: '' }));
    // The waiting text is dropped first, or it would still be searched for after the empty one.
    completion.cancel();
    onChangeText?.('');
    onTypeComplete?.('');
    if (focusOnClear) input.current?.focus();
    props.onClear?.();
  };

  return (
    <View style={marginsOf(props)}>
      <FieldLabel title={props.componentTitle} isRequired={props.isRequired} />
      <View style={[styles.box, isFocused ? styles.focused : null]}>
        <TextInput
          ref={input}
          inputMode="search"
          enterKeyHint="search"
          aria-label={props.componentTitle ?? props.placeholder ?? 'Search'}
          value={text}
          placeholder={props.placeholder}
          placeholderTextColor={themeColors.gray3}
          autoFocus={autoFocus}
          autoCapitalize={capitals(props)}
          autoComplete="off"
          autoCorrect={false}
          maxFontSizeMultiplier={MAX_GROWTH}
          cursorColor={themeColors.secondary}
          selectionColor={themeColors.accent}
          selectionHandleColor={themeColors.secondary}
          onChangeText={type}
          selectTextOnFocus={selectsOnFocus}
          onFocus={(event) => {
            selectFocused(event);
            setFocused(true);
            props.onFocus?.();
          }}
          onBlur={() => {
            setFocused(false);
            props.onBlur?.();
          }}
          style={[styles.input, isNarrow && styles.smallInput, { paddingLeft: isFocused ? 14 : 15 }]}
        />
        {text ? (
          <AtomPressable aria-label="Clear" onPress={clear} style={styles.icon}>
            <X size={25} color={themeColors.gray3} />
          </AtomPressable>
        ) : (
          <AtomPressable
            role="none"
            aria-hidden
            accessible={false}
            focusable={false}
            isPlain
            onPress={() => input.current?.focus()}
            style={styles.icon}
          >
            <Search size={24} color={themeColors.dark} />
          </AtomPressable>
        )}
      </View>
    </View>
  );
}

/**
 * Focus widens the border from 1 to 2 while the left padding falls from 15 to 14. Both pairs add
 * up to 16, so the text does not shift.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
    backgroundColor: themeColors.light,
  },
  focused: {
    borderWidth: 2,
    borderColor: themeColors.secondary,
    boxShadow: `0 2px 8px ${themeColors.translucentPrimary}`,
  },
  input: {
    ...bareInput,
    flex: 1,
    alignSelf: 'stretch',
    color: themeColors.dark,
    fontFamily: themeFontFamily.regular,
    fontSize: 16,
  },
  icon: { width: 44, paddingRight: 16, alignSelf: 'stretch', alignItems: 'flex-end', justifyContent: 'center' },
  // A hint of some 25 letters has to fit beside a filter.
  smallInput: { fontSize: 13 },
});
