import type { RouteName } from '@/navigation/stackRoutes';
import type { Customer } from '@/store/customer';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import { afterSaves } from './saves';

export type PageSize = 'a4' | 'a5' | 'a6' | '3-inch';

/** How the invoice was opened; the requests take it along. */
export type InvoiceRoute = {
  sale_id?: Identifier;
  is_business_distributor: boolean;
  toScreen: RouteName;
  from_screen?: RouteName;
};

export type RefillFollowup = {
  medicine_name?: string;
  front_medicine_image_url?: string | null;
  back_medicine_image_url?: string | null;
  prescription_type?: string | null;
  medicine_is_verified?: boolean;
  medicine_company_name?: string;
  composition_name?: string | null;
  next_refill_date?: string;
  next_refill_quantity_in_units?: Amount;
};

/** A saved sale as it is printed. */
export type SaleInvoice = {
  invoice_html?: string;
  /** For a receipt roll of 3 inches: to look at, and for its printer. */
  thermal_invoice_html?: string;
  thermal_invoice?: string;
  sale_detail?: {
    sale_id?: Identifier;
    sale_invoice_no?: string;
    sale_invoice_date?: string;
    sale_due_date?: string | null;
    payable_amount?: Amount;
    total_invoice_amount?: Amount;
    balance?: Amount;
    total_products?: Amount;
    total_qty?: Amount;
    sale_is_challan?: boolean;
    /** On the paper: the customer's own can have been corrected since. */
    buyer_gstin?: string | null;
    e_invoice_status_code?: number | null;
    invoice_url?: string;
    payment_status?: string;
    payment_remarks?: string;
  };
  customer_detail?: Customer & { customer_net?: Amount; district_name?: string };
  customer_followups?: RefillFollowup[];
  invoice?: { invoice_page_size?: PageSize; invoice_contact_number?: string; invoice_remove_online_store_link?: boolean };
  business_profile?: { business_bank_detail_upi?: string; online_store_url?: string };
};

/** With an empty page size the business's own counts. */
export const getSaleInvoice = (route: InvoiceRoute, page_size: PageSize | '') =>
  afterSaves(() => fetchAPI<SaleInvoice>(apiEndpoints.sale_get_sale_invoice_details, { ...route, page_size }));

/** The back end finds out the recipient itself. */
export const sendInvoiceSms = (route: InvoiceRoute) => fetchAPI(apiEndpoints.sms_send_invoice_sms, route);

export const mailInvoice = (sale_id: Identifier | undefined) =>
  fetchAPI(apiEndpoints.sale_email_distribution_sale_invoice, { sale_id, email_send_flag: true });
