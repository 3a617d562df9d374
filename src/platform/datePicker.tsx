import { lazy, Suspense, type ComponentProps } from 'react';

import type * as Dialogs from './datePickerDialogs';

// The library and the interface kit below it are large, so they are loaded when the first picker opens.
const load = () => import('./datePickerDialogs');

const LazyDate = lazy(async () => ({ default: (await load()).DateDialog }));
const LazyRange = lazy(async () => ({ default: (await load()).RangeDialog }));
const LazyTime = lazy(async () => ({ default: (await load()).TimeDialog }));

export type { DateRange } from './datePickerDialogs';

/** Each dialog is open as long as it is drawn. */
export const DateDialog = (props: ComponentProps<typeof Dialogs.DateDialog>) => (
  <Suspense fallback={null}>
    <LazyDate {...props} />
  </Suspense>
);

export const RangeDialog = (props: ComponentProps<typeof Dialogs.RangeDialog>) => (
  <Suspense fallback={null}>
    <LazyRange {...props} />
  </Suspense>
);

export const TimeDialog = (props: ComponentProps<typeof Dialogs.TimeDialog>) => (
  <Suspense fallback={null}>
    <LazyTime {...props} />
  </Suspense>
);
