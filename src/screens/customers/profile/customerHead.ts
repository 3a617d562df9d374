import { themeColors } from '@/core/theme';
import { INR, readAmount } from '@/core/values';
import type { Customer } from '@/store/customer';
import type { Amount } from '@/store/types';

/** "99001 45872 | Male (62Y)". Gender and age bring their separator along, also where there is no number. */
export function contactLine(customer: Customer) {
  const { customer_mobile_number = '', customer_gender, customer_age_in_years: years } = customer;
  const age = years === undefined || years === null || years === '' ? '' : `${years}Y`;
  if (!customer_gender && !age) return customer_mobile_number;
  return `${customer_mobile_number} | ${customer_gender ? customer_gender + (age && ` (${age})`) : age}`;
}

/** Above 0 the customer owes. It can be unknown. */
export function balanceOf(total_net: Amount) {
  const net = readAmount(total_net);
  const color = net < 0 ? themeColors.redError : net > 0 ? themeColors.systemGreen : themeColors.black;
  return { text: (total_net ?? null) === null ? '-' : (INR(Math.abs(net)) ?? '-'), color };
}
