/*
 * Draws the dialogs for a date, a range and a time in the application's colours and icons. Each is
 * wrapped in `InOurColours`, which hands theme and icons to react-native-paper and then has
 * `DialogName` label the dialog in a browser. The date and the range share `DayDialog` and differ
 * in how many days they give it and how they read its answer; the time goes to `ClockDialog` with
 * its props unchanged. The English texts are registered on import, before any dialog can be drawn.
 */
import { useEffect, type ComponentProps, type ReactNode } from 'react';
import { Platform } from 'react-native';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import Clock from 'lucide-react-native/icons/clock';
import Keyboard from 'lucide-react-native/icons/keyboard';
import Pencil from 'lucide-react-native/icons/pencil';
import X from 'lucide-react-native/icons/x';
import { configureFonts, MD3LightTheme, PaperProvider } from 'react-native-paper';
import { en, registerTranslation } from 'react-native-paper-dates';

import { themeColors, themeFontFamily } from '@/core/theme';

import { ClockDialog } from './ClockDialog';
import { DayDialog } from './DayDialog';

registerTranslation('en', en);

/**
 * Colours not named here keep the library's light values. `elevation` is spread by itself, since
 * replacing it whole would lose its other levels.
 */
const theme = {
  ...MD3LightTheme,
  colors: {
    ...MD3LightTheme.colors,
    primary: themeColors.secondary,
    onPrimary: themeColors.light,
    primaryContainer: themeColors.blueAccentBgSec,
    onPrimaryContainer: themeColors.secondary,
    secondaryContainer: themeColors.blueAccentBgSec,
    onSecondaryContainer: themeColors.secondary,
    tertiaryContainer: themeColors.blueAccentBgSec,
    onTertiaryContainer: themeColors.secondary,
    surface: themeColors.light,
    surfaceVariant: themeColors.gray2,
    onSurface: themeColors.dark,
    onSurfaceVariant: themeColors.gray4,
    outline: themeColors.gray3,
    backdrop: themeColors.overlayNeutral,
    elevation: { ...MD3LightTheme.colors.elevation, level2: themeColors.light, level3: themeColors.light },
  },
  // The face carries the weight.
  fonts: configureFonts({ config: { fontFamily: themeFontFamily.regular, fontWeight: 'normal' } }),
};

// The application's icons in place of the library's own, which would load a font of a megabyte.
const ICONS = {
  close: X,
  'pencil-outline': Pencil,
  'calendar-blank': CalendarDays,
  'chevron-left': ChevronLeft,
  'chevron-right': ChevronRight,
  'menu-down': ChevronDown,
  'menu-up': ChevronUp,
  'keyboard-outline': Keyboard,
  'clock-outline': Clock,
};
const settings = {
  // The library asks for icons by name. A name missing from `ICONS` draws a cross, so a library
  // part that uses a further icon needs an entry there.
  icon: ({ name, color, size }: { name: unknown; color?: string; size: number }) => {
    const Icon = ICONS[name as keyof typeof ICONS] ?? X;
    return <Icon size={size} color={color} />;
  },
};

/** In a browser the library gives neither its dialogs nor their fields a name for screen readers. Comes after them. */
function DialogName({ name }: { name: string }) {
  useEffect(() => {
    // Only a browser has the `document` that is searched below.
    if (Platform.OS !== 'web') return;
    // When several dialogs are open, the last one in the document is taken.
    const dialog = [...document.querySelectorAll('[aria-modal=true]')].at(-1);
    // Without a dialog the list holds a single undefined, which the optional calls below pass
    // over.
    for (const element of [dialog, ...(dialog?.querySelectorAll('input') ?? [])]) {
      // A label that is already there stays; a dialog or field without one gets the dialog's name.
      if (!element?.hasAttribute('aria-label')) element?.setAttribute('aria-label', name);
    }
  }, [name]);
  return null;
}

/**
 * `DialogName` stands last because React runs the effects of siblings in their order: those of the
 * dialog have run before it searches the document.
 */
const InOurColours = ({ name, children }: { name: string; children: ReactNode }) => (
  <PaperProvider theme={theme} settings={settings}>
    {children}
    <DialogName name={name} />
  </PaperProvider>
);

/**
 * Both ends are always set, and they may be the same day.
 */
export type DateRange = { startDate: Date; endDate: Date };

type DateDialogProps = { date?: Date; onConfirm: (date: Date) => void; onDismiss: () => void };

/**
 * One label goes with one given day, so only the first entry of the answer is read.
 */
export const DateDialog = ({ date, onConfirm, onDismiss }: DateDialogProps) => (
  <InOurColours name="Select date">
    <DayDialog
      title="Select date"
      labels={['Date']}
      given={[date]}
      onDismiss={onDismiss}
      // Without a picked date there is nothing to confirm.
      onConfirm={([picked]) => (picked ? onConfirm(picked) : onDismiss())}
    />
  </InOurColours>
);

type RangeDialogProps = {
  startDate?: Date;
  endDate?: Date;
  onConfirm: (range: DateRange) => void;
  onDismiss: () => void;
};

/**
 * The two labels and the two given days match by position. Tapping only 5 May confirms a range
 * from 5 May to 5 May; with no first day the dialog is dismissed instead.
 */
export const RangeDialog = ({ startDate, endDate, onConfirm, onDismiss }: RangeDialogProps) => (
  <InOurColours name="Select Range">
    <DayDialog
      title="Select Range"
      labels={['From', 'To']}
      given={[startDate, endDate]}
      onDismiss={onDismiss}
      // One tapped day is a range of that day.
      onConfirm={([from, to]) => (from ? onConfirm({ startDate: from, endDate: to ?? from }) : onDismiss())}
    />
  </InOurColours>
);

/**
 * The props are taken from `ClockDialog` itself, so a change to them there reaches the callers of
 * this one through the type checker.
 */
export const TimeDialog = (props: ComponentProps<typeof ClockDialog>) => (
  <InOurColours name="Select time">
    <ClockDialog {...props} />
  </InOurColours>
);
