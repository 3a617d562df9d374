import { useState } from 'react';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';

import { useToday } from '@/core/hooks/useToday';
import { themeColors } from '@/core/theme';

import { AtomDatePicker } from './AtomDatePicker';
import type { Margins } from './AtomText';
import { AtomTextGroupInput } from './AtomTextGroupInput';

type Props = Margins & {
  title: string;
  value?: string | number | null;
  /** The day picked, as "YYYY-MM-DD". */
  onChange: (day: string) => void;
  isRequired?: boolean;
  placeholder?: string;
  /** How the day is shown. */
  format?: string;
  /** Without a value the calendar opens with today chosen. */
  isTodayPreset?: boolean;
};

/** A field whose day is picked from a calendar, which opens at the day shown. */
export function DateField({ title, value, onChange, placeholder, format = 'DD-MM-YYYY', isTodayPreset, ...field }: Props) {
  const [isPicking, setIsPicking] = useState(false);
  const today = useToday();
  const date = value ? dayjs(value) : undefined;
  return (
    <>
      <AtomTextGroupInput
        {...field}
        componentTitle={title}
        inpPlaceholder={placeholder}
        inpKeyboardType="default"
        isKeyboardOpenOnClick
        rightIcon={(size) => <CalendarDays size={size} color={themeColors.dark} />}
        inpValue={date?.isValid() ? date.format(format) : ''}
        onPress={() => setIsPicking(true)}
      />
      {isPicking && (
        <AtomDatePicker
          date={date?.isValid() ? date.toDate() : isTodayPreset ? dayjs(today).toDate() : undefined}
          onClose={() => setIsPicking(false)}
          onChangeDate={(day) => {
            setIsPicking(false);
            onChange(day);
          }}
        />
      )}
    </>
  );
}
