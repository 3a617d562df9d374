import type { Patient } from '@/api/patients';
import type { GenderAge } from '@/components/party/DrawerAddGenderAge';
import { readAmount } from '@/core/values/money';

/** Nothing while less than a year is known. */
export function ageText({ patient_age, patient_age_in_months }: Patient) {
  if (!(readAmount(patient_age) > 0)) return undefined;
  const months = readAmount(patient_age_in_months) > 0 ? ` ${patient_age_in_months} Months` : '';
  return `${patient_age} Years${months}`;
}

/** The drawers for a person's details know him by the fields of a customer. */
export const toPerson = (patient: Patient): GenderAge => ({
  customer_gender: patient.patient_gender,
  customer_dob: patient.patient_dob,
  customer_age_in_years: patient.patient_age,
  customer_age_in_months: patient.patient_age_in_months,
});

export const fromPerson = (person: GenderAge): Partial<Patient> => ({
  patient_gender: person.customer_gender,
  patient_dob: person.customer_dob,
  patient_age: person.customer_age_in_years,
  patient_age_in_months: person.customer_age_in_months,
});

/** The record that replaces the stored one. The age travels as the date of birth. */
export const patientRequest = (patient: Patient) => ({
  patient_id: patient.patient_id || undefined,
  patient_name: patient.patient_name,
  patient_address: patient.patient_address,
  patient_discount: patient.patient_discount,
  patient_dob: patient.patient_dob,
  patient_gender: patient.patient_gender,
  patient_mobile_number: patient.patient_mobile_number,
  patient_reference_no: patient.patient_reference_no,
  relationship_id: patient.relationship_id,
  as_read: patient.as_read,
});
