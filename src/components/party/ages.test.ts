/*
 * Checks the step from an age to a date of birth, the step back, and the limits of a typed age.
 * Two fixed days stand in for today, so the results do not depend on the clock.
 */
import { ageOn, ageProblem, birthFromAge } from './ages';

/**
 * `Date` counts months from 0: 11 is December and 1 is February.
 */
const december = new Date(2026, 11, 31);
const february = new Date(2026, 1, 10);

// Five years and three months are 63 months, which lead from December 2026 to September 2021.
test.each([
  [december, '5', '3', '2021-09-01'],
  [february, '5', '3', '2020-11-01'],
  [december, '5', '12', '2020-12-01'],
  [december, '5', '', '2021-12-01'],
  [december, '0', '5', '2026-07-01'],
  [december, undefined, '5', '2026-07-01'],
  [december, 0, 0, undefined],
  [december, '', undefined, undefined],
])('in %s an age of %p years and %p months means a birth on %s', (today, years, months, birth) => {
  expect(birthFromAge(today, { customer_age_in_years: years, customer_age_in_months: months })).toBe(birth);
});

test('a date of birth gives completed years and the months beyond them', () => {
  expect(ageOn(february, '2020-11-01')).toEqual({ customer_age_in_years: 5, customer_age_in_months: 3 });
  expect(ageOn(february, '2026-02-10')).toEqual({ customer_age_in_years: 0, customer_age_in_months: 0 });
  // One day short of 26 years: 311 whole months, so 25 years and 11 months.
  expect(ageOn(february, '2000-02-11')).toEqual({ customer_age_in_years: 25, customer_age_in_months: 11 });
});

test('the months are doubted first', () => {
  expect(ageProblem({ customer_age_in_years: '151', customer_age_in_months: '13' })).toMatch(/Months/);
  expect(ageProblem({ customer_age_in_years: '151' })).toMatch(/Years/);
  // The limits themselves still pass.
  expect(ageProblem({ customer_age_in_years: '150', customer_age_in_months: '12' })).toBeUndefined();
});
