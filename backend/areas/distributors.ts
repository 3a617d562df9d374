/*
 * Serves single distributors: their details with balance and dues, a lookup by GSTIN, saving,
 * choosing from a list, merging and deleting. The writing is left to the functions of the trade
 * folder; the handlers pass on the login or its business and shape the reply. A distributor goes
 * through withAsRead and withoutEmpty both when opened and after a save, so the caller gets the
 * same form each time.
 */
import { savesFields, withAsRead } from '../asRead.ts';
import { balanceOf, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, emptyOr, filledText, nullable, soughtPerson, wholeNumber } from '../fields.ts';
import { withoutEmpty } from '../records.ts';
import { partyDetail, whoRemains } from '../trade/dues.ts';
import {
  deleteDistributor,
  distributorForm,
  findDistributor,
  lookUpGstin,
  mergeDistributors,
  saveDistributor,
} from '../trade/distributors.ts';

/**
 * In get_master_distributors a NULL district sets no limit, and neither does any district once
 * something is searched for. IS NOT is used for the merge id because <> against NULL would drop
 * each row. An empty search passes the name test, since instr finds '' at place 1. A distributor
 * without purchases has a NULL purchase_count and so sorts last. Up to 50 are sent for a search
 * and 15 without one.
 */
export const distributors: Area = {
  'python distributor/get_distributor_details': forBusiness(
    { distributor_id: wholeNumber },
    ({ distributor_id: given_id }, { records, login: { business_id } }) => {
      // The party that remains may have another id than the one asked for. The row, the balance
      // and the dues below are all taken by party.id; using given_id for one of them could mix two
      // parties in one reply.
      const party = whoRemains(records, { book: 'distributor', id: given_id });
      // The dues are passed on as they come, whereas the balance from balanceOf still has to go
      // through toRupees.
      const dues = partyDetail(records, business_id, party);
      return {
        distributor: withoutEmpty(withAsRead(distributorForm, findDistributor(records, business_id, party.id))),
        distributor_total_net: toRupees(balanceOf(records, business_id, 'distributor', party.id)),
        distributor_purchase_due: dues.distributor_purchase_due,
        distributor_return_due: dues.distributor_purchase_return_due,
      };
    },
  ),

  'node app/distributor/harmonize_distributor_gstin': forBusiness(
    { distributor_gstin: filledText },
    ({ distributor_gstin }, { records }) => ({ distributor: lookUpGstin(records, distributor_gstin.toUpperCase()) }),
  ),

  'node app/distributor/sync_distributor': savesFields(distributorForm, (request, { records, login }) => {
    // The id may be that of a distributor found to exist already, so the reply is read back by
    // this id and not built from the request. The query names no business and expects a row, which
    // holds because the id comes straight from the save.
    const { distributor_id, isFound } = saveDistributor(records, login, request);
    // The save itself can settle what was left of a deleted one.
    const distributor = records.row<Record<string, unknown>>(
      'SELECT * FROM distributor_records WHERE distributor_id = ?',
      distributor_id,
    )!;
    // is_auto_assigned and the message go together: when an existing distributor was found, its
    // name is put in the message, otherwise the message is ''.
    return {
      distributor: withoutEmpty(withAsRead(distributorForm, distributor)),
      is_auto_assigned: isFound,
      message: isFound ? `${String(distributor.distributor_name)} is one of your Distributors already` : '',
    };
  }),

  'python distributor/get_master_distributors': forBusiness(
    {
      search_text: soughtPerson,
      district_id: emptyOr(wholeNumber),
      hasPurchase: boolean,
      merge_distributor_id: nullable(wholeNumber),
    },
    ({ search_text, district_id, merge_distributor_id }, { records, login: { business_id } }) => ({
      // From whom most is bought, that one stands first. Whoever is searched for by his name, number or GSTIN is found wherever he
      // is: he would be added a second time. Whoever asks in the own district has not chosen one, and misses nobody who
      // delivers from elsewhere.
      distributors: records
        .rows<Record<string, unknown>>(
          `SELECT d.* FROM distributor_records d
           LEFT JOIN (SELECT distributor_id, count(*) AS purchase_count FROM purchases GROUP BY distributor_id)
             USING (distributor_id)
           WHERE business_id = ?1 AND NOT is_deleted AND distributor_id IS NOT ?3
             AND (?2 IS NULL OR ?4 <> '' OR district_id = ?2 OR (purchase_count > 0 AND ?2 IN (
               SELECT p.district_id FROM businesses JOIN pincodes p ON pincode_id = business_pincode_id WHERE business_id = ?1)))
             AND (instr(upper(distributor_name), ?4) > 0 OR instr(upper(distributor_gstin), ?4) > 0
               OR instr(distributor_mobile_number, ?4) > 0)
           ORDER BY purchase_count DESC, distributor_name COLLATE NOCASE, distributor_id LIMIT ?5`,
          business_id,
          district_id,
          merge_distributor_id,
          search_text.trim().toUpperCase(),
          search_text.trim() ? 50 : 15,
        )
        .map(withoutEmpty),
    }),
  ),

  'node app/distributor/merge_distributors': forBusiness(
    { distributor_id: wholeNumber, merge_distributor_id: wholeNumber },
    ({ distributor_id, merge_distributor_id }, { records, login }) => {
      mergeDistributors(records, login, distributor_id, merge_distributor_id);
      return {};
    },
  ),

  'node app/distributor/delete_distributor': forBusiness(
    { distributor_id: wholeNumber },
    ({ distributor_id }, { records, login: { business_id } }) => {
      deleteDistributor(records, business_id, distributor_id);
      return {};
    },
  ),
};
