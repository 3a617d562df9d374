import { lazy, Suspense, type ComponentProps, type ReactNode } from 'react';
import { ActivityIndicator, Modal, StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

import type * as Dialogs from './datePickerDialogs';

// The library and the interface kit below it are large, so they are loaded when the first picker opens.
const load = () => import('./datePickerDialogs');

const LazyDate = lazy(async () => ({ default: (await load()).DateDialog }));
const LazyRange = lazy(async () => ({ default: (await load()).RangeDialog }));
const LazyTime = lazy(async () => ({ default: (await load()).TimeDialog }));

/** A slow phone takes a moment for the first dialog. The tap shows at once, and a second one goes nowhere. */
const WhenLoaded = ({ children }: { children: ReactNode }) => (
  <Suspense
    fallback={
      <Modal visible transparent animationType="none" statusBarTranslucent>
        <View style={styles.waiting}>
          <ActivityIndicator size="large" color={themeColors.light} />
        </View>
      </Modal>
    }
  >
    {children}
  </Suspense>
);

export type { DateRange } from './datePickerDialogs';

/** Each dialog is open as long as it is drawn. */
export const DateDialog = (props: ComponentProps<typeof Dialogs.DateDialog>) => (
  <WhenLoaded>
    <LazyDate {...props} />
  </WhenLoaded>
);

export const RangeDialog = (props: ComponentProps<typeof Dialogs.RangeDialog>) => (
  <WhenLoaded>
    <LazyRange {...props} />
  </WhenLoaded>
);

export const TimeDialog = (props: ComponentProps<typeof Dialogs.TimeDialog>) => (
  <WhenLoaded>
    <LazyTime {...props} />
  </WhenLoaded>
);

const styles = StyleSheet.create({
  waiting: { flex: 1, justifyContent: 'center', backgroundColor: themeColors.overlayNeutral },
});
