/*
 * Answers what the customer and sales screens list: a count, the filter choices, pages of
 * customers and sales figures by day. The handlers mostly describe the query, and listPage or
 * dayFigures runs it page by page. The filter groups and sorts are defined once and used both to
 * offer the choices and to apply them, so what the user picks is what the query knows.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { calendarDate, list, oneOf, record, soughtPerson, wholeNumber } from '../fields.ts';
import { dateText, dayFigures, listPage, offerChoices, type FilterGroup } from '../listing.ts';
import { balanceFilters, lastBillFilters, partySorts } from '../trade/partyFilters.ts';

/**
 * The conditions are SQL put into the customer query, so the columns they name must exist there.
 * customer_gstin > '' leaves out null as well as empty.
 */
const customerGroups: FilterGroup[] = [
  {
    alias: 'customer type',
    options: [
      { alias: 'Individual', condition: 'NOT customer_is_business' },
      { alias: 'Business', condition: 'customer_is_business' },
      { alias: 'GST Registered', condition: "customer_gstin > ''" },
    ],
  },
  balanceFilters,
  lastBillFilters('last_sale_date'),
];
/**
 * last_sale_date is an alias made by the select in get_customers; renaming it there breaks this
 * sort and the last bill filter.
 */
const customerSorts = partySorts('customer_name', 'last_sale_date', ['DESC', '']);

/**
 * For customers, ledger and sales are each grouped before they are joined. Joined directly, 3
 * ledger rows and 2 sales would make 6 rows and double total_net. Customers without either stay in
 * the list with nulls.
 */
export const saleLists: Area = {
  'python customer/get_total_customer_count': forBusiness({}, (_, { records, login }) => ({
    ...records.row<object>(
      'SELECT count(*) AS customer_total_count FROM customers WHERE business_id = ? AND NOT is_deleted',
      login.business_id,
    ),
  })),

  'python customer/get_customer_filters': forBusiness({}, () => {
    const { groups, sort_filters } = offerChoices(customerGroups, customerSorts);
    // The groups are renamed to customer_filters, the name under which get_customers takes them
    // back.
    return { customer_filters: groups, sort_filters };
  }),

  'node app/customers/get_customers': forBusiness(
    { page_no: wholeNumber, search_text: soughtPerson, customer_filters: list(record), sort_filter: record },
    ({ page_no, search_text, customer_filters, sort_filter }, { records, login: { business_id } }) => ({
      customers: listPage(
        records,
        {
          select: `customer_records.*, total_net, last_sale_date,
              ${dateText('last_sale_date')} AS last_transaction
            FROM customer_records
            LEFT JOIN (SELECT account_id, sum(amount) / 100.0 AS total_net FROM ledger
              WHERE business_id = ?1 AND book = 'customer' GROUP BY account_id) ON account_id = customer_id
            LEFT JOIN (SELECT customer_id AS buyer_id, max(sale_invoice_date) AS last_sale_date FROM sales
              WHERE business_id = ?1 GROUP BY customer_id) ON buyer_id = customer_id`,
          condition: 'business_id = ?1 AND NOT is_deleted',
          values: [business_id],
          searched: ['customer_name', 'customer_mobile_number', "coalesce(customer_gstin, '')"],
          // Whoever came last stands first: that is who is at the counter again.
          order: 'last_sale_date DESC, customer_id',
          groups: customerGroups,
          sorts: customerSorts,
        },
        { page_no, search_text, filters: customer_filters, sort_filter },
      ),
    }),
  ),

  'python sale/get_sales': forBusiness(
    { page_no: wholeNumber, view_by: oneOf('date'), from_date: calendarDate, to_date: calendarDate },
    ({ page_no, from_date, to_date }, { records, login: { business_id } }) => ({
      sales: dayFigures(records, business_id, 'sale', { page_no, from_date, to_date }),
    }),
  ),
};
