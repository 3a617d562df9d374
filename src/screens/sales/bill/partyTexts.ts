import type { Amount } from '@/store/types';

type Person = { name?: string; gender?: string | null; age?: Amount };

/** "Lakshmi Devi (F | 52Y)". */
export function partyText({ name = '', gender, age }: Person) {
  if (!name && !gender) return '';
  const isBracketed = Boolean(name && gender);
  return [
    name,
    isBracketed && ' (',
    gender && gender.charAt(0).toUpperCase(),
    Number(age ?? 0) !== 0 && ` | ${age}Y`,
    isBracketed && ')',
  ]
    .filter(Boolean)
    .join('');
}

/** How a relative belongs to the customer; nothing for the customer in person, nor where the customer is a business. */
export const relationshipText = (
  patient: { patient_name?: string; relationship_name?: string | null },
  customer: { customer_name?: string; customer_is_business?: boolean },
) =>
  !customer.customer_is_business && patient.patient_name && patient.relationship_name && patient.relationship_name !== 'Self'
    ? `${patient.patient_name} is ${customer.customer_name}'s ${patient.relationship_name}`
    : '';
