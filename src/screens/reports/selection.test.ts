/*
 * Checks how a selection becomes the request for a report's data, the request for its file, the
 * file's name and the label of a filter still missing, and how a picker's reply is read. The cases
 * share the report and the selection declared at the top. Those that need other values spread them
 * into copies, so that no case changes what the next one sees.
 */
import type { ReportDescriptor, ReportFilter } from '@/api/reports';

import { readAnswer } from './answers';
import { dataRequest, exportRequest, getDownloadReportName, missingFilter, NO_VIEW_BY, type ReportSelection } from './selection';

const needed = (report_filter_name: string): ReportFilter => ({ report_filter_name, is_filter_open_automatically: true });
const report: ReportDescriptor = {
  report_id: 7,
  report_name: 'stock LEDGER',
  report_api_endpoint: '/reports/ledger',
  is_report_date_filter: true,
};
const selection: ReportSelection = {
  selected_date_range: { from_date: '2024-05-01', to_date: '2024-05-31' },
  selected_report_option: { ...NO_VIEW_BY, report_view_by_name: 'batch', report_view_by_alias: 'batch wise' },
  selected_report_dropdown_filter: {},
  selected_report: report,
};

test('each pick whose filter is shown is sent under its keys, and the later one where two share them', () => {
  const named = (report_filter_name: string): ReportFilter => ({ report_filter_name });
  const picks = {
    customer: { value: 42, label: 'Asha' },
    company: { value: 3, label: 'Of another view' },
    payment_mode: { value: 1, label: 'Cash' },
    payment_account: { value: 5, label: 'Bank' },
    product_age: { value: '90' },
  };
  const picked = {
    ...selection,
    selected_report: { ...report, report_filters: ['payment_account', 'customer', 'doctor'].map(named) },
    selected_report_option: {
      ...selection.selected_report_option,
      report_view_by_filters: ['payment_mode', 'product_age'].map(named),
    },
    selected_report_dropdown_filter: picks,
  };
  // Both payment kinds write to `payment_accounts`. Picks are taken in the order of their keys, so
  // account 5 replaces mode 1. `company` has a pick but no filter in report or view, and is left
  // out.
  expect(dataRequest(picked)).toEqual({
    from_date: '2024-05-01',
    to_date: '2024-05-31',
    view_by_name: 'batch',
    customers: [{ customer_id: 42 }],
    payment_accounts: [{ business_payment_account_id: 5 }],
    product_age: [{ product_age_in_days: '90' }],
  });
  // Here each pick has an entry of its own, so both payments stay. The typed "90" has no label and
  // gives null.
  expect(exportRequest(picked, { data_columns: [], data: [[1]] }).applied_filters).toEqual([
    { label: 'Customer', value: ['Asha'] },
    { label: 'Payment Mode', value: ['Cash'] },
    { label: 'Payment Account', value: ['Bank'] },
    { label: 'Product Age in Days', value: [null] },
  ]);
  const withoutDates = {
    ...selection,
    selected_report: { ...report, is_report_date_filter: false },
    selected_report_option: NO_VIEW_BY,
  };
  expect(dataRequest(withoutDates)).toEqual({ view_by_name: null });
  // Unlike the data request, this one carries the dates even when the report has no date filter.
  // Without picks `applied_filters` is absent, and `toEqual` overlooks the undefined `stats`.
  expect(exportRequest(withoutDates, { data: [] })).toEqual({
    report_id: 7,
    data_columns: [],
    from_date: '2024-05-01',
    to_date: '2024-05-31',
    view_by_name: null,
    data: [],
  });
});

test('a file is named after report, view and days', () => {
  // Title case turns "LEDGER" into "Ledger", each run of blanks becomes one underscore, and the
  // days are written day first.
  expect(getDownloadReportName(selection)).toBe('Stock_Ledger_Batch_Wise_01_05_2024_31_05_2024');
});

test.each<[string, ReportSelection['selected_report_dropdown_filter'], string | undefined]>([
  ['the one of the report is named last', {}, 'Customer'],
  ['the cash sale is no customer', { customer: { value: 0, label: 'Cash Sale' } }, 'Customer'],
  ['what only the view lacks', { customer: { value: 3 } }, 'Schedule'],
  ['nothing is missing', { customer: { value: 3 }, schedule_drug: { value: 'H1' } }, undefined],
])('a report opens when it has the filters that it needs: %s', (_, picks, missing) => {
  // The view's filters are asked before the report's and the last missing one wins: without picks
  // both `schedule_drug` and `customer` are missing, which gives "Customer". A value of 0 counts
  // as missing. `doctor` is not opened automatically and `weather` is no known kind, so neither is
  // asked for.
  const asks = {
    ...selection,
    selected_report: {
      ...report,
      report_filters: [needed('customer'), { report_filter_name: 'doctor', is_filter_required: true }, needed('weather')],
    },
    selected_report_option: { ...NO_VIEW_BY, report_view_by_filters: [needed('schedule_drug')] },
    selected_report_dropdown_filter: picks,
  };
  expect(missingFilter(asks)).toBe(missing);
});

test('where two fields share a picker, the answer belongs to the one that was pressed', () => {
  const selectedExpense = { expense_category_id: 2, expense_category: 'Rent' };
  const selectedPaymentMode = { business_payment_account_id: 5, payment_account_display_name: 'Bank' };
  expect(readAnswer({ selectedExpense }, 'expense')).toEqual({ kind: 'expense', pick: { value: 2, label: 'Rent' } });
  expect(readAnswer({ selectedExpense }, 'expense_category')?.kind).toBe('expense_category');
  // A `uniqueKey` in the reply outweighs the filter that was pressed. With neither, the pick falls
  // to `payment_mode`.
  expect(readAnswer({ selectedPaymentMode, uniqueKey: 'payment_account' }, 'payment_mode')?.kind).toBe('payment_account');
  expect(readAnswer({ selectedPaymentMode }, undefined)?.kind).toBe('payment_mode');
  expect(readAnswer({ selected_report: report }, 'doctor')).toBeUndefined();
});
