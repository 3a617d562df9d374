/*
 * Puts the number of a bill and its date side by side, each in half a row. Whether `onChangeDate`
 * is given decides the second half: with it a date field that gets `date` as it came, without it a
 * disabled text field with the day formatted here. The caller's `number` props are spread last, so
 * they can replace the title and the keyboard.
 */
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import type { ComponentProps } from 'react';
import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateField } from '@/components/DateField';
import { fieldRows } from '@/components/inputs/fieldRows';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

type Props = {
  /** Of the number's field. */
  number: ComponentProps<typeof AtomTextGroupInput>;
  dateTitle?: string;
  date: string | number | Date | undefined;
  /** None on a bill that is only looked at. */
  onChangeDate?: (day: string) => void;
  /**
   * Reaches the date field only; a date that is just looked at ignores it.
   */
  isDateRequired?: boolean;
};

const FORMAT = 'DD-MM-YYYY';

/** The number of a bill beside its date. */
export function BillNumber({ number, dateTitle = ovStrings.bills.invoice_date, date, onChangeDate, isDateRequired }: Props) {
  // Without a date dayjs takes the present moment, which is valid. The check of `date` itself in
  // the next line therefore keeps a bill without one from showing today. A `date` of '2024-03-05'
  // is shown as 05-03-2024, one that cannot be read as an empty field.
  const day = dayjs(date);
  const shownDate = date && day.isValid() ? day.format(FORMAT) : '';
  return (
    <View style={[fieldRows.row, fieldRows.block]}>
      <View style={fieldRows.half}>
        <AtomTextGroupInput componentTitle={ovStrings.bills.invoice_number} inpKeyboardType="default" {...number} />
      </View>
      <View style={fieldRows.half}>
        {onChangeDate ? (
          <DateField
            title={dateTitle}
            placeholder={FORMAT}
            value={date as string | number | undefined}
            isRequired={isDateRequired}
            isTodayPreset
            onChange={onChangeDate}
          />
        ) : (
          <AtomTextGroupInput
            componentTitle={dateTitle}
            isDisabled
            rightIcon={(size) => <CalendarDays size={size} color={themeColors.gray6} />}
            inpPlaceholder={FORMAT}
            inpValue={shownDate}
          />
        )}
      </View>
    </View>
  );
}
