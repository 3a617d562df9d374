/*
 * Covers the way from typed characters to a day: the slashes put in, the day read from the result,
 * and the reason given when typed days are refused.
 */
import { findTypingProblem, readDay, withSlashes } from './typedDays';

// The year 0026 is refused because `Date` takes 26 for 1926, which no longer matches what was
// typed.
test.each([
  ['05122026', '05/12/2026', new Date(2026, 11, 5)],
  ['5-1-2026', '05/01/2026', new Date(2026, 0, 5)],
  ['29022028', '29/02/2028', new Date(2028, 1, 29)],
  ['29022026', '29/02/2026', undefined],
  ['31112026', '31/11/2026', undefined],
  ['12302026', '12/30/2026', undefined],
  ['01010026', '01/01/0026', undefined],
  ['0512', '05/12', undefined],
])('%s is read day first, if there is such a day', (typed, shown, day) => {
  expect(withSlashes(typed)).toBe(shown);
  expect(readDay(shown)).toEqual(day);
});

// An empty last day is allowed, an empty first day is not.
test.each([
  [['30/12/2026', '01/12/2026'], /end before/],
  [['31/11/2026', ''], /no such day/],
  [['01/12/2026', '30/1'], /format/],
  [['', '30/12/2026'], /format/],
  [['30/12/2026', '30/12/2026'], undefined],
  [['30/12/2026', ''], undefined],
])('%j is refused with its reason, or taken', (typed, problem) => {
  if (problem) expect(findTypingProblem(typed)).toMatch(problem);
  else expect(findTypingProblem(typed)).toBeUndefined();
});
