/*
 * Lists, adds and removes the types of custom charge a business has, separately for sales and
 * purchases. Each handler is made by a function that takes the side and puts it into its queries
 * on custom_charges, so the two sides do not mix. Removing just clears is_active, which both lists
 * ask for, and adding the same charge again sets it back.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, filledText, nullable, text, wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';

type Side = 'sale' | 'purchase';

const ROWS_IN_PICKER = 50;
const FREQUENT_ROWS = 8;

/** The bills that carry a charge. Purchases are not kept yet. */
const BILLS: Record<Side, string> = {
  sale: 'SELECT custom_charge_id, customer_id AS party_id FROM sales WHERE custom_charge_id IS NOT NULL',
  purchase: 'SELECT NULL AS custom_charge_id, NULL AS party_id',
};

/**
 * The LEFT JOIN keeps charges without a bill, and count(party_id) gives those 0. If charge A is on
 * five bills, one of them this party's, and B on two, both this party's, B comes first. Without a
 * party the first count is 0 for every charge and the second one decides.
 */
const getCustomCharges = (side: Side) =>
  forBusiness(
    { search_text: text, customer_id: nullable(wholeNumber), distributor_id: nullable(wholeNumber) },
    ({ search_text, customer_id, distributor_id }, { records, login: { business_id } }) => {
      // Narrows the first list but not the frequent one. Names that begin with the text come
      // before those that hold it further on: for "pack", Packing precedes Gift pack. With instr,
      // % and _ are plain characters.
      const wanted = search_text.trim();
      // A bill takes over every member of the picked type, so there are only these two.
      return {
        custom_charges: records.rows(
          `SELECT custom_charge_id, custom_charge_name FROM custom_charges
           WHERE business_id = ? AND side = ? AND is_active AND instr(upper(custom_charge_name), upper(?)) > 0
           ORDER BY instr(upper(custom_charge_name), upper(?)) <> 1, custom_charge_name LIMIT ${ROWS_IN_PICKER}`,
          business_id,
          side,
          wanted,
          wanted,
        ),
        // Those that this party usually pays come first, then the usual ones of the business, then the newest.
        frequent_custom_charges: records.rows(
          `SELECT custom_charge_id, custom_charge_name FROM custom_charges
           LEFT JOIN (${BILLS[side]}) USING (custom_charge_id)
           WHERE business_id = ? AND side = ? AND is_active GROUP BY custom_charge_id
           ORDER BY count(*) FILTER (WHERE party_id = ?) DESC, count(party_id) DESC, custom_charge_id DESC
           LIMIT ${FREQUENT_ROWS}`,
          business_id,
          side,
          side === 'sale' ? customer_id : distributor_id,
        ),
      };
    },
  );

/**
 * is_active chooses the job: true adds by name without reading the id, false removes by id without
 * using the name.
 */
const syncCustomCharge = (side: Side) =>
  forBusiness(
    { custom_charge_name: filledText, is_active: boolean, custom_charge_id: nullable(wholeNumber) },
    ({ custom_charge_name, is_active, custom_charge_id }, { records, login: { business_id } }) => {
      if (is_active) {
        // A removed type comes back under its old id, which its bills still have.
        const { changes } = records.run(
          `INSERT INTO custom_charges (business_id, side, custom_charge_name) VALUES (?, ?, ?)
           ON CONFLICT DO UPDATE SET is_active = 1, custom_charge_name = excluded.custom_charge_name WHERE NOT is_active`,
          business_id,
          side,
          custom_charge_name,
        );
        // A new charge or one brought back counts as 1 change. 0 means that the conflicting charge
        // is still active, so the WHERE kept the update off it.
        if (changes === 0) throw new Refusal('This charge already exists');
        return {};
      }
      // An id of another business or side matches no row and is refused below, as is null, which
      // equals nothing in SQL. Removing a charge twice is not refused, since the row still
      // matches.
      const { changes } = records.run(
        'UPDATE custom_charges SET is_active = 0 WHERE custom_charge_id = ? AND business_id = ? AND side = ?',
        custom_charge_id,
        business_id,
        side,
      );
      if (changes === 0) throw new Refusal('This charge does not exist any more');
      return {};
    },
  );

export const customCharges: Area = {
  'python sale/get_custom_charges': getCustomCharges('sale'),
  'python purchase/get_custom_charges': getCustomCharges('purchase'),
  'python sale/sync_custom_charge': syncCustomCharge('sale'),
  'python purchase/sync_custom_charge': syncCustomCharge('purchase'),
};
