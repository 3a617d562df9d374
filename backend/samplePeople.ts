/*
 * Invents doctors for each district, and the families, patients and prescriptions of a shop's
 * customers. addDoctors should run before samplePeople, which reads the doctors of the shop's
 * district once. samplePeople returns two functions that share a map of families and one random
 * sequence: addFamily fills the map for a customer, and treat draws from it for each purchase.
 * Every prescription page shows the same drawn picture.
 */
import { repeatableRandom } from './data/catalogue.ts';
import { firstNames, lastNames } from './data/names.ts';
import { specializations } from './data/specializations.ts';
import { greyPicture } from './png.ts';
import type { Records } from './records.ts';
import { savePrescription, type Person } from './trade/prescriptions.ts';

const DOCTORS_IN_A_DISTRICT = 36;
/**
 * The empty name is one of five equal choices, so about one doctor in five has no hospital.
 */
const HOSPITALS = ['Seva Hospital', 'Arogya Clinic', 'Jeevan Nursing Home', 'Sparsh Polyclinic', ''];

/**
 * Neighbours in this list can end up in one family, as addFamily takes a slice of it.
 */
const RELATIVES = [
  { name: 'Aditi', patient_gender: 'Female', patient_dob: '2019-04-15', relation: 'Daughter' },
  { name: 'Rohan', patient_gender: 'Male', patient_dob: '2012-08-10', relation: 'Son' },
  { name: 'Shantabai', patient_gender: 'Female', patient_dob: '1948-01-17', relation: 'Mother' },
  { name: 'Dattatray', patient_gender: 'Male', patient_dob: '1944-08-05', relation: 'Father' },
  { name: 'Mrunal', patient_gender: 'Female', patient_dob: '1986-04-27', relation: 'Sister' },
];

/**
 * Each call uses up one number of the sequence, so an added or removed call changes every choice
 * after it.
 */
const choosing = (random: () => number) => ({
  isOneIn: (count: number) => Math.floor(random() * count) === 0,
  pick: <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)],
});

/** The doctors around the sample businesses. */
export function addDoctors(records: Records, pincodes: string[]) {
  const ids = specializations.map((specialization_name) => records.insert('specializations', { specialization_name }));
  for (const pincode of pincodes) {
    // Seeded by the pincode, so the doctors of one place do not depend on which other places are
    // in the list.
    const { pick, isOneIn } = choosing(repeatableRandom(Number(pincode)));
    const { district_id } = records.row<{ district_id: number }>('SELECT * FROM pincodes WHERE pincode = ?', pincode)!;
    for (let index = 0; index < DOCTORS_IN_A_DISTRICT; index++) {
      // With district 5 and index 2 the registration number is MC-54174 and the mobile number
      // 9700511626. The first specialization gets a third of the doctors outright and its share of
      // the rest.
      records.insert('doctors', {
        district_id,
        doctor_name: `${pick(firstNames)} ${pick(lastNames)}`,
        doctor_reg_no: isOneIn(6) ? '' : `MC-${district_id}${String(4100 + index * 37)}`,
        hospital_name: pick(HOSPITALS),
        mobile_no: isOneIn(3) ? '' : `97${String(district_id).padStart(3, '0')}${String(index * 613 + 10400)}`,
        specialization_id: isOneIn(3) ? ids[0] : pick(ids),
      });
    }
  }
}

/** A sheet with a letterhead and some lines that nobody can read. */
const sheet = greyPicture(360, 500, (x, y) => {
  // Lines of writing are 34 pixels high and start at y = 130; above that the line number is
  // negative, which isInk rules out.
  const [line, height] = [Math.floor((y - 130) / 34), (y - 130) % 34];
  if (y > 30 && y < 42 && x > 40 && x < 220) return 60;
  if (y > 52 && y < 57 && x > 40 && x < 160) return 140;
  if (y > 84 && y < 87 && x > 24 && x < 336) return 120;
  // Two sines of different length keep the stroke between 6 and 24 pixels below the top of its
  // line, so lines never touch.
  const wave = 15 + 6 * Math.sin(x / 3 + line) + 3 * Math.sin(x / 7 + line * 2);
  // Eight lines end at different places, 250 for the first, 197 for the second and 144 for the
  // third. The remainder by 61 leaves gaps of nine pixels, which look like spaces between words.
  const isInk = line >= 0 && line < 8 && x > 46 && x < 250 - ((line * 53) % 110) && x % 61 > 8;
  return isInk && Math.abs(height - wave) < 1.6 ? 50 : 246;
});

/** Who is ill in a pharmacy's year of trade, and who treats them. Its other figures do not depend on this. */
export function samplePeople(records: Records, business_id: number) {
  // Has a generator of its own, so that draws made here do not shift those of the caller.
  const { pick, isOneIn } = choosing(repeatableRandom(business_id + 1000));
  const doctors = records.rows<{ doctor_id: number }>(
    `SELECT doctor_id FROM doctors WHERE district_id =
       (SELECT district_id FROM businesses JOIN pincodes ON pincode_id = business_pincode_id WHERE business_id = ?)`,
    business_id,
  );
  const relationships = new Map(
    records
      .rows<{ relationship_id: number; relationship_name: string }>('SELECT * FROM relationships')
      .map(({ relationship_id, relationship_name }) => [relationship_name, relationship_id]),
  );
  const families = new Map<number, number[]>();

  return {
    addFamily(customer_id: number, customer_name: string) {
      const lastName = customer_name.split(' ').at(-1)!;
      const first = RELATIVES.indexOf(pick(RELATIVES));
      // About two customers in three have no relatives here. The slice stops at the end of the
      // list, so a family of two that starts at Mrunal has only her.
      const relatives = isOneIn(3) ? RELATIVES.slice(first, first + (isOneIn(3) ? 2 : 1)) : [];
      // What remains in person after taking out name and relation are columns of patients, so a
      // new field in RELATIVES must be one as well.
      const family = relatives.map(({ name, relation, ...person }) =>
        records.insert('patients', {
          customer_id,
          patient_name: `${name} ${lastName}`,
          ...person,
          relationship_id: relationships.get(relation)!,
        }),
      );
      families.set(customer_id, family);
    },
    /** For whom a customer buys, and on whose advice. */
    treat(customer_id: number, date: string) {
      const family = families.get(customer_id) ?? [];
      // Patient 0 means that no relative was chosen. A customer for whom addFamily did not run is
      // treated like one without relatives.
      const person: Person = { customer_id, patient_id: family.length > 0 && isOneIn(2) ? pick(family) : 0 };
      const doctor_id = isOneIn(2) && doctors.length > 0 ? pick(doctors).doctor_id : null;
      // Only a purchase with a doctor can have a prescription, and one in twenty of those gets it:
      // about one purchase in forty overall.
      if (!doctor_id || !isOneIn(20)) return { ...person, doctor_id, record_id: null };
      const pages = Array.from({ length: isOneIn(3) ? 2 : 1 }, () => ({ record_image_id: null, record_image_base64: sheet }));
      const record_id = savePrescription(records, business_id, person, pages);
      // The upload is moved to the day of the purchase, which must be given as YYYY-MM-DD to make
      // a valid time.
      records.update('prescriptions', { uploaded_date: `${date}T06:15:00.000Z` }, 'record_id', record_id);
      return { ...person, doctor_id, record_id };
    },
  };
}
