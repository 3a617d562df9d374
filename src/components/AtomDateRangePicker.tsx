/*
 * Draws a pressable field with two days and, while it is open, a range dialog over them. The
 * picked range is not kept here: it goes to `onChange`, and the field shows it only once the owner
 * passes new dates in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Pencil from 'lucide-react-native/icons/pencil';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';
import type { DateRange } from '@/platform/datePicker';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { DateRangePicker } from './DateRangePicker';
import { dayOf, type DateValue } from './inputs/dateRanges';

type Props = {
  fromDate?: DateValue;
  toDate?: DateValue;
  onChange: (range: DateRange) => void;
  iconColor?: string;
  show_edit_icon?: boolean;
};

const NO_DATE = 'DD/MM/YYYY';

/** A field that shows a range of days and opens the dialog to change it. */
export function AtomDateRangePicker({ fromDate, toDate, onChange, iconColor, show_edit_icon }: Props) {
  // Null means closed. Otherwise it is the moment of the press, which stands in for an end that is
  // not set: with only a `fromDate` of 5 March, opened on 9 March, the dialog starts with 5 to 9
  // March. Held in state, it stays the same `Date` through later draws.
  const [openedAt, setOpenedAt] = useState<Date | null>(null);
  const from = dayOf(fromDate);
  const to = dayOf(toDate);
  // Both dates must be readable on the narrowest phone.
  const isNarrow = useDrawArea().width < 360;
  const close = () => setOpenedAt(null);

  // 5 March 2024 becomes "05 Mar 2024". The label for screen readers uses the same texts, so an
  // unset end is read out as the placeholder.
  const text = (value: Date | undefined) => (value ? dayjs(value).format('DD MMM YYYY') : NO_DATE);
  // `isSet` changes the colour only. The dash counts as set as soon as one of the two ends is.
  const part = (shown: string, isSet: boolean) => (
    <AtomText
      text={shown}
      ellipsis
      fontProperty={{
        fontTheme: 'headline_3',
        customStyle: {
          color: isSet ? themeColors.dark : themeColors.gray3,
          fontFamily: themeFontFamily.medium,
          fontSize: isNarrow ? themeFontSizes.extraSmall : themeFontSizes.medium,
          flexShrink: 1,
        },
      }}
    />
  );

  return (
    <>
      <AtomPressable
        aria-label={`Select Range, ${text(from)} - ${text(to)}`}
        onPress={() => setOpenedAt(new Date())}
        style={styles.field}
      >
        <CalendarDays size={24} color={iconColor ?? themeColors.dark} />
        <View style={styles.range}>
          {part(text(from), Boolean(from))}
          <View style={styles.dash}>{part('-', Boolean(from ?? to))}</View>
          {part(text(to), Boolean(to))}
        </View>
        {show_edit_icon && <Pencil size={20} color={themeColors.secondary} />}
      </AtomPressable>
      {openedAt ? (
        <DateRangePicker
          visible
          selectedDateRange={{ from_date: from ?? openedAt, to_date: to ?? openedAt }}
          onClose={close}
          onChangeDate={(range) => {
            // Closing comes first, so that the dialog goes even if `onChange` throws.
            close();
            onChange(range);
          }}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 56,
    paddingHorizontal: 15,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
    backgroundColor: themeColors.light,
  },
  range: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  dash: { marginHorizontal: 6 },
});
