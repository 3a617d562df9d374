import { pinStates } from '../data/pincodes.ts';
import type { Records } from '../records.ts';

/** A customer pays IGST or not by it. */
function stateOfPincode(pincode: string) {
  const beginnings = Object.entries(pinStates).flatMap(([state, all]) =>
    all.split(' ').map((beginning) => ({ state, beginning })),
  );
  const fitting = beginnings.filter(({ beginning }) => pincode.startsWith(beginning));
  return fitting.sort((one, other) => other.beginning.length - one.beginning.length)[0]?.state;
}

/**
 * Of all pin codes and bank branches only some are here, and whoever tries it with his own data has others: each well-formed one
 * is entered when it is asked for.
 */
export function enterPincode(records: Records, pincode: string) {
  if (!/^[1-9]\d{5}$/.test(pincode)) return;
  // They are numbered by region: the nearest one known of its state is mostly in the same district.
  records.run(
    `INSERT OR IGNORE INTO pincodes (pincode, district_id)
     SELECT ?1, district_id FROM pincodes JOIN districts USING (district_id)
     ORDER BY state_name IS NOT ?2, abs(pincode - ?1), pincode_id LIMIT 1`,
    pincode,
    stateOfPincode(pincode),
  );
}

/** The first four letters of an IFSC name the bank, the last six its branch. */
export function findBranch(records: Records, ifsc: string) {
  const [, bank_name, bank_branch_name] = /^([A-Z]{4})0([A-Z\d]{6})$/.exec(ifsc.toUpperCase()) ?? [];
  if (bank_name) {
    records.run(
      'INSERT OR IGNORE INTO bank_branches (bank_branch_ifsc_code, bank_name, bank_branch_name) VALUES (?, ?, ?)',
      ifsc.toUpperCase(),
      bank_name,
      bank_branch_name,
    );
  }
  return records.row<{ branch_id: number; bank_name: string }>(
    'SELECT * FROM bank_branches WHERE bank_branch_ifsc_code = ?',
    ifsc,
  );
}
