import type { Form } from '../asRead.ts';
import { boolean, emptyOr, nullable, number, personName, phoneNumber, text, wholeNumber, type Read } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

const doctorFields = {
  doctor_id: nullable(wholeNumber),
  district_id: wholeNumber,
  doctor_name: personName,
  doctor_reg_no: emptyOr(text),
  doctor_address: emptyOr(text),
  specialization_id: nullable(wholeNumber),
  mobile_no: phoneNumber,
  is_commission_on_profit: nullable(boolean),
  commission: (value: unknown) => {
    const read = emptyOr(number)(value);
    if (read !== null && (read < 0 || read > 100)) throw 'a number from 0 to 100';
    return read;
  },
  hospital_name: emptyOr(text),
};

type Doctor = Record<string, unknown> & { doctor_id: number; doctor_name: string; doctor_reg_no: string };

/** Doctors as a business sees them, with what it shares with them. `condition` is SQL. */
export const findDoctors = (records: Records, business_id: number, condition: string, ...values: (string | number | null)[]) =>
  records.rows<Doctor>(
    `SELECT doctor_records.*, is_commission_on_profit, commission
     FROM doctor_records LEFT JOIN doctor_commissions c ON c.doctor_id = doctor_records.doctor_id AND business_id = ?
     WHERE ${condition} ORDER BY doctor_name COLLATE NOCASE, doctor_records.doctor_id LIMIT 100`,
    business_id,
    ...values,
  );

/** Nobody prescribed what has no doctor. */
export const doctorOf = (records: Records, business_id: number, doctor_id: number | null): Doctor | undefined =>
  doctor_id ? findDoctors(records, business_id, 'doctor_records.doctor_id = ?', doctor_id)[0] : undefined;

export const doctorForm: Form<typeof doctorFields> = {
  fields: doctorFields,
  id: 'doctor_id',
  find: ({ records, login }, id) => doctorOf(records, login.business_id, id) ?? {},
  together: [['is_commission_on_profit', 'commission']],
};

/** Adds a doctor, or corrects one whom the business has added. */
export function saveDoctor(records: Records, business_id: number, doctor: Read<typeof doctorFields>): Doctor {
  const {
    doctor_id: given_id,
    is_commission_on_profit,
    commission,
    district_id,
    doctor_name,
    specialization_id,
    ...details
  } = doctor;
  if (!records.row('SELECT 1 FROM districts WHERE district_id = ?', district_id)) {
    throw new Refusal('district_id must be a known district');
  }
  const doctor_reg_no = details.doctor_reg_no?.trim() ?? '';
  const twin = records.row<Doctor>(
    `SELECT * FROM doctors WHERE district_id = ? AND replace(doctor_reg_no, ' ', '') = replace(?, ' ', '') COLLATE NOCASE
       AND doctor_reg_no <> '' AND doctor_id IS NOT ?`,
    district_id,
    doctor_reg_no,
    given_id,
  );
  if (twin) throw new Refusal(`Dr. ${twin.doctor_name} already has the registration number ${doctor_reg_no}`);
  if (given_id && !records.row('SELECT 1 FROM doctors WHERE doctor_id = ? AND added_by = ?', given_id, business_id)) {
    throw new Refusal('doctor_id must be a doctor whom this business has added');
  }
  const saved = {
    district_id,
    doctor_name,
    doctor_reg_no,
    hospital_name: details.hospital_name ?? '',
    doctor_address: details.doctor_address ?? '',
    mobile_no: details.mobile_no,
    specialization_id,
    added_by: business_id,
  };
  if (given_id) records.update('doctors', saved, 'doctor_id', given_id);
  const doctor_id = given_id || records.insert('doctors', saved);
  records.run('DELETE FROM doctor_commissions WHERE business_id = ? AND doctor_id = ?', business_id, doctor_id);
  if (commission !== null) {
    records.insert('doctor_commissions', {
      business_id,
      doctor_id,
      is_commission_on_profit: is_commission_on_profit ?? false,
      commission,
    });
  }
  return doctorOf(records, business_id, doctor_id)!;
}
