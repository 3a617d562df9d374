/*
 * Shows the choices of a drop-down in a window layer next to the button that opened it. The button
 * is measured first, `placeList` turns its span into a top and a height, and only then does the
 * list become visible and scroll to the chosen row. A choice goes out by its index; a press
 * outside or the back key closes. The component does not close itself after a choice: that is up
 * to the caller.
 */
import { useContext, useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';
import { Platform, Pressable, ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, type FontProperty } from '@/components/AtomText';
import { ModalWindow } from '@/components/ModalWindow';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { LIST_ROW_HEIGHT, placeList } from './dropdownPlace';

type Props = {
  button: RefObject<View | null>;
  name?: string;
  labels: string[];
  /**
   * Compared with the labels by text, while `onSelect` reports the position.
   */
  selectedLabel: string;
  style?: StyleProp<ViewStyle>;
  onSelect: (index: number) => void;
  onClose: () => void;
};

const font = (fontSize: number, fontFamily: string): FontProperty => ({
  fontTheme: 'headline_3',
  customStyle: { fontSize, fontFamily, color: themeColors.black },
});
const ROW_FONT = font(themeFontSizes.small, themeFontFamily.regular);
const CHOSEN_FONT = font(themeFontSizes.medium, themeFontFamily.semi_bold);

/** The open list of a drop-down, in a layer of its own over the whole window. */
export function DropdownList({ button, name, labels, selectedLabel, style, onSelect, onClose }: Props) {
  const { width, height } = useDrawArea();
  // Read from the context itself, which is null without a provider: the insets then count as 0.
  const insets = useContext(SafeAreaInsetsContext);
  const isKeyboardShown = useKeyboardShown();
  // Null until the button has been measured. Until then the list is laid out at opacity 0, so that
  // it is not seen jumping into place.
  const [buttonSpan, setButtonSpan] = useState<{ top: number; bottom: number } | null>(null);

  // The button moves when the window turns, and when the keyboard goes because this layer came.
  useEffect(() => {
    // The answer comes by callback, in window coordinates, which fit this layer because it covers
    // the whole window.
    button.current?.measureInWindow((_x, top, _width, buttonHeight) => setButtonSpan({ top, bottom: top + buttonHeight }));
  }, [button, width, height, isKeyboardShown]);

  // The chosen row starts in the middle, and keyboard users start at it.
  const scroll = useRef<ScrollView>(null);
  const startRow = useRef<View>(null);
  // A label that is not in the list gives -1, which becomes the first row: the list starts there
  // with nothing marked as chosen.
  const startIndex = Math.max(0, labels.indexOf(selectedLabel));
  const isPlaced = buttonSpan !== null;
  // The list may reach from the top inset to 8 above the bottom one: with a height of 800 and an
  // inset of 34, down to 758.
  const place = placeList(buttonSpan ?? { top: 0, bottom: 0 }, labels.length, {
    top: insets?.top ?? 0,
    bottom: height - (insets?.bottom ?? 0) - 8,
  });

  // The middle of the row less half the list. With rows of 40 and a list 200 high, index 6 gives
  // 260 - 100 = 160; index 1 would give -40 and stays at 0.
  const startOffset = Math.max(0, (startIndex + 0.5) * LIST_ROW_HEIGHT - place.height / 2);
  // An effect event, so that it reads the newest offset without making the effect run again. Focus
  // goes first, because a browser may scroll to what it focuses; the scroll after it has the last
  // word.
  const start = useEffectEvent(() => {
    if (Platform.OS === 'web') startRow.current?.focus();
    scroll.current?.scrollTo({ y: startOffset, animated: false });
  });
  // The span never returns to null, so this runs once per opening. A turned window moves the list
  // but does not take the user's scrolling back.
  useEffect(() => {
    if (isPlaced) start();
  }, [isPlaced]);

  // The column lies over the closing area but takes no touches itself (`box-none`), so a press
  // beside the list still closes it.
  return (
    <ModalWindow aria-label={name} onBackKey={onClose}>
      <Pressable accessible={false} focusable={false} tabIndex={-1} style={styles.outside} onPress={onClose} />
      <View pointerEvents="box-none" style={[styles.column, { width }]}>
        <View
          role="radiogroup"
          aria-label={name}
          style={[styles.list, { top: place.top, maxHeight: place.height, opacity: isPlaced ? 1 : 0 }, style]}
        >
          <ScrollView ref={scroll} keyboardShouldPersistTaps="handled">
            {labels.map((label, index) => {
              const isChosen = label === selectedLabel;
              return (
                <AtomPressable
                  key={index}
                  ref={index === startIndex ? startRow : undefined}
                  role="radio"
                  aria-checked={isChosen}
                  style={[styles.row, isChosen ? styles.chosen : null]}
                  onPress={() => onSelect(index)}
                >
                  <AtomText text={label} ellipsis fontProperty={isChosen ? CHOSEN_FONT : ROW_FONT} />
                </AtomPressable>
              );
            })}
          </ScrollView>
        </View>
      </View>
    </ModalWindow>
  );
}

/**
 * Rows must keep exactly `LIST_ROW_HEIGHT`, their border included, since the start offset is
 * reckoned from it.
 */
const styles = StyleSheet.create({
  outside: { position: 'absolute', inset: 0, cursor: 'auto' },
  column: { flex: 1, alignSelf: 'center' },
  list: {
    position: 'absolute',
    left: 16,
    right: 16,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: themeColors.gray3,
    borderRadius: 8,
    backgroundColor: themeColors.light,
    boxShadow: `0 4px 16px ${themeColors.primaryAccent}`,
  },
  row: {
    height: LIST_ROW_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
  },
  chosen: { backgroundColor: themeColors.gray },
});
