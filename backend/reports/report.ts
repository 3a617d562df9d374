/** How a value reads. Money comes in paise. */
export type Format = 'text' | 'day' | 'month' | 'money' | 'number' | 'percent';

/** `expression` is SQL over the report's source. */
export type Column = [header: string, expression: string, format?: Format];

/** What each filter of the application sends: the member of the request, and the one of its only record. */
export const picks = {
  doctor: ['doctors', 'doctor_id'],
  distributor: ['distributor_results', 'distributor_id'],
  customer: ['customers', 'customer_id'],
  company: ['medicine_companies', 'medicine_company_id'],
  medicine: ['medicines', 'medicine_id'],
  expense: ['expense_categories', 'expense_category_id'],
  schedule_drug: ['schedule_type', 'value'],
  stock_location: ['stock_locations', 'stock_location_name'],
  expense_category: ['expense_categories', 'expense_category_id'],
  payment_mode: ['payment_accounts', 'business_payment_account_id'],
  stock_category: ['master_categories', 'category_id'],
  medicine_form: ['medicine_forms', 'medicine_form_id'],
  payment_account: ['payment_accounts', 'business_payment_account_id'],
  product_age: ['product_age', 'product_age_in_days'],
  branches: ['branches', 'business_id'],
} as const;
export type Pick = keyof typeof picks;

export type View = {
  /** Names the view to the user; the only view of a report needs no name. */
  alias?: string;
  /** The filters that belong to this view. */
  filters?: Pick[];
  columns: Column[];
  /** One row for each of these; without it one for each row of the source. */
  group?: string;
  order: string;
  /** Figures above the table, or above that of each section. */
  stats?: Column[];
  /** A table for each of these, under a line of its own. */
  sections?: { key: string; columns: Column[]; order: string };
};

/** What catalogue, data, spreadsheet and exports are made from. */
export type Report = {
  id: number;
  name: string;
  description: string;
  category: string;
  /** Below the back end "report", or below "python" where `isPython`. */
  endpoint: string;
  isPython?: true;
  /** Without it every business has the report. */
  onlyFor?: 'retailer' | 'distributor';
  /** SQL to select from, with ?1 for the business or, where `isOverBranches`, for a JSON list of them. */
  source: string;
  isOverBranches?: true;
  /** The column that the range of dates narrows. */
  day?: string;
  /** A condition for every filter that any view has: a pick stays when the user changes the view. "?" is the pick. */
  conditions?: Partial<Record<Pick, string>>;
  /** The filters that belong to every view. */
  filters?: Pick[];
  /** The report does not open without them. */
  needed?: Pick[];
  onlyDownloadable?: true;
  /** false: a spreadsheet of its own beside the common one; true: that is all it has. */
  hasOwnSpreadsheet?: boolean;
  views: View[];
};
