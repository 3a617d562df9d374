/*
 * Answers a business's questions about its list of distributors: how many there are, which filters
 * and sorts may be chosen, and one page of rows. The same groups and sorts are offered to the
 * caller and handed to listPage, so what can be chosen and what can be applied come from one
 * definition. Their conditions and orders are SQL over the columns of the page query, so a column
 * renamed there has to be renamed in them too.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { list, record, soughtPerson, wholeNumber } from '../fields.ts';
import { dateText, listPage, offerChoices, type FilterGroup } from '../listing.ts';
import { balanceFilters, lastBillFilters, partySorts } from '../trade/partyFilters.ts';

/**
 * A GSTIN that is NULL or '' counts as not registered: NULL > '' is not true, and coalesce turns
 * NULL into ''. A composition dealer with a GSTIN is left out of the first option and stands under
 * the second.
 */
const groups: FilterGroup[] = [
  balanceFilters,
  {
    alias: 'registration',
    options: [
      { alias: 'GST Registered', condition: "distributor_gstin > '' AND NOT is_composition_dealer" },
      { alias: 'Composition Dealer', condition: 'is_composition_dealer' },
      { alias: 'Non GST Registered', condition: "coalesce(distributor_gstin, '') = ''" },
    ],
  },
  lastBillFilters('last_purchase_date'),
];
const sorts = partySorts('distributor_name', 'last_purchase_date', ['', 'DESC']);

/**
 * In the page query both joins are LEFT, so a distributor without ledger entries or purchases
 * still appears, with NULL in total_net or last_purchase_date; NULL sorts last under DESC. The
 * joined ids are named account_id and seller_id so that distributor_id stays unambiguous. Dividing
 * by 100.0 keeps the fraction: a sum of 12345 becomes 123.45.
 */
export const distributorLists: Area = {
  'python distributor/get_total_distributor_count': forBusiness({}, (_, { records, login }) => ({
    ...records.row<object>(
      'SELECT count(*) AS distributor_total_count FROM distributor_records WHERE business_id = ? AND NOT is_deleted',
      login.business_id,
    ),
  })),

  'python distributor/get_distributor_filters': forBusiness({}, () => {
    const choices = offerChoices(groups, sorts);
    return { distributor_filters: choices.groups, sort_filters: choices.sort_filters };
  }),

  'python distributor/get_distributors': forBusiness(
    { page_no: wholeNumber, search_text: soughtPerson, distributor_filters: list(record), sort_filter: record },
    ({ page_no, search_text, distributor_filters, sort_filter }, { records, login: { business_id } }) => ({
      distributors: listPage(
        records,
        {
          select: `distributor_records.*, total_net, last_purchase_date, ${dateText('last_purchase_date')} AS last_transaction
            FROM distributor_records
            LEFT JOIN (SELECT account_id, sum(amount) / 100.0 AS total_net FROM ledger
              WHERE business_id = ?1 AND book = 'distributor' GROUP BY account_id) ON account_id = distributor_id
            LEFT JOIN (SELECT distributor_id AS seller_id, max(purchase_invoice_date) AS last_purchase_date FROM purchases
              WHERE business_id = ?1 GROUP BY distributor_id) ON seller_id = distributor_id`,
          condition: 'business_id = ?1 AND NOT is_deleted',
          values: [business_id],
          searched: ['distributor_name', "coalesce(distributor_gstin, '')", "coalesce(distributor_mobile_number, '')"],
          // Whoever brought goods last stands first: his bill is the one on the counter.
          order: 'last_purchase_date DESC, distributor_id',
          groups,
          sorts,
        },
        { page_no, search_text, filters: distributor_filters, sort_filter },
      ),
    }),
  ),
};
