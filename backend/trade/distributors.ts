import type { Form } from '../asRead.ts';
import { toPaise } from '../books.ts';
import { firstNames, shopPlaces } from '../data/names.ts';
import {
  boolean,
  calendarDate,
  emptyOr,
  filledText,
  nullable,
  number,
  phoneNumber,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import { gstinDoubts, isGstinSound, stateOfFirm } from '../gstin.ts';
import type { Records } from '../records.ts';
import { Refusal, refuseDoubts } from '../reply.ts';
import { textOrNumber } from './customers.ts';
import { goneParty, refuseWhileOpen } from './dues.ts';
import { changeOpening, handOverAccount } from './openings.ts';
import type { Writer } from './payments.ts';

/** A save replaces the whole record: what is left out is empty. Balances that come back are not read. */
const distributorFields = {
  distributor_id: nullable(wholeNumber),
  distributor_name: filledText,
  distributor_gstin: emptyOr(text),
  distributor_mobile_number: emptyOr(phoneNumber),
  distributor_drug_license_no: emptyOr(text),
  distributor_email_address: emptyOr(text),
  distributor_address: emptyOr(text),
  distributor_address_line_1: emptyOr(text),
  distributor_address_line_2: emptyOr(text),
  pincode_id: emptyOr(wholeNumber),
  pincode: textOrNumber,
  district_id: wholeNumber,
  is_verified: nullable(boolean),
  is_composition_dealer: nullable(boolean),
  purchase_with_gst: nullable(boolean),
  distributor_opening_balance: emptyOr(number),
  distributor_opening_balance_date: emptyOr(calendarDate),
  overwrite_warning: nullable(boolean),
};

type Distributor = Record<string, unknown> & {
  distributor_id: number;
  distributor_name: string;
  distributor_gstin: string | null;
  is_deleted: boolean;
};

export function findDistributor(records: Records, business_id: number, distributor_id: number) {
  const distributor = records.row<Distributor>(
    'SELECT * FROM distributor_records WHERE distributor_id = ? AND business_id = ?',
    distributor_id,
    business_id,
  );
  if (!distributor) throw new Refusal('distributor_id must be a distributor of this business');
  if (distributor.is_deleted) throw goneParty('distributor', distributor.distributor_name);
  return distributor;
}

export const distributorForm: Form<typeof distributorFields> = {
  fields: distributorFields,
  id: 'distributor_id',
  find: ({ records, login }, id) => findDistributor(records, login.business_id, id),
  together: [
    ['distributor_gstin', 'is_verified', 'is_composition_dealer', 'purchase_with_gst'],
    ['distributor_address', 'distributor_address_line_1', 'distributor_address_line_2'],
    ['pincode_id', 'pincode'],
  ],
};

/** Creates a distributor or replaces his record. One whom the business has already is found by his GSTIN. */
export function saveDistributor(records: Records, writer: Writer, request: Read<typeof distributorFields>) {
  const {
    distributor_id: given_id,
    distributor_opening_balance,
    distributor_opening_balance_date,
    overwrite_warning,
    ...record
  } = request;
  const { business_id } = writer;
  const namesake = records.row<{ distributor_id: number; distributor_name: string }>(
    `SELECT distributor_id, distributor_name FROM distributor_records
     WHERE business_id = ? AND distributor_gstin = ? AND distributor_id IS NOT ? AND NOT is_deleted`,
    business_id,
    record.distributor_gstin,
    given_id,
  );
  if (namesake && given_id !== null) throw new Refusal(`${namesake.distributor_name} has this GSTIN already`);
  if (namesake) return { distributor_id: namesake.distributor_id, isFound: true };

  if (!records.row('SELECT 1 FROM districts WHERE district_id = ?', record.district_id)) {
    throw new Refusal('district_id must be a district');
  }
  const existing = given_id === null ? undefined : findDistributor(records, business_id, given_id);
  const doubts = gstinDoubts(record.distributor_gstin, existing?.distributor_gstin);
  refuseDoubts(doubts, { overwrite_warning }, 'Please check the distributor');
  const saved = {
    ...record,
    business_id,
    is_verified: record.is_verified ?? false,
    is_composition_dealer: record.is_composition_dealer ?? false,
    purchase_with_gst: record.purchase_with_gst ?? false,
  };
  let distributor_id = given_id;
  if (distributor_id === null) {
    distributor_id = records.insert('distributors', saved);
  } else {
    records.update('distributors', saved, 'distributor_id', distributor_id);
  }
  const party = { book: 'distributor', id: distributor_id } as const;
  changeOpening(records, writer, party, -toPaise(distributor_opening_balance ?? 0), distributor_opening_balance_date);
  return { distributor_id, isFound: false };
}

/** All that a distributor has goes to the one who stays. */
export function mergeDistributors(records: Records, writer: Writer, distributor_id: number, merged_id: number) {
  if (distributor_id === merged_id) throw new Refusal('distributor_id must be another distributor');
  const staying = findDistributor(records, writer.business_id, distributor_id);
  findDistributor(records, writer.business_id, merged_id);
  handOverAccount(records, writer, { book: 'distributor', id: merged_id }, distributor_id);
  for (const table of ['purchases', 'purchase_returns', 'batches', 'batch_terms']) {
    records.run(`UPDATE ${table} SET distributor_id = ? WHERE distributor_id = ?`, distributor_id, merged_id);
  }
  records.run('UPDATE stocks SET preferred_distributor_id = ? WHERE preferred_distributor_id = ?', distributor_id, merged_id);
  records.run(
    `UPDATE purchase_drafts SET purchase_detail = json_patch(purchase_detail, json_object('distributor_detail', json(?)))
     WHERE business_id = ? AND purchase_detail ->> '$.distributor_detail.distributor_id' = ?`,
    JSON.stringify(staying),
    writer.business_id,
    merged_id,
  );
  removeDistributor(records, merged_id);
  records.run(
    'UPDATE distributors SET merged_into = ?1 WHERE distributor_id = ?2 OR merged_into = ?2',
    distributor_id,
    merged_id,
  );
}

/** His purchases, all paid, stay under his name. */
export function deleteDistributor(records: Records, business_id: number, distributor_id: number) {
  findDistributor(records, business_id, distributor_id);
  refuseWhileOpen(records, business_id, { book: 'distributor', id: distributor_id });
  removeDistributor(records, distributor_id);
}

/** Who was deleted and is owed again, or bought from, stays also once he is paid. */
export const bringBackDistributor = (records: Records, distributor_id: number) =>
  records.run('UPDATE distributors SET is_removed = 0 WHERE distributor_id = ? AND merged_into IS NULL', distributor_id);

const removeDistributor = (records: Records, distributor_id: number) =>
  records.run('UPDATE distributors SET is_removed = 1 WHERE distributor_id = ?', distributor_id);

const KINDS = ['Pharma Distributors', 'Medical Agencies', 'Health Care', 'Drug Lines', 'Surgicals'];

/** What a register of firms would say of a GSTIN: an invented firm, the same at each look-up. */
export function lookUpGstin(records: Records, gstin: string) {
  const state_name = isGstinSound(gstin) && stateOfFirm(gstin, null);
  if (!state_name) throw new Refusal('This GSTIN is not valid. Please check it');
  const seed = Array.from(gstin).reduce((sum, character) => (sum * 31 + character.charCodeAt(0)) % 1_000_003, 7);
  const places = records.rows<{ district_id: number; district_name: string; pincode: string; pincode_id: number }>(
    `SELECT *, min(pincode_id) AS pincode_id FROM pincodes JOIN districts USING (district_id) WHERE state_name = ?
     GROUP BY district_id`,
    state_name,
  );
  const { district_id, district_name, pincode, pincode_id } = places[seed % places.length] ?? {};
  const is_composition_dealer = seed % 5 === 0;
  const street = `${(seed % 180) + 1}, ${firstNames[seed % firstNames.length]} Market`;
  return {
    distributor_gstin: gstin,
    distributor_name: `${shopPlaces[seed % shopPlaces.length]} ${KINDS[seed % KINDS.length]}`,
    distributor_address: district_name ? `${street}, ${district_name}` : street,
    distributor_address_line_1: street,
    distributor_address_line_2: district_name,
    district_id,
    district_name,
    state_name,
    pincode,
    pincode_id,
    is_verified: true,
    is_composition_dealer,
    purchase_with_gst: !is_composition_dealer,
    is_active: true,
  };
}
