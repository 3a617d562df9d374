import type { Login } from './endpoint.ts';
import type { Records } from './records.ts';
import { Refusal, Reply } from './reply.ts';
import { invoiceSettingOf } from './trade/invoiceSettings.ts';
import { paymentIdNames } from './trade/payments.ts';
import { permissionMap, permissionNames, UserRole } from './trade/permissions.ts';

/**
 * A permission of `data/permissions.ts`, or a role: `owner`, or `manager` for owner and admin. Of several one is enough, and
 * where none stands every user may.
 */
type Right = string | string[];
type Asked = { body: Record<string, unknown>; login: Login; records: Records };
/** A function where a path does several things: a member of the request decides. */
type Needed = Right | ((asked: Asked) => Right);
type Terms = {
  right: Needed;
  /** Needed beside that one. */
  and?: Needed;
  /** What a screen asks by itself, as home does, is answered without rows instead of refused. */
  otherwise?: object;
  /** It can change what buyers get off later, which is refused to a user whose discounts are locked. */
  setsDiscounts?: true;
};
type Rule = Needed | Terms;

const free: Right = [];
/** Whoever bills or buys has to see what there is. */
const goods = ['stock_view', 'sale_view', 'purchase_view'];

/** A customer's or a distributor's, by the id that comes along. */
const ofParty = ({ body }: Asked): Right => (body.distributor_id ? 'purchase_view' : 'sale_view');
const ofPayment = ({ body }: Asked): Right =>
  paymentIdNames.find((name) => (body[name] ?? null) !== null)?.includes('purchase') ? 'purchase_view' : 'sale_view';

/** Whoever may not view expenses still adds them, and corrects what he has just added. */
function ofExpense({ body: { expense_id, is_delete }, login, records }: Asked): Right {
  if (!expense_id && !is_delete) return free;
  const isOwn = records.row(
    `SELECT 1 FROM payments WHERE initial_bill_kind = 'expense' AND initial_bill_id = ? AND business_user_id = ?`,
    Number(expense_id),
    login.business_user_id,
  );
  return isOwn && !is_delete ? free : 'expense_view';
}

/**
 * What buyers get off by themselves, by whichever way it reaches them: a product has the discount of its category, too. A patient
 * can have one of 0, where his customer has another.
 */
const discountsOf = (records: Records, business_id: number) =>
  JSON.stringify(
    records.rows(
      `SELECT 'customer', customer_id AS id, customer_discount AS given FROM customers WHERE business_id = ?1 AND customer_discount <> 0
       UNION ALL SELECT 'patient', patient_id, patient_discount FROM patients JOIN customers USING (customer_id)
         WHERE business_id = ?1 AND patient_discount IS NOT NULL
       UNION ALL SELECT 'category', business_stock_category_id, category_discount FROM stock_categories
         WHERE business_id = ?1 AND category_discount <> 0
       UNION ALL SELECT * FROM (
         SELECT 'product', stock_id, concat_ws(' ', min_sale_discount, max_sale_discount, sale_scheme_qty, sale_scheme_free_qty,
           stock_item_discount, stock_item_online_discount, is_item_discount_locked, coalesce(category_discount, 0.0)) AS given
         FROM stocks s LEFT JOIN stock_categories USING (business_stock_category_id) WHERE s.business_id = ?1
       ) WHERE given <> '0.0 0.0 0.0 0.0 0.0 0.0 0 0.0'
       ORDER BY 1, 2`,
      business_id,
    ),
  );

/** The lists about a product: with whom it was traded is told to whoever may see such bills. */
const ofProductTab = ({ body: { tab_id } }: Asked): Right =>
  tab_id === 3 ? 'sale_view' : tab_id === 2 || tab_id === 4 ? 'purchase_view' : goods;

/** Into which account customers pay belongs to the shop's own money. */
function ofInvoiceSettings({ body, login, records }: Asked): Right {
  const saved = invoiceSettingOf(records, login.business_id);
  const names = ['invoice_show_payment_qr', 'invoice_show_bank_det'] as const;
  return names.some((name) => body[name] !== undefined && body[name] !== saved[name]) ? 'manager' : free;
}

/** Where a product lies and how it looks everybody may set right. */
const ofStockSettings = ({ body }: Asked): Right => {
  const changes = Object.keys(body).filter((name) => name.startsWith('update_') && body[name] === true);
  return changes.every((name) => /^update_(stock_location|front_medicine_image_url)$/.test(name)) ? free : 'stock_edit';
};
const ofStock = ({ body }: Asked): Right => {
  const isFree = (name: string) =>
    /^(stock_id|stock_location|front_image|back_image|app_version|auth_token|access_token|business_id)$/.test(name);
  return Object.keys(body).every(isFree) ? free : 'stock_edit';
};

/**
 * What each path asks of its user. The practice back end refuses the others, and a real one has to. The paths of the
 * sign-in, which come before any business is open, look after themselves.
 */
export const rights: Record<string, Rule> = {
  // Sign-in and devices
  'authenticate/otp/send_login_otp': free,
  'authenticate/authenticate_device_user': free,
  'authenticate/get_user_businesses': free,
  'authenticate/get_business_user_access': free,
  'authenticate/get_users_devices': free,
  'authenticate/logout': free,
  'authenticate/logout_device': free,
  'events/get_all_events': free,
  'events/sync_device': free,
  'events/sync_event': free,
  'events/capture_log': free,
  'events/sync_app_installation_info': free,
  'crm/campaigns/log_notification_action': free,
  'exotel/get_ov_support_numbers': free,

  // Business, settings and users
  'app/business/get_user_and_business_details': free,
  'app/business/add_business': free,
  'app/business/get_business_profile': free,
  'app/business/update_business_profile': 'manager',
  'app/business/reset_business_acc_data': 'owner',
  'app/business/get_sale_settings': free,
  'app/business/sync_sale_settings': free,
  'app/api_vendors/validate_gstin': free,
  'business/get_sale_settings': free,
  'business/get_account_settings': free,
  'business/update_account_settings': free,
  'business/get_invoice_settings': free,
  'business/update_invoice_settings': ofInvoiceSettings,
  'business/get_thermal_invoice_settings': free,
  'business/update_thermal_invoice_settings': free,
  'business/get_prefix_sequence': free,
  'business/update_prefix_sequence': free,
  'business/get_master_languages': free,
  'business/get_user_profile': free,
  'business/update_user_profile': free,
  'business/send_add_user_otp': 'owner',
  'app/business_user/verify_add_user_otp': 'owner',
  'app/business_user/get_user_permissions': ({ body: { permission_user_id: id }, login }) =>
    Number(id ?? login.business_user_id) === login.business_user_id ? free : 'owner',
  'app/business_user/update_user_permissions': 'owner',
  'referral/get_user_referral_details': free,
  'referral/get_referral_transactions': free,
  'referral/get_referral_user_bank_details': free,
  'referral/sync_referral_user_bank_details': 'manager',
  'referral/save_firebase_referral_key': free,

  // Home, help and what concerns no business
  'app/dashboard/get_summary': 'dashboard_view',
  'app/dashboard/get_fast_moving_stocks': { right: 'stock_view', otherwise: { fast_moving_stocks: [] } },
  'stock/get_expiring_stocks': { right: 'stock_view', otherwise: { expiring_stocks: [] } },
  'app/payments/get_top_dues': {
    right: ({ body }) => (body.view_by_id === 2 ? 'purchase_view' : 'sale_view'),
    otherwise: { top_debitors: [], top_creditors: [] },
  },
  'app/search/global_search': free,
  'app/business/account_setup': free,
  'mobileapp/getting_started': free,
  'mobileapp/submit_nps_survey': free,
  'mobileapp/get_banners': free,
  'marketing/get_blogs': free,
  'app/videos/get_yt_videos': free,
  'app/notification/get_current_notifications': free,
  'app/notification/get_popup_notification': free,
  'app/notification/update_notification_status': free,
  'app/socket/check_socket_connection': free,
  'app/socket/send_scanned_barcode': free,
  'app/orderbook/cart/sync_cart': free,
  'promotion/get_ad_templates': free,
  'node/snapshot': free,
  'geography/get_pincodes': free,
  'geography/get_districts': free,
  'geography/get_ifsc_codes': free,
  'geography/search_bank_by_ifsc_code': free,
  'helpandsupport/get_video_links': free,
  'helpandsupport/get_ov_team_members': free,
  'helpandsupport/get_faq_categories': free,
  'helpandsupport/get_faqs_for_category': free,
  'helpandsupport/get_faq_details': free,
  'helpandsupport/search_faqs': free,
  'helpandsupport/update_faq_counter': free,
  'app/crm/tickets/get_ticket_metadata': free,
  'app/crm/tickets/get_ticket_filters': free,
  'app/crm/tickets/get_tickets': free,
  'app/crm/tickets/get_ticket_details': free,
  'app/crm/tickets/sync_ticket': free,
  'app/crm/tickets/sync_ticket_comment': free,

  // The catalogue
  'app/medicines/search_medicines': ({ body }) => (body.customer_id === undefined ? free : 'sale_view'),
  'medicine/search_medicines_for_sale': free,
  'app/medicines/get_medicine_details': free,
  'app/medicines/get_medicine_suggestions': free,
  'app/medicines/add_medicine': free,
  'app/medicines/add_medicine_company': free,
  'app/medicines/get_medicine_companies': free,
  'app/medicines/get_medicine_forms': free,
  'medicine/get_compositions': free,
  'medicine/get_hsn_gst_rates': free,
  'medicine/get_popular_companies': free,
  'stock/get_popular_stocks': free,

  // Stock
  'app/stocks/get_stocks': 'stock_view',
  'app/dashboard/get_stock_value': 'stock_view',
  'stock/get_stock_filters': free,
  'stock/get_comprehensive_stock_details': ofProductTab,
  'stock/get_stock_product_details': goods,
  'stock/get_stock_timeline': goods,
  'medicine/get_medicines_with_similarity': goods,
  'stock/search_batches_by_medicine': goods,
  'stock/add_new_batch': 'stock_edit',
  'stock/update_batch': 'stock_edit',
  'stock/delete_batch': 'stock_edit',
  'app/stocks/settings/get_stock_settings': goods,
  'app/stocks/settings/update_stock_settings': { right: ofStockSettings, setsDiscounts: true },
  'stock/update_stocks': { right: ofStock, setsDiscounts: true },
  'stock/get_stock_locations': free,
  'stock/get_stock_categories': free,
  'stock/get_stocks_for_category': 'stock_view',
  'stock/add_stock_category': { right: 'stock_edit', setsDiscounts: true },
  'stock/update_stock_category': { right: 'stock_edit', setsDiscounts: true },
  'stock/delete_stock_category': { right: 'stock_edit', setsDiscounts: true },
  'stock/update_category_for_stocks': { right: 'stock_edit', setsDiscounts: true },

  // Sales
  'sale/add_sale': 'sale_view',
  'sale/add_distribution_sale': 'sale_view',
  'sale/edit_sale': 'sale_view',
  'sale/edit_distribution_sale': 'sale_view',
  'sale/delete_sale': 'sale_view',
  'sale/delete_distribution_sale': 'sale_view',
  'sale/generate_sale_e_invoice': 'sale_view',
  'sale/update_e_invoiced_sale': 'sale_view',
  'sale/get_sale_details': 'sale_view',
  'sale/get_sale_invoice_details': 'sale_view',
  'sms/send_invoice_sms': 'sale_view',
  'sale/email_distribution_sale_invoice': 'sale_view',
  'sale/get_sales': 'sale_by_date_view',
  'sale/get_sale_transactions_by_date': 'sale_by_date_view',
  'sale/get_unpaid_sale_returns': 'sale_view',
  'sale/get_unpaid_sale_returns_summary': 'sale_view',
  'sale/get_custom_charges': 'sale_view',
  'sale/sync_custom_charge': 'sale_view',
  'sale/get_sale_draft': 'sale_view',
  'sale/sync_sale_draft': 'sale_view',
  'sale/delete_sale_draft': 'sale_view',
  // A saved batch is read again, too, before what was added to it is corrected.
  'stock/get_stock_batches': ['sale_view', 'stock_edit'],
  'stock/allocate_batches': 'sale_view',
  'sale/get_sale_offers': 'sale_view',

  // Customers, patients, doctors and prescriptions
  'app/customers/get_customers': 'sale_view',
  'app/customers/search_customers': ['sale_view', 'business_reports_view'],
  'app/customers/sync_customer': { right: 'sale_view', setsDiscounts: true },
  'app/customers/merge_customers': 'sale_view',
  'app/customers/delete_customer': 'sale_view',
  'app/customers/convert_customers_to_patients': 'sale_view',
  'app/customers/convert_patients_to_customers': 'sale_view',
  'app/customers/search_patients': 'sale_view',
  'app/customers/sync_patient': { right: 'sale_view', setsDiscounts: true },
  'app/customers/delete_patient': 'sale_view',
  'app/customers/get_customer_patient_relationship': free,
  'app/customers/get_customer_prescription_history': 'sale_view',
  'app/sales/records/get_record_images': 'sale_view',
  'app/sales/records/sync_prescription_records': 'sale_view',
  'customer/get_total_customer_count': 'sale_view',
  'customer/get_customer_filters': free,
  'customer/get_customer_details': 'sale_view',
  'customer/get_customer_transactions': 'sale_view',
  'customer/get_payment_ledger': 'sale_view',
  'app/distributor/get_sale_routes': 'sale_view',
  'app/distributor/sync_sale_route': 'sale_view',
  'app/distributor/get_sale_areas': 'sale_view',
  'app/distributor/sync_sale_area': 'sale_view',
  'doctor/search_doctors': ['sale_view', 'business_reports_view'],
  'doctor/search_specialization': free,
  'doctor/sync_doctor': 'sale_view',

  // Purchases
  'purchase/add_purchase': 'purchase_view',
  'purchase/edit_purchase': 'purchase_view',
  'purchase/delete_purchase': 'purchase_view',
  'purchase/get_purchase_details': 'purchase_view',
  'purchase/get_purchases': 'purchase_by_date_view',
  'purchase/get_purchase_transactions_by_date': 'purchase_by_date_view',
  'purchase/get_purchase_column_settings': 'purchase_view',
  'purchase/get_unpaid_purchase_returns': 'purchase_view',
  'purchase/get_unpaid_purchase_returns_summary': 'purchase_view',
  'purchase/check_duplicate_bill': 'purchase_view',
  'purchase/get_custom_charges': 'purchase_view',
  'purchase/sync_custom_charge': 'purchase_view',
  'purchase/get_purchase_draft': 'purchase_view',
  'purchase/sync_purchase_draft': 'purchase_view',
  'purchase/delete_purchase_draft': 'purchase_view',
  'invoice/detect': 'purchase_view',
  'app/medicines/show_fuzzy_mappings': 'purchase_view',
  'stock/get_stock_details_for_purchase': 'purchase_view',
  'distributor/get_distributor_csv_method': 'purchase_view',
  'distributor/get_purchase_detail_from_csv': 'purchase_view',

  // Distributors: product settings and reports choose one, too
  'distributor/get_distributors': ['purchase_view', 'stock_edit'],
  'distributor/get_master_distributors': ['purchase_view', 'business_reports_view'],
  'distributor/get_total_distributor_count': 'purchase_view',
  'distributor/get_distributor_filters': free,
  'distributor/get_distributor_details': 'purchase_view',
  'distributor/get_distributor_transactions': 'purchase_view',
  'distributor/get_payment_ledger': 'purchase_view',
  'app/distributor/harmonize_distributor_gstin': free,
  'app/distributor/sync_distributor': 'purchase_view',
  'app/distributor/merge_distributors': 'purchase_view',
  'app/distributor/delete_distributor': 'purchase_view',

  // Payments
  'app/payments/get_due_invoices': ofParty,
  'app/payments/add_payment': ofParty,
  // Of the party that it had, and of the one that it gets.
  'app/payments/edit_payment': { right: ofPayment, and: ofParty },
  'app/payments/get_payment_details': ofPayment,
  'app/payments/get_payment_invoice_details': ofPayment,
  'app/payments/delete_payment': ofPayment,
  'app/payments/returns/sync_credit_note': 'sale_view',
  'app/payments/returns/sync_debit_note': 'purchase_view',
  'app/payments/pos/get_pos_payment_status': 'sale_view',
  'app/payments/pos/terminate_pos_payment': 'sale_view',

  // Cash and bank: whoever takes or makes a payment chooses an account
  'app/cash_and_bank/get_pay_accs': free,
  'app/cash_and_bank/add_pay_acc': 'cash_and_bank_view',
  'app/cash_and_bank/edit_pay_acc': 'cash_and_bank_view',
  'app/cash_and_bank/delete_pay_acc': 'cash_and_bank_view',
  'cash_and_bank/get_pay_accs_summary': 'cash_and_bank_view',
  'cash_and_bank/get_pay_acc_detail': 'cash_and_bank_view',
  'cash_and_bank/get_pay_acc_filters': 'cash_and_bank_view',
  'cash_and_bank/get_pay_acc_statement': 'cash_and_bank_view',
  'cash_and_bank/get_pay_acc_transaction_detail': 'cash_and_bank_view',
  'cash_and_bank/add_pay_acc_transaction': 'cash_and_bank_view',
  'cash_and_bank/edit_pay_acc_transaction': 'cash_and_bank_view',
  'cash_and_bank/delete_pay_acc_transaction': 'cash_and_bank_view',
  'cash_and_bank/get_cheques': 'cash_and_bank_view',
  'cash_and_bank/get_cheque_detail': 'cash_and_bank_view',
  'cash_and_bank/update_cheque_transaction': 'cash_and_bank_view',
  'cash_and_bank/delete_cheque': 'cash_and_bank_view',
  'cash_and_bank/search_wallet_by_upi': 'cash_and_bank_view',

  // Expenses: everybody may add one
  'app/expense/sync_expense': ofExpense,
  'app/expense/get_expense_details': ofExpense,
  'app/expense/get_expense_metadata': free,
  'app/expense/search_expense_products': free,
  'app/expense/get_expense_parties': free,
  'app/expense/sync_expense_party': free,
  'expense/get_expense_filters': free,
  'app/expense/get_expense_by_parties': 'expense_view',
  'app/expense/get_expense_by_categories': 'expense_view',
  'app/expense/get_party_expense_details': 'expense_view',
  'app/expense/get_category_expense_details': 'expense_view',

  // Reports: everybody gets their list, in which nothing opens
  'app/reports/fetch_reports': free,
  'reports/sales_register': 'business_reports_view',
  'reports/schedule_register': 'business_reports_view',
  'reports/doctor_sales': 'business_reports_view',
  'reports/free_goods': 'business_reports_view',
  'reports/sale_returns': 'business_reports_view',
  'reports/branch_sales': 'business_reports_view',
  'reports/purchase_register': 'business_reports_view',
  'reports/purchase_returns': 'business_reports_view',
  'reports/payments_received': 'business_reports_view',
  'reports/payments_made': 'business_reports_view',
  'reports/cash_and_bank_book': 'business_reports_view',
  'reports/customer_dues': 'business_reports_view',
  'reports/distributor_dues': 'business_reports_view',
  'reports/expense_register': 'business_reports_view',
  'reports/expense_items': 'business_reports_view',
  'reports/stock_on_hand': 'business_reports_view',
  'reports/stock_by_kind': 'business_reports_view',
  'reports/old_stock': 'business_reports_view',
  'reports/product_ledger': 'business_reports_view',
  'reports/stock_statement': 'business_reports_view',
  'reports/stock_statement_excel': 'business_reports_view',
  'reports/hsn_summary': 'business_reports_view',
  'reports/hsn_summary_excel': 'business_reports_view',
  'reports/gstr1_sales': 'business_reports_view',
  'report/get_gstr3b': 'business_reports_view',
  'report/get_gstr3b_excel': 'business_reports_view',
  'app/reports/add_starred_report': 'business_reports_view',
  'app/reports/remove_starred_report': 'business_reports_view',
  'app/reports/download_pdf': 'business_reports_view',
  'app/reports/download_excel': 'business_reports_view',
  'app/reports/download_html': 'business_reports_view',
  'app/reports/send_email': 'business_reports_view',
};

type Figures = {
  names: string[];
  right: Right;
  /** In the replies of this path. */
  only?: string;
  /** In all replies but those of these paths. */
  except?: string[];
  /** In rows of such a `txn_type`. */
  of?: RegExp;
  isOfRetailer?: true;
};

/** The phone works out profits and margins from what goods have cost. */
const costs: Right = ['purchase_view', 'stock_edit', 'sale_profit_view', 'sale_margin_view', 'stock_margin_view', 'margin_view'];
const parties = ['party_name', 'party_mobile_number', 'invoice_no'];

/** What the replies leave out for whoever lacks the right, however deep it stands in them. */
export const figures: Figures[] = [
  { names: ['account_balance', 'current_balance'], right: 'cash_and_bank_view' },
  { names: ['opening_balance'], right: 'cash_and_bank_view', only: 'app/cash_and_bank/get_pay_accs' },
  {
    names: [
      'distributor_total_net',
      'distributor_purchase_due',
      'distributor_return_due',
      'distributor_purchase_return_due',
      'distributor_opening_balance',
      'distributor_opening_balance_date',
    ],
    right: 'purchase_view',
  },
  { names: ['last_purchased_distributor_id', 'last_purchased_distributor_name'], right: 'purchase_view' },
  // Who has supplied a batch; not whom product settings and reports offer to choose.
  {
    names: ['distributor_id', 'distributor_name'],
    right: 'purchase_view',
    except: ['distributor/get_distributors', 'distributor/get_master_distributors', 'app/stocks/settings/get_stock_settings'],
  },
  {
    names: ['preferred_distributor_id', 'distributor_name'],
    right: ['purchase_view', 'stock_edit'],
    only: 'app/stocks/settings/get_stock_settings',
  },
  {
    names: [
      'stock_qty',
      'stock_qty_packs',
      'stock_qty_units',
      'number_of_packs',
      'loose_units',
      'available_for_sale',
      'non_expired_batch_count',
      'expired_batches_count',
      'expired_qty',
      'expired_qty_packs',
      'is_expired',
      'batch_expiry_date',
      'earliest_expiry_dt',
      'earliest_expiry',
    ],
    right: [...goods, 'stock_edit'],
  },
  { names: ['total_net'], right: 'purchase_view', only: 'distributor/get_distributors' },
  { names: ['net_payable'], right: 'purchase_view', only: 'app/dashboard/get_summary' },
  {
    names: [
      'batch_net_purchase_rate',
      'batch_purchase_rate',
      'batch_net_rate',
      'net_rate',
      'price_to_stockist',
      // With it the sale rate tells what the goods have cost.
      'margin_for_sale_rate',
    ],
    right: costs,
  },
  { names: ['purchase_amount'], right: costs, only: 'app/dashboard/get_stock_value' },
  // For what a retailer buys.
  { names: ['price_to_retailer', 'batch_price_to_retailer', 'price_to_retailer_deviation'], right: costs, isOfRetailer: true },
  { names: ['purchase_transaction_rate'], right: costs, isOfRetailer: true, only: 'stock/get_popular_stocks' },
  { names: parties, right: 'sale_view', of: /^Sale/ },
  { names: parties, right: 'purchase_view', of: /^Purchase/ },
  { names: ['latest_expense'], right: 'expense_view' },
  {
    names: ['expense_transaction_quantity', 'expense_transaction_rate'],
    right: 'expense_view',
    only: 'app/expense/search_expense_products',
  },
  { names: ['sale_profit', 'profit', 'profit_percentage'], right: 'sale_profit_view' },
  { names: ['margin'], right: ['sale_margin_view', 'stock_margin_view', 'purchase_margin_view', 'margin_view'] },
];

const refusals: Record<string, string> = {
  owner: 'Only the Owner may do this',
  manager: 'Only Owner and Admin may change this',
};

/** Answers a request with `answer`, as far as the user's rights go. */
export function withinRights(path: string, asked: Asked, answer: () => Reply): Reply {
  const rule = rights[path];
  if (rule === undefined) throw new Error(`${path} must have an entry in rights.ts`);
  const { business_user_role_id: role } = asked.login;
  const permitted = permissionMap(asked.records, asked.login);
  const own: Record<string, boolean> = {
    ...permitted,
    owner: role === UserRole.owner,
    manager: role === UserRole.owner || role === UserRole.admin,
  };
  const may = (right: Right) => right.length === 0 || [right].flat().some((name) => own[name]);

  const terms: Terms = typeof rule === 'object' && 'right' in rule ? rule : { right: rule };
  const { right, and = free, otherwise, setsDiscounts } = terms;
  const missing = [right, and]
    .map((needed) => (typeof needed === 'function' ? needed(asked) : needed))
    .find((needed) => !may(needed));
  if (missing) {
    if (otherwise) return new Reply(200, 'Success', otherwise);
    const [name] = [missing].flat();
    // With a status of its own, by which a phone learns that what it knows of its user's rights is out of date.
    throw new Refusal(refusals[name] ?? `You may not ${permissionNames[name].toLowerCase()}. The Owner can allow it`, 403);
  }
  const discounts = () =>
    setsDiscounts && permitted.is_sale_discount_locked && discountsOf(asked.records, asked.login.business_id);
  const before = discounts();
  const reply = answer();
  if (discounts() !== before) throw new Refusal('Discount Locked, Contact Owner', 403);
  const isRetailer = asked.login.business_type_id === 1;
  const hidden = figures.filter(
    ({ right, only = path, except = [], isOfRetailer }) =>
      only === path && !except.includes(path) && (isRetailer || !isOfRetailer) && !may(right),
  );
  if (hidden.length === 0 || !reply.data) return reply;
  const data = JSON.stringify(reply.data, function (this: { txn_type?: string }, name, value: unknown) {
    const isHidden = hidden.some(({ names, of }) => names.includes(name) && (!of || of.test(this.txn_type ?? '')));
    return isHidden ? undefined : value;
  });
  return new Reply(reply.statuscode, reply.message, JSON.parse(data));
}
