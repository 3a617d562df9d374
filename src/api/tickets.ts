import type { FilterOption, SortEntry } from '@/core/filters';

import { apiEndpoints } from './apiEndpoints';
import type { FaqAnswer } from './faqs';
import { fetchAPI, type RequestOptions } from './fetchAPI';

export const Ticket_Status_Ids = {
  open: 1,
  re_opened: 2,
  under_review: 3,
  in_progress: 4,
  closed: 10,
  resolved: 10,
} as const;

const FIRST_CLOSED_STATUS = 9;

export const isClosedTicket = ({ ticket_status_id = 0 }: SupportTicket) => ticket_status_id >= FIRST_CLOSED_STATUS;

export type TicketFile = { file_url?: string; file_type?: string; user_file_name?: string };

type SuggestedFaqGroup = { faq_category_name_in_vernacular?: string; faqs?: FaqAnswer[] };

/** What the application reads of a ticket; the rest it only carries back. */
export type SupportTicket = {
  business_id?: number;
  business_user_id?: number;
  ticket_id: number;
  ticket_status_id?: number;
  ticket_status_name?: string;
  ticket_status_color?: string;
  ticket_category_name?: string;
  ticket_priority_name?: string;
  ticket_subject?: string;
  assigned_to_member_name?: string | null;
  created_on?: string;
  modified_on?: string;
  ticket_files?: TicketFile[];
  /** Of a ticket just raised. */
  date_time?: string;
  suggested_faqs?: SuggestedFaqGroup[];
};

export type TicketComment = {
  ticket_comment_id: number;
  ticket_comment?: string | null;
  is_internal_comment?: boolean;
  is_active?: boolean;
  member_id?: number | null;
  member_name?: string | null;
  business_user_name?: string | null;
  ticket_comment_files?: TicketFile[];
  created_on?: string;
};

export type TicketCategory = {
  ticket_category_id: number;
  ticket_category_name?: string;
  ticket_category_desc?: string;
  ticket_priority?: number;
};

export type TicketAttachment = {
  file_type: string;
  file_base_64: string;
  file_name: string;
  file_extension?: string;
  file_size: number;
  /** The content once more. */
  file_url: string;
  user_file_name: string;
};

type NewTicket = {
  ticket_subject: string;
  ticket_files: TicketAttachment[];
  ticket_category_id: number;
  ticket_priority: number;
  push_update_to_user: boolean;
};

/** A chosen entry as the back end gave it, or an empty record. */
export type TicketChoices = { ticket_filter: FilterOption | object; sort_filter: SortEntry | object };

export const getTicketMetadata = () =>
  fetchAPI<{ ticket_categories: TicketCategory[] }>(apiEndpoints.crm_tickets_get_ticket_metadata, {}, 'node');

export const getTicketFilters = () =>
  fetchAPI<{ generic_filters: FilterOption[]; sort_filters: SortEntry[] }>(
    apiEndpoints.help_and_support_get_ticket_filters,
    {},
    'node',
  );

export const getTickets = (asked: TicketChoices & { search_text: string }) =>
  fetchAPI<{ tickets: SupportTicket[] }>(apiEndpoints.crm_tickets_get_tickets, asked, 'node');

/** A link names the ticket by the text of its number. */
export const getTicketDetails = (ticket_id: number | string) =>
  fetchAPI<{ ticket: SupportTicket; ticket_comments: TicketComment[] }>(
    apiEndpoints.help_and_support_get_ticket_details,
    { ticket_id },
    'node',
  );

export const raiseTicket = (ticket: NewTicket, sent?: RequestOptions) =>
  fetchAPI<SupportTicket>(apiEndpoints.help_and_support_sync_ticket, ticket, 'node', sent);

/** The same path, told apart by the number of the ticket. */
export function changeTicketStatus(ticket: SupportTicket, ticket_status_id: number) {
  const { business_id: _, business_user_id: __, ...rest } = ticket;
  return fetchAPI(apiEndpoints.help_and_support_sync_ticket, { ...rest, ticket_status_id }, 'node');
}

export const sendTicketComment = (ticket_id: number, ticket_comment: string, sent?: RequestOptions) =>
  fetchAPI<{ ticket_comment_id: number }>(
    apiEndpoints.help_and_support_sync_ticket_comment,
    { ticket_id, ticket_comment },
    'node',
    sent,
  );
