/*
 * Shows the date and time controls in two halves, typed and picked, which hold their state apart
 * from each other. What a control reports is kept here and handed back to it as its value, and
 * mostly written out as a caption or a button title. The tests find controls by these texts, such
 * as the button titled 2026-03-05.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { DATE_TYPES } from '@/components/AtomDateInput';
import { AtomDatePicker } from '@/components/AtomDatePicker';
import { AtomDateRangePicker } from '@/components/AtomDateRangePicker';
import { AtomText } from '@/components/AtomText';
import { AtomTimePicker } from '@/components/AtomTimePicker';
import { MoleculeDateInputGroup } from '@/components/MoleculeDateInputGroup';
import { MoleculeDateRangeSelector } from '@/components/MoleculeDateRangeSelector';
import { ovStrings } from '@/core/strings';

import { Group, Sample } from '../parts';

function Typed() {
  // Only month and year are typed, and `default_day` completes them to a full date. A null from
  // the field is kept as undefined, and the caption then reads "reports undefined".
  const [expiry, setExpiry] = useState<string | undefined>('2027-08-01');
  // Starts without a value, so an empty field can be seen beside the filled one.
  const [date, setDate] = useState<string | undefined>();
  return (
    <Group title="Typed dates">
      <Sample of={`reports ${expiry}`}>
        <MoleculeDateInputGroup
          heading="Batch Expiry Date"
          isRequired
          format={DATE_TYPES.MM_YY}
          default_day="01"
          value={expiry}
          onChangeText={(value) => setExpiry(value ?? undefined)}
        />
      </Sample>
      <Sample of={`reports ${date}`}>
        <MoleculeDateInputGroup heading="Date" isOptional value={date} onChangeText={(value) => setDate(value ?? undefined)} />
      </Sample>
      <AtomButton state="smallOutline" title="Empty both" onPress={() => [setExpiry, setDate].map((set) => set(undefined))} />
    </Group>
  );
}

function Picked() {
  // One value for three dialogs, so no two are open together. The date and time pickers are
  // mounted only while open and thus start from the current value, while the range selector stays
  // mounted and is told by a flag. `AtomDateRangePicker` gets no such flag and is not counted
  // here.
  const [open, setOpen] = useState<'date' | 'time' | 'range' | null>(null);
  const [date, setDate] = useState('2026-03-05');
  const [time, setTime] = useState({ hours: 0, minutes: 30 });
  // Empty until a range is picked. The setter is passed on as it is, so each report replaces both
  // ends at once.
  const [range, setRange] = useState<{ startDate?: Date; endDate?: Date }>({});
  const [chosen, setChosen] = useState('');
  const close = () => setOpen(null);
  return (
    <Group title="Picked dates" isWide>
      <AtomButton state="outline" title={date} onPress={() => setOpen('date')} />
      <AtomButton state="outline" title={`${time.hours}:${time.minutes}`} onPress={() => setOpen('time')} />
      <AtomDateRangePicker fromDate={range.startDate} toDate={range.endDate} show_edit_icon onChange={setRange} />
      <AtomButton state="outline" title={`Range of a report ${chosen}`} onPress={() => setOpen('range')} />
      {open === 'date' && (
        <AtomDatePicker
          date={date}
          onClose={close}
          onChangeDate={(picked) => {
            // Without this `open` would stay at 'date' and the picker in place. React draws both
            // changes together, so the button has its new title when the picker goes.
            close();
            setDate(picked);
          }}
        />
      )}
      {open === 'time' && (
        <AtomTimePicker
          {...time}
          onClose={close}
          onChangeTime={(hours, minutes) => {
            // Hours and minutes come as two arguments but are kept as one object, which is spread
            // into the picker's props at the next opening.
            close();
            setTime({ hours, minutes });
          }}
        />
      )}
      <MoleculeDateRangeSelector
        isModalVisible={open === 'range'}
        onCloseModal={close}
        modalTitle={ovStrings.more.businessReport.select_date_range}
        closeButtonText={ovStrings.dismiss}
        onPress={(option) => {
          // The selector stays mounted, so closing it means only that its flag turns false. An
          // option without a title is shown as "none".
          close();
          setChosen(option.title ?? 'none');
        }}
      />
    </Group>
  );
}

export const Dates = () => (
  <View>
    <Typed />
    <Picked />
    <AtomText text="End" />
  </View>
);
