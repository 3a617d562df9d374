import { useState } from 'react';
import dayjs from 'dayjs';
import Clock from 'lucide-react-native/icons/clock';

import { themeColors } from '@/core/theme';

import { AtomDatePicker } from './AtomDatePicker';
import { AtomTextGroupInput } from './AtomTextGroupInput';
import { AtomTimePicker } from './AtomTimePicker';

type Props = {
  title: string;
  value?: number | string;
  /** The new time, as "YYYY-MM-DD HH:mm:ss". */
  onChange: (time: string) => void;
  /** How the time is shown. */
  format?: string;
  isRequired?: boolean;
  isDisabled?: boolean;
  /** The day is fixed elsewhere, as by a bill: only the time can be changed. */
  hasFixedDay?: boolean;
};

export const MOMENT_FORMAT = 'YYYY-MM-DD HH:mm:ss';

/** A field whose day is picked from a calendar, and then its time. */
export function DateTimeField({ title, value, onChange, format = 'DD-MM-YYYY hh:mm A', hasFixedDay, ...field }: Props) {
  const [picker, setPicker] = useState<'day' | 'time' | null>(null);
  const time = dayjs(value);
  return (
    <>
      <AtomTextGroupInput
        {...field}
        componentTitle={title}
        inpKeyboardType="default"
        isKeyboardOpenOnClick
        rightIcon={<Clock size={24} color={themeColors.dark} />}
        inpValue={time.isValid() ? time.format(format) : ''}
        onPress={() => setPicker(hasFixedDay ? 'time' : 'day')}
      />
      {picker === 'day' && (
        <AtomDatePicker
          date={time.isValid() ? time.toDate() : undefined}
          onClose={() => setPicker(null)}
          onChangeDate={(day) => {
            onChange(`${day} ${(time.isValid() ? time : dayjs()).format('HH:mm')}:00`);
            setPicker('time');
          }}
        />
      )}
      {picker === 'time' && (
        <AtomTimePicker
          hours={time.hour()}
          minutes={time.minute()}
          onClose={() => setPicker(null)}
          onChangeTime={(hours, minutes) => {
            setPicker(null);
            onChange(time.hour(hours).minute(minutes).format(MOMENT_FORMAT));
          }}
        />
      )}
    </>
  );
}
