/*
 * Shows the time of a payment in a field that opens a picker when pressed. With picksDay the day
 * picker comes first and leads on to the time picker; otherwise only the time picker opens. The
 * time is not stored here: each pick is reported through onChange, and the next picker works from
 * the value the owner passes back.
 */
import { useState } from 'react';
import dayjs from 'dayjs';
import Clock from 'lucide-react-native/icons/clock';

import { AtomDatePicker } from '@/components/AtomDatePicker';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { AtomTimePicker } from '@/components/AtomTimePicker';
import { themeColors } from '@/core/theme';

type Props = {
  value?: number | string;
  /** The new time, as "YYYY-MM-DD HH:mm:ss". */
  onChange: (time: string) => void;
  /** The day is picked first. Otherwise it is the bill's, and only the time can be changed. */
  picksDay?: boolean;
};

const FORMAT = 'YYYY-MM-DD HH:mm:ss';

/** When a payment was made. */
export function PaymentTimeField({ value, onChange, picksDay }: Props) {
  const [picker, setPicker] = useState<'day' | 'time' | null>(null);
  // Without a value dayjs takes the present moment, so the field then shows the current time and
  // not a blank.
  const time = dayjs(value);
  return (
    <>
      <AtomTextGroupInput
        componentTitle="Payment Date"
        isRequired
        inpKeyboardType="default"
        isKeyboardOpenOnClick
        rightIcon={<Clock size={24} color={themeColors.dark} />}
        inpValue={time.isValid() ? time.format('DD-MM-YYYY hh:mm A') : ''}
        onPress={() => setPicker(picksDay ? 'day' : 'time')}
      />
      {picker === 'day' && (
        <AtomDatePicker
          date={time.isValid() ? time.toDate() : undefined}
          onClose={() => setPicker(null)}
          onChangeDate={(day) => {
            // The new day is joined to the old hour and minute, and the seconds become 0: a time
            // of 14:35:20 is reported as the picked day at 14:35:00. It is reported before the
            // time is picked, so closing the next picker does not take the day back.
            onChange(`${day} ${time.format('HH:mm')}:00`);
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
            // Only hour and minute are replaced; day and seconds stay, so 14:35:20 with 9 and 5
            // picked becomes 09:05:20.
            onChange(time.hour(hours).minute(minutes).format(FORMAT));
          }}
        />
      )}
    </>
  );
}
