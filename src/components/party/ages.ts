import dayjs from 'dayjs';

import type { Amount } from '@/core/values';

/** As a customer's record names them; a typed age is still text. */
export type Age = {
  customer_dob?: string | null;
  customer_age_in_years?: Amount;
  customer_age_in_months?: Amount;
};

/** The number 0 only says that no age is known; a typed "0" is one. */
const isEmpty = (age: Amount) => age === undefined || age === null || age === '' || age === 0;

const wholeNumber = (age: Amount) => Math.trunc(Number(age ?? 0)) || 0;

/** The completed years, and the months beyond them. */
export function ageOn(today: Date, dateOfBirth: string): Required<Pick<Age, 'customer_age_in_years' | 'customer_age_in_months'>> {
  const months = dayjs(today).diff(dateOfBirth, 'month');
  return { customer_age_in_years: Math.trunc(months / 12), customer_age_in_months: months % 12 };
}

/** What is wrong with a typed age, if anything. */
export function ageProblem({ customer_age_in_years, customer_age_in_months }: Age) {
  if (wholeNumber(customer_age_in_months) > 12) return 'Customer Age In Months Cannot Be Greater than 12';
  if (wholeNumber(customer_age_in_years) > 150) return 'Customer Age In Years Cannot Be Greater than 150';
  return undefined;
}

/** The first day of the month that lies so many years and months back; nothing without an age. */
export function birthFromAge(today: Date, { customer_age_in_years, customer_age_in_months }: Age) {
  if (isEmpty(customer_age_in_years) && isEmpty(customer_age_in_months)) return undefined;
  return dayjs(today)
    .startOf('month')
    .subtract(wholeNumber(customer_age_in_years) * 12 + wholeNumber(customer_age_in_months), 'month')
    .format('YYYY-MM-DD');
}
