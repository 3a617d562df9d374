/*
 * Looks up what a form needs to fill in a place, a bank branch or a language. No business is
 * involved, and the searches for pincodes and districts stop at 50 rows.
 */
import { languages } from '../data/languages.ts';
import { forAnyone, type Area } from '../endpoint.ts';
import { text } from '../fields.ts';
import { enterPincode, findBranch } from '../trade/places.ts';

/**
 * Districts that begin with the text come first, because for them the comparison with 1 yields 0:
 * "pur" puts Puri before Jaipur. For IFSC codes, flat turns a missing branch into an empty list
 * and a found one into a list of one.
 */
export const geography: Area = {
  'python business/get_master_languages': forAnyone({}, () => ({ languages })),

  'python geography/get_pincodes': forAnyone({ search_text: text }, ({ search_text }, { records }) => {
    // Has to run before the query, so that a pincode it enters is found at once. The query matches
    // from the first digit: "4110" finds 411001.
    enterPincode(records, search_text);
    const pincodes = records.rows(
      `SELECT pincode_id, pincode, district_id, district_name, state_name
       FROM pincodes JOIN districts USING (district_id)
       WHERE instr(pincode, ?) = 1 ORDER BY pincode LIMIT 50`,
      search_text,
    );
    return { pincodes };
  }),

  'python geography/get_districts': forAnyone({ search_text: text }, ({ search_text }, { records }) => ({
    districts: records.rows(
      `SELECT district_id, district_name, state_name FROM districts WHERE instr(upper(district_name), upper(?)) > 0
       ORDER BY instr(upper(district_name), upper(?)) <> 1, district_name, state_name LIMIT 50`,
      search_text.trim(),
      search_text.trim(),
    ),
  })),

  'python geography/get_ifsc_codes': forAnyone({ search_text: text }, ({ search_text }, { records }) => ({
    ifsccodes: [findBranch(records, search_text) ?? []].flat(),
  })),
};
