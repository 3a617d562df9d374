/*
 * Finds and saves the doctors of a business and searches the specializations, which are the same
 * for each business. The doctor search gives findDoctors an SQL condition followed by its values,
 * so the values must stay in the order of the question marks.
 */
import { savesFields } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { nullable, soughtPerson, text, wholeNumber } from '../fields.ts';
import { saveDoctor, doctorForm, findDoctors } from '../trade/doctors.ts';

/**
 * The title is cut only before a dot or a space: "Dr. Rao" is searched as "rao", while "Drishti"
 * keeps its first letters. The number is compared with the text as it came. Without a district the
 * column is compared with itself, which passes every doctor who has one.
 */
export const doctors: Area = {
  'python doctor/search_doctors': forBusiness(
    { search_text: soughtPerson, district_id: nullable(wholeNumber) },
    ({ search_text, district_id }, { records, login }) => ({
      doctors: findDoctors(
        records,
        login.business_id,
        '(instr(lower(doctor_name), ?) > 0 OR instr(mobile_no, ?) > 0) AND district_id = coalesce(?, district_id)',
        // Names are kept without the title that people put before them.
        search_text.toLowerCase().replace(/^dr(\.\s*|\s+)/, ''),
        search_text,
        district_id,
      ),
    }),
  ),

  'python doctor/search_specialization': forBusiness({ search_text: text }, ({ search_text }, { records }) => ({
    specializations: records.rows(
      'SELECT * FROM specializations WHERE instr(lower(specialization_name), ?) > 0 ORDER BY specialization_name',
      search_text.trim().toLowerCase(),
    ),
  })),

  'python doctor/sync_doctor': savesFields(doctorForm, (doctor, { records, login }) => ({
    doctor: saveDoctor(records, login.business_id, doctor),
  })),
};
