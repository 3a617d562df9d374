import { dateRangeOptions, dayOf, rangeText } from './dateRanges';

test.each([
  [
    '2026-05-10',
    [
      '10/05/2026 - 10/05/2026',
      '03/05/2026 - 10/05/2026',
      '01/05/2026 - 31/05/2026',
      '01/04/2026 - 30/04/2026',
      '01/04/2026 - 30/06/2026',
    ],
  ],
  [
    '2026-03-31',
    [
      '31/03/2026 - 31/03/2026',
      '24/03/2026 - 31/03/2026',
      '01/03/2026 - 31/03/2026',
      '01/02/2026 - 28/02/2026',
      '01/01/2026 - 31/03/2026',
    ],
  ],
  [
    '2027-01-03',
    [
      '03/01/2027 - 03/01/2027',
      '27/12/2026 - 03/01/2027',
      '01/01/2027 - 31/01/2027',
      '01/12/2026 - 31/12/2026',
      '01/01/2027 - 31/03/2027',
    ],
  ],
])('the ranges offered on %s', (day, ranges) => {
  const options = dateRangeOptions(day);
  expect(options.slice(0, 5).map(rangeText)).toEqual(ranges);
  expect(options[2]?.to_date?.getMilliseconds()).toBe(999);
  expect(options[5]).toEqual({ option_id: 6, title: 'Custom', isCustom: true });
});

test('a date is the local day that it falls on', () => {
  expect(dayOf('2026-03-05')).toEqual(new Date(2026, 2, 5));
  expect(dayOf(new Date(2026, 2, 5, 23, 59))).toEqual(new Date(2026, 2, 5));
  expect(dayOf('no date')).toBeUndefined();
});
