import { useEffect, useEffectEvent, useState, type ComponentProps, type ReactNode } from 'react';
import { ActivityIndicator, Modal, StyleSheet, View } from 'react-native';

import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';

import type * as Dialogs from './datePickerDialogs';
import { noteClosing } from './doubleTap';

export type { DateRange } from './datePickerDialogs';

let loaded: typeof Dialogs | undefined;

type Props = { onDismiss: () => void; children: (dialogs: typeof Dialogs) => ReactNode };

/**
 * The library and the interface kit below it are large, so they are loaded when the first dialog opens. That takes a
 * slow phone a moment: the tap shows at once, and a second one goes nowhere. A browser without a connection cannot
 * load them at all; the dialog then closes and says so, and the next tap tries again.
 */
function WhenLoaded({ onDismiss, children }: Props) {
  const [dialogs, setDialogs] = useState(loaded);
  useEffect(() => () => noteClosing(true), []);
  const giveUp = useEffectEvent(onDismiss);
  useEffect(() => {
    if (loaded) return;
    import('./datePickerDialogs').then(
      (all) => {
        loaded = all;
        setDialogs(all);
      },
      () => {
        showFailure('This could not be loaded. Please try again');
        giveUp();
      },
    );
  }, []);
  if (dialogs) return children(dialogs);
  return (
    <Modal visible transparent animationType="none" statusBarTranslucent onRequestClose={onDismiss}>
      <View style={styles.waiting}>
        <ActivityIndicator aria-label="Loading" size="large" color={themeColors.light} />
      </View>
    </Modal>
  );
}

/** Each dialog is open as long as it is drawn. */
export const DateDialog = (props: ComponentProps<typeof Dialogs.DateDialog>) => (
  <WhenLoaded onDismiss={props.onDismiss}>{(dialogs) => <dialogs.DateDialog {...props} />}</WhenLoaded>
);

export const RangeDialog = (props: ComponentProps<typeof Dialogs.RangeDialog>) => (
  <WhenLoaded onDismiss={props.onDismiss}>{(dialogs) => <dialogs.RangeDialog {...props} />}</WhenLoaded>
);

export const TimeDialog = (props: ComponentProps<typeof Dialogs.TimeDialog>) => (
  <WhenLoaded onDismiss={props.onDismiss}>{(dialogs) => <dialogs.TimeDialog {...props} />}</WhenLoaded>
);

const styles = StyleSheet.create({
  waiting: { flex: 1, justifyContent: 'center', backgroundColor: themeColors.overlayNeutral },
});
