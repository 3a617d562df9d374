/*
 * Tests the segmented date field on two levels. Tables of cases check the functions that sort
 * typed text into segments and compose a date from them. Then a field is drawn under an owner that
 * hands each reported date back as the value, so the echo of typing is part of the test. The clock
 * is faked because the field ignores dates echoed within 400 ms of the start of a burst and waits
 * 15 ms after a blur before it complains.
 */
import { useState } from 'react';
import { fireEvent, render, screen } from '@testing-library/react-native';

import { passTime } from '@test/passTime';

import { AtomDateInput, DATE_TYPES } from './AtomDateInput';
import { composeDate, NO_DATE, typeSegment, type DateFormat, type Segment, type Segments } from './inputs/dateSegments';

const { MM_YY, DD_MM_YYYY } = DATE_TYPES;

// Months count from 0 here, so this is 10 July 2026.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 6, 10) }));
afterEach(() => jest.useRealTimers());

// Columns: name, segments before, the segment typed in, its whole new text, the format, the
// segments that change, and where the focus goes. Null in place of the changes means that the text
// is refused.
test.each<[string, Partial<Segments>, Segment, string, DateFormat, Partial<Segments> | null, Segment | undefined]>([
  ['one digit stays', {}, 'month', '0', MM_YY, { month: '0' }, undefined],
  ['two digits move on', { month: '0' }, 'month', '05', MM_YY, { month: '05' }, 'year'],
  ['month 13 is refused', { month: '1' }, 'month', '13', MM_YY, null, undefined],
  ['day 32 is refused', { day: '3' }, 'day', '32', DD_MM_YYYY, null, undefined],
  ['a slash ends a month of one digit', { month: '1' }, 'month', '1/', MM_YY, { month: '01' }, 'year'],
  ['and what follows it is the year', { month: '1' }, 'month', '1/2', MM_YY, { month: '01', year: '2' }, 'year'],
  ['August is complete after its 8', { month: '8' }, 'month', '82', MM_YY, { month: '08', year: '2' }, 'year'],
  ['a letter is dropped', { month: '1' }, 'month', '1a', MM_YY, { month: '1' }, undefined],
  ['a third year digit stays in view', { year: '26' }, 'year', '267', MM_YY, { year: '267' }, undefined],
  ['an emptied month moves back to the day', { month: '1' }, 'month', '', DD_MM_YYYY, { month: '' }, 'day'],
  ['but has none to move to', { month: '1' }, 'month', '', MM_YY, { month: '' }, undefined],
  ['digits typed ahead go to the next segment', { month: '05' }, 'month', '052', MM_YY, { month: '05', year: '2' }, 'year'],
  ['a pasted month and year', {}, 'month', '05/26', MM_YY, { month: '05', year: '26' }, 'year'],
  ['a pasted whole year', {}, 'year', '5/2026', MM_YY, { month: '05', year: '26' }, 'year'],
  ['a pasted date', {}, 'day', '5-3-2026', DD_MM_YYYY, { day: '05', month: '03', year: '2026' }, 'year'],
])('%s', (_, old, segment, text, format, segments, moveTo) => {
  // Each row lists just the segments that matter; the others are filled in as empty on both sides.
  const typed = typeSegment({ ...NO_DATE, ...old }, segment, text, format);
  // `isAhead` is blanked because the table does not state it. A refusal stays null and is compared
  // as such.
  expect(typed && { ...typed, isAhead: undefined }).toEqual(
    segments && { segments: { ...NO_DATE, ...old, ...segments }, moveTo, isAhead: undefined },
  );
});

// A two-digit year belongs to the 2000s, so 99 gives 2099, and a missing day becomes the first. A
// year whose length does not fit the format gives no date: 2026 in MM/YY, or 202 in DD/MM/YYYY.
test.each([
  [{ day: '', month: '05', year: '26' }, MM_YY, '2026-05-01'],
  [{ day: '', month: '05', year: '99' }, MM_YY, '2099-05-01'],
  [{ day: '', month: '00', year: '26' }, MM_YY, null],
  [{ day: '', month: '5', year: '26' }, MM_YY, '2026-05-01'],
  [{ day: '', month: '05', year: '2026' }, MM_YY, null],
  [{ day: '05', month: '03', year: '2026' }, DD_MM_YYYY, '2026-03-05'],
  [{ day: '05', month: '03', year: '202' }, DD_MM_YYYY, null],
])('%j as %s reports %s', (segments, format, date) => expect(composeDate(segments, format)).toBe(date));

/**
 * Not cleared between the tests here, so the whole list of calls is compared just in the first
 * test that draws the field. The later ones look at the last call.
 */
const reports = jest.fn();
const month = () => screen.getByLabelText('month');
const year = () => screen.getByLabelText('year');

/** Keeps the date as the batch forms do: no date yet is an absent value. */
function Owner({ given }: { given?: string }) {
  const [state, setState] = useState({ given, value: given });
  // Set while drawing, so React starts over with the new value before the field sees the old one.
  // A changed `given` overrules what was typed since.
  if (state.given !== given) setState({ given, value: given });
  return (
    <AtomDateInput
      format={MM_YY}
      default_day="01"
      value={state.value}
      onChangeText={(date) => {
        reports(date);
        // Null becomes undefined, so the field gets the same absent value after its own "no date
        // yet" as from an owner who empties it. It has to tell the two apart.
        setState({ given, value: date ?? undefined });
      }}
    />
  );
}

test('retyping the year of a saved expiry keeps the month, and an owner who empties the field empties it', async () => {
  await render(<Owner given="2027-08-31" />);
  await passTime(1000);
  // With 500 ms between the texts each one begins a new burst of typing. The first report of null
  // comes back as an absent value, which must not wipe the month.
  for (const text of ['2', '', '2', '28']) {
    await fireEvent.changeText(year(), text);
    await passTime(500);
    expect(month()).toHaveDisplayValue('08');
  }
  expect(year()).toHaveDisplayValue('28');
  // The saved day 31 is not kept: `default_day` comes first, so the date is reported with day 01.
  expect(reports.mock.calls).toEqual([[null], [null], [null], ['2028-08-01']]);

  // The last report was a date, not null, so this absent value is no echo and empties the
  // segments.
  await screen.rerender(<Owner given={undefined} />);
  expect(month()).toHaveDisplayValue('');
  expect(year()).toHaveDisplayValue('');
});

test('a month of one digit gets its 0 when it is left', async () => {
  await render(<Owner />);
  await fireEvent(month(), 'focus');
  await fireEvent.changeText(month(), '1');
  // Leaving pads the 1 to 01. One digit alone does not move the focus, as 10, 11 or 12 could still
  // follow.
  await fireEvent(month(), 'blur');
  await fireEvent(year(), 'focus');
  await fireEvent.changeText(year(), '28');
  expect(month()).toHaveDisplayValue('01');
  expect(reports).toHaveBeenLastCalledWith('2028-01-01');
});

test('leaving an impossible month says what is expected, once the focus has left the field', async () => {
  await render(<Owner />);
  await fireEvent(month(), 'focus');
  await fireEvent.changeText(month(), '00');
  await fireEvent(month(), 'blur');
  // Comes before the 15 ms are over and stops the timer that the blur started. So even 100 ms
  // later there is no message, though month 00 gives no date.
  await fireEvent(year(), 'focus');
  await fireEvent.changeText(year(), '26');
  await passTime(100);
  expect(screen.queryByText('Fill in MM/YY Format')).toBeNull();
  await fireEvent(year(), 'blur');
  await passTime(15);
  expect(screen.getByText('Fill in MM/YY Format')).toBeOnTheScreen();
  // The message goes as soon as the focus is back, before anything is corrected.
  await fireEvent(month(), 'focus');
  expect(screen.queryByText('Fill in MM/YY Format')).toBeNull();
});

test('13/27 becomes no other month of that year', async () => {
  await render(<Owner />);
  await fireEvent.changeText(month(), '1');
  // The 3 is refused and the 1 stays. A slash right after that refusal is refused too, or it would
  // turn the 1 into 01 and the user's 13 into January.
  for (const refused of ['13', '1/']) {
    await fireEvent.changeText(month(), refused);
    expect(month()).toHaveDisplayValue('1');
  }
  // Because a digit was refused last, leaving empties the month instead of padding it. Otherwise
  // the 27 typed next would report 2027-01-01.
  await fireEvent(month(), 'blur');
  await fireEvent.changeText(year(), '27');
  expect(reports).toHaveBeenLastCalledWith(null);
  await fireEvent(year(), 'blur');
  await passTime(15);
  expect(screen.getByText('Fill in MM/YY Format')).toBeOnTheScreen();
  // Over a 1 that still stood there, this one would be no change.
  expect(month()).toHaveDisplayValue('');
  // Now the 1 is meant as a month. It is reported as January at once, even before it is padded in
  // the field.
  await fireEvent.changeText(month(), '1');
  expect(reports).toHaveBeenLastCalledWith('2027-01-01');
  // A year of one digit is no date, so the owner is told null and does not keep the January
  // reported before.
  await fireEvent.changeText(year(), '7');
  expect(reports).toHaveBeenLastCalledWith(null);
});
