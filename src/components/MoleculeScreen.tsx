import { useContext, useEffect, useRef, type ReactNode } from 'react';
import { Keyboard, ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useClosingNote } from '@/core/hooks/useClosingNote';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { themeColors } from '@/core/theme';
import { keepFocusInView } from '@/platform/focusInView';
import { setInert } from '@/platform/inert';

import { AppHeader, type AppHeaderProps } from './AppHeader';
import { AtomButton, type AtomButtonProps } from './AtomButton';
import { AtomLoader } from './AtomLoader';
import { AtomSnackbar } from './AtomSnackbar';
import { HeldScreen, type Held } from './HeldScreen';
import { ReadOnly } from './inputs/readOnly';
import { KeyboardRoom } from './KeyboardRoom';
import { LongWaitNote } from './LongWaitNote';
import { RefusalNote } from './RefusalNote';

// What screens need more rarely: `MoleculeWindow` and `FormScreen` are other frames, `HeldScreen` keeps the user while a save is on
// its way and `useLeftForm` what he typed there; `useOpening` starts a form afresh, `useBackStep` has a say in going back,
// `backToHere` leads back here from another tab, `useReturnedParams` brings what the next screen chose; `ViewPermission` closes a
// screen to some. `MoleculeImageDrawer` takes pictures, `PageSlider` and `PicturePreview` show them, `AppScanQr` reads codes.

type Props = AppHeaderProps & {
  noHeader?: boolean;
  /** Covers all below the header: only while nothing on the screen can be used. */
  isLoading?: boolean;
  /** The same while a save is on its way whose end the user must see. Keeps him here, or asks when that takes long. */
  held?: Held | false;
  /** The content scrolls as a whole. Not for screens with a list. */
  scrolls?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  /** The screen's one filled button, always in reach of the thumb. */
  bottomButton?: AtomButtonProps;
  /** Why the user may only read this form, from `useRefusal`: it stands in place of the button. */
  refusal?: string;
  /** Stands in place of the button: a `MoleculeActionBar` for instance. */
  bottomBar?: ReactNode;
  /** One more figure above the bar; gives way to the keyboard. */
  bottomStrip?: ReactNode;
  children?: ReactNode;
};

/** Apart from the frame, which else would be drawn again at each change of screens. */
function ClosingNote() {
  useClosingNote(false);
  return null;
}

/** The frame of a screen: header, content, bottom button, message bar, loader, and room for the keyboard. */
export function MoleculeScreen(props: Props) {
  const { noHeader, isLoading, held, scrolls, contentStyle, bottomButton, refusal, bottomBar, children, ...header } = props;
  const hold = useRef<{ stepBack: () => void }>(null);
  const heldHeader = held && { answersArrow: true, onBackPress: () => hold.current?.stepBack() };
  const insets = useContext(SafeAreaInsetsContext);
  const isKeyboardShown = useKeyboardShown();
  // What is typed into a form after its save has left would be lost with the form.
  const content = useRef<View>(null);
  const isSaving = bottomButton?.isLoading === true;
  useEffect(() => {
    if (isSaving) Keyboard.dismiss();
    setInert(content.current, isSaving);
  }, [isSaving]);
  return (
    <KeyboardRoom role="main" parentTop={insets?.top} style={styles.screen}>
      <ClosingNote />
      <AtomSnackbar />
      {!noHeader && <AppHeader bottomLine {...header} {...heldHeader} />}
      <View
        ref={content}
        style={[styles.content, !scrolls && contentStyle, isSaving && styles.resting]}
        onLayout={keepFocusInView}
      >
        <ReadOnly.Provider value={refusal !== undefined}>
          {scrolls ? (
            <ScrollView
              style={styles.content}
              contentContainerStyle={[styles.scrolled, contentStyle]}
              keyboardShouldPersistTaps="handled"
            >
              {children}
            </ScrollView>
          ) : (
            children
          )}
        </ReadOnly.Provider>
      </View>
      {!isKeyboardShown && props.bottomStrip}
      {bottomBar ??
        (refusal ? (
          <RefusalNote text={refusal} />
        ) : (
          bottomButton && (
            <View style={styles.bottom}>
              <AtomButton state="primary" {...bottomButton} />
            </View>
          )
        ))}
      {held ? (
        <HeldScreen key={String(held.isOver)} ref={hold} {...held} />
      ) : (
        isLoading && (
          <AtomLoader>
            <LongWaitNote />
          </AtomLoader>
        )
      )}
    </KeyboardRoom>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: themeColors.light },
  content: { flex: 1 },
  scrolled: { flexGrow: 1 },
  resting: { pointerEvents: 'none' },
  bottom: {
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
});
