/*
 * Describes each filter a report can ask for: its texts, the keys under which its pick is sent,
 * and how its field is filled. Most entries carry a handler that opens a picker screen and tells
 * it to return to the report filter screen. The view takes its labels from the same table, so both
 * screens name a filter alike. The handlers are built once, when the module loads, and navigate
 * only when called.
 */
import { rootNavigate, type ParamsOf } from '@/navigation/navigation';
import { MoreScreens, SalesScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

/** The filters that a report can ask for by name. */
const ReportDropdownFilter = {
  doctor: 'doctor',
  distributor: 'distributor',
  customer: 'customer',
  company: 'company',
  medicine: 'medicine',
  expense: 'expense',
  schedule_drug: 'schedule_drug',
  stock_location: 'stock_location',
  date: 'date',
  invoice: 'invoice',
  user: 'user',
  expense_category: 'expense_category',
  payment_mode: 'payment_mode',
  stock_category: 'stock_category',
  medicine_form: 'medicine_form',
  payment_account: 'payment_account',
  product_age: 'product_age',
  branches: 'branches',
} as const;

/**
 * Derived from the names above, so a name added there is also demanded by the table of actions,
 * which does not compile without an entry for it.
 */
export type FilterKind = keyof typeof ReportDropdownFilter;

type FilterAction = {
  /**
   * The view shows this with a colon after it, as in "Doctor:".
   */
  report_view_label: string;
  report_dropdown_placeholder: string;
  /** A report gets the pick as a list under the first key, whose only record has it under the second. */
  report_payload_array_key: string;
  /**
   * For kinds that a picker screen answers, this is also the field from which readAnswer takes the
   * value. A medicine pick with the value 42 therefore stands for medicines: [{ medicine_id: 42
   * }]. Change the two together.
   */
  report_payload_value_key: string;
  /** Opens the picker, unless that is a drawer of the filter screen. */
  clickHandler?: () => void;
  /** Typed, not picked. */
  is_input_field?: boolean;
};

/**
 * Answers must come back to this screen, since it is the one that reads them into its picks.
 */
const asker = MoreScreens.ScrBusinessReportFilter;
/**
 * Returns a handler and does not navigate yet; calling rootNavigate directly in the table would
 * open the pickers while the module loads. The type parameter checks the params against the chosen
 * picker.
 */
const opens =
  <Name extends RouteName>(picker: Name, params: ParamsOf<Name>) =>
  () =>
    rootNavigate(picker, params);
/**
 * One object shared by many entries. An entry that needs more must spread it into a new object, as
 * payment_account does, and not add to this one.
 */
const fromHere = { fromScreen: asker };
/**
 * These two are taken out by name because two filters open each of them; the other search screens
 * used below serve one filter each.
 */
const { ScrSearchExpenseCategory, ScrSearchPaymentModes, ...pickers } = UniversalSearchScreens;

/**
 * Entries differ in how they are filled. customer and company have no handler, because their
 * pickers are drawers of the filter screen, and product_age is typed. The distributor picker takes
 * its way back as toScreen where the others take fromScreen. expense and expense_category share a
 * picker and payload keys, and so do payment_mode and payment_account; only the latter passes a
 * uniqueKey, by which its answer is recognised.
 */
export const ReportDropdownFilterActions: Record<FilterKind, FilterAction> = {
  doctor: {
    report_view_label: 'Doctor',
    report_dropdown_placeholder: 'Search Doctor Name',
    report_payload_array_key: 'doctors',
    report_payload_value_key: 'doctor_id',
    clickHandler: opens(SalesScreens.ScrSearchDoctor, fromHere),
  },
  distributor: {
    report_view_label: 'Distributor',
    report_dropdown_placeholder: 'Search Distributor Name',
    report_payload_array_key: 'distributor_results',
    report_payload_value_key: 'distributor_id',
    clickHandler: opens(pickers.ScrSearchDistributor, { toScreen: asker }),
  },
  customer: {
    report_view_label: 'Customer',
    report_dropdown_placeholder: 'Search Customer Name',
    report_payload_array_key: 'customers',
    report_payload_value_key: 'customer_id',
  },
  company: {
    report_view_label: 'Company',
    report_dropdown_placeholder: 'Search Company Name',
    report_payload_array_key: 'medicine_companies',
    report_payload_value_key: 'medicine_company_id',
  },
  medicine: {
    report_view_label: 'Product',
    report_dropdown_placeholder: 'Search Medicine Name',
    report_payload_array_key: 'medicines',
    report_payload_value_key: 'medicine_id',
    clickHandler: opens(pickers.ScrSearchProduct, fromHere),
  },
  expense: {
    report_view_label: 'Expense',
    report_dropdown_placeholder: 'Search Expense Name',
    report_payload_array_key: 'expense_categories',
    report_payload_value_key: 'expense_category_id',
    clickHandler: opens(ScrSearchExpenseCategory, fromHere),
  },
  schedule_drug: {
    report_view_label: 'Schedule',
    report_dropdown_placeholder: 'Select Schedule Type',
    report_payload_array_key: 'schedule_type',
    report_payload_value_key: 'value',
    clickHandler: opens(pickers.ScrSearchScheduleTypes, fromHere),
  },
  stock_location: {
    report_view_label: 'Stock Location',
    report_dropdown_placeholder: 'Search Stock Location',
    report_payload_array_key: 'stock_locations',
    report_payload_value_key: 'stock_location_name',
    clickHandler: opens(pickers.ScrSearchStockLocation, fromHere),
  },
  // Nothing fills these three yet.
  date: {
    report_view_label: 'Date',
    report_dropdown_placeholder: 'Select Date',
    report_payload_array_key: 'search_texts',
    report_payload_value_key: 'search_text',
    clickHandler: () => {},
  },
  invoice: {
    report_view_label: 'Invoice',
    report_dropdown_placeholder: 'Search Invoice',
    report_payload_array_key: 'search_texts',
    report_payload_value_key: 'search_text',
    clickHandler: () => {},
  },
  user: {
    report_view_label: 'User',
    report_dropdown_placeholder: 'Search User',
    report_payload_array_key: 'search_texts',
    report_payload_value_key: 'search_text',
    clickHandler: () => {},
  },
  expense_category: {
    report_view_label: 'Expense Category',
    report_dropdown_placeholder: 'Search Expense Category',
    report_payload_array_key: 'expense_categories',
    report_payload_value_key: 'expense_category_id',
    clickHandler: opens(ScrSearchExpenseCategory, fromHere),
  },
  payment_mode: {
    report_view_label: 'Payment Mode',
    report_dropdown_placeholder: 'Search Payment Modes',
    report_payload_array_key: 'payment_accounts',
    report_payload_value_key: 'business_payment_account_id',
    clickHandler: opens(ScrSearchPaymentModes, fromHere),
  },
  stock_category: {
    report_view_label: 'Category',
    report_dropdown_placeholder: 'Search Category',
    report_payload_array_key: 'master_categories',
    report_payload_value_key: 'category_id',
    clickHandler: opens(pickers.ScrSearchStockCategory, fromHere),
  },
  medicine_form: {
    report_view_label: 'Form',
    report_dropdown_placeholder: 'Search Product Form',
    report_payload_array_key: 'medicine_forms',
    report_payload_value_key: 'medicine_form_id',
    clickHandler: opens(pickers.ScrSearchMedicineForm, fromHere),
  },
  payment_account: {
    report_view_label: 'Payment Account',
    report_dropdown_placeholder: 'Search Payment Account',
    report_payload_array_key: 'payment_accounts',
    report_payload_value_key: 'business_payment_account_id',
    clickHandler: opens(ScrSearchPaymentModes, { ...fromHere, uniqueKey: 'payment_account' }),
  },
  product_age: {
    report_view_label: 'Product Age in Days',
    report_dropdown_placeholder: 'Enter Product Age in Days',
    report_payload_array_key: 'product_age',
    report_payload_value_key: 'product_age_in_days',
    is_input_field: true,
  },
  branches: {
    report_view_label: 'Branches',
    report_dropdown_placeholder: 'Enter Branch Name',
    report_payload_array_key: 'branches',
    report_payload_value_key: 'business_id',
    clickHandler: () => {},
  },
};

/**
 * Narrows a plain string, such as a filter name from a report, so that it can index the table
 * above. The match is exact: 'doctor' passes and 'Doctor' does not.
 */
export const isFilterKind = (name: string): name is FilterKind => name in ReportDropdownFilter;
