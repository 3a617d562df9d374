import { createContext, useContext, useEffect, useState, type ReactNode } from 'react';
import { Platform, ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { themeColors } from '@/core/theme';
import { keepFocusInView } from '@/platform/focusInView';

import { AtomPressable } from './AtomPressable';
import { AtomSnackbar } from './AtomSnackbar';
import { DrawerHeader, type DrawerHeaderProps } from './DrawerHeader';
import { KeyboardRoom } from './KeyboardRoom';
import { ModalWindow } from './ModalWindow';

export type DrawerProps = Omit<DrawerHeaderProps, 'onClose'> & {
  isModalVisible: boolean;
  onCloseModal?: () => void;
  /** Called by the close control only, before `onCloseModal`. */
  closeButtonCallback?: () => void;
  noModalHeader?: boolean;
  disableHardWareBackPress?: boolean;
  disableTouchOutsideToClose?: boolean;
  childContainerStyles?: StyleProp<ViewStyle>;
  /** Stays below the content, in view while that scrolls and while the keyboard is open. */
  footer?: ReactNode;
  /**
   * The content holds a list or a scrolling part of its own. Otherwise the body scrolls when the content does not
   * fit. Assumed of a body whose height `childContainerStyles` fixes.
   */
  hasOwnScroll?: boolean;
  /** Covers the dimmed screen, too. */
  over?: ReactNode;
  children?: ReactNode;
};

// A drawer inside another waits until that one is up, or it would come to lie below it.
const OuterDrawerIsUp = createContext(true);

/** A sheet over the dimmed screen. It never closes itself: it asks its owner, who holds `isModalVisible`. */
export function MoleculeBottomDrawer(props: DrawerProps) {
  const isOuterUp = useContext(OuterDrawerIsUp);
  return props.isModalVisible && isOuterUp ? <OpenDrawer {...props} /> : null;
}

function OpenDrawer(props: DrawerProps) {
  const { onCloseModal, closeButtonCallback, noModalHeader, childContainerStyles, isFullHeight, children } = props;
  const { width, height } = useDrawArea();
  const insets = useContext(SafeAreaInsetsContext);
  const isKeyboardShown = useKeyboardShown();
  const [isUp, setIsUp] = useState(false);
  useEffect(() => queueMicrotask(() => setIsUp(true)), []);

  const answerBackKey = () => {
    if (!props.disableHardWareBackPress) onCloseModal?.();
  };

  const { height: fixedHeight } = StyleSheet.flatten(childContainerStyles) ?? {};
  const bodyStyle = [styles.body, isFullHeight ? styles.wholeBody : { maxHeight: 0.95 * height - 90 }, childContainerStyles];
  const hasOwnScroll = props.hasOwnScroll ?? fixedHeight !== undefined;

  return (
    <ModalWindow onBackKey={answerBackKey} aria-label={props.modalTitle}>
      <OuterDrawerIsUp.Provider value={isUp}>
        <KeyboardRoom
          // A browser's keyboard makes the live height smaller, not the page.
          style={[styles.window, Platform.OS === 'web' ? { height } : styles.filling, { paddingTop: insets?.top }]}
        >
          <AtomSnackbar top={8} />
          <AtomPressable
            testID="drawer-outside"
            accessible={false}
            focusable={false}
            aria-hidden
            role="none"
            style={styles.outside}
            isPlain
            onPress={() => {
              if (!props.disableTouchOutsideToClose) onCloseModal?.();
            }}
          />
          <View style={[styles.sheet, { width }, isFullHeight && styles.fullHeight]}>
            {!noModalHeader && (
              <DrawerHeader
                {...props}
                onClose={() => {
                  closeButtonCallback?.();
                  onCloseModal?.();
                }}
              />
            )}
            {hasOwnScroll ? (
              <View style={bodyStyle}>{children}</View>
            ) : (
              <ScrollView
                style={bodyStyle}
                contentContainerStyle={styles.content}
                keyboardShouldPersistTaps="handled"
                onLayout={keepFocusInView}
              >
                {children}
              </ScrollView>
            )}
            {props.footer}
            {!isKeyboardShown && <View style={{ height: insets?.bottom }} />}
          </View>
          {props.over}
        </KeyboardRoom>
      </OuterDrawerIsUp.Provider>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { alignItems: 'center', justifyContent: 'flex-end', backgroundColor: themeColors.overlayNeutral },
  filling: { flex: 1 },
  outside: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, cursor: 'auto' },
  sheet: {
    minHeight: 50,
    maxHeight: '98%',
    overflow: 'hidden',
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: themeColors.light,
  },
  fullHeight: { height: '98%' },
  body: { width: '100%', flexGrow: 0, flexShrink: 1 },
  wholeBody: { flexGrow: 1, flexBasis: 0 },
  content: { flexGrow: 1 },
});
