/*
 * Keeps the support tickets of a business: raising them, listing them, and writing comments from
 * both sides. Reads of tickets go through the joined query in `rows`, so a list and a single
 * ticket carry the same columns. The writing functions take a ticket that was already found, which
 * is where the check that it belongs to the business is made. Comments and changes of status also
 * move modified_on, by which the list can be sorted.
 */
import { ticketCategories } from '../data/ticketCategories.ts';
import { saveFile } from '../files.ts';
import { listPage, type FilterGroup, type Sort } from '../listing.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { notify } from './notices.ts';
import type { Writer } from './payments.ts';

/**
 * These numbers are stored as ticket_status_id. The "In Progress" filter below repeats the 4
 * inside its SQL, so the two have to change together.
 */
export const TicketStatus = { open: 1, re_opened: 2, under_review: 3, in_progress: 4, resolved: 10 };

/**
 * The columns that the code here relies on; the query in `rows` brings more, such as the names of
 * status and priority.
 */
type TicketRow = {
  ticket_id: number;
  business_id: number;
  business_user_id: number;
  ticket_status_id: number;
  ticket_subject: string;
  assigned_to_member_id: number;
  assigned_to_member_name: string;
};
type File = { file_type: string; file_base_64: string; file_name: string; file_extension?: string | null };

export const ticketFilters: FilterGroup = {
  alias: '',
  options: [
    { alias: 'High Priority', condition: 'ticket_priority <= 2' },
    { alias: 'In Progress', condition: 'ticket_status_id = 4' },
    { alias: 'Answered by Support', condition: 'answers > 0' },
    { alias: 'Raised in Last 7 Days', condition: "created_on >= strftime('%Y-%m-%dT%H:%M:%fZ', 'now', '-7 days')" },
  ],
};
export const ticketSorts: Sort[] = [
  { alias: 'Last Actioned', order: 'modified_on DESC' },
  { alias: 'Newest First', order: 'created_on DESC' },
  { alias: 'Oldest First', order: 'created_on' },
  { alias: 'Priority - High to Low', order: 'ticket_priority' },
];

/**
 * Being a subquery, it lets conditions and orders use the joined names and `answers` like plain
 * columns. `answers` counts comments with a member_id above 0 that are not internal, so what users
 * write does not make a ticket "Answered by Support". The joins are inner ones: a ticket whose
 * status, priority, user or business has no row does not appear.
 */
const rows = `(SELECT t.*, ticket_status_name, ticket_status_color, ticket_priority_name, business_user_name, business_name,
    (SELECT count(*) FROM ticket_comments c WHERE c.ticket_id = t.ticket_id AND member_id > 0 AND NOT is_internal_comment) AS answers
  FROM tickets t JOIN ticket_statuses USING (ticket_status_id) JOIN ticket_priorities USING (ticket_priority)
    JOIN business_users USING (business_user_id) JOIN businesses b ON b.business_id = t.business_id)`;

type Choice = Record<string, unknown>;

/**
 * Callers pass a single chosen filter; it is wrapped here into the list of groups that listPage
 * takes, under the alias of ticketFilters, so that the two belong together.
 */
export const listTickets = (records: Records, business_id: number, search_text: string, filter: Choice, sort_filter: Choice) =>
  listPage<TicketRow>(
    records,
    {
      select: `* FROM ${rows}`,
      condition: 'business_id = ?',
      values: [business_id],
      // The number as the rows show it, so that a part of that finds it, too.
      searched: ["'ID:#' || ticket_id", 'ticket_subject', 'ticket_category_name', 'ticket_status_name'],
      order: 'ticket_id DESC',
      groups: [ticketFilters],
      sorts: ticketSorts,
    },
    { search_text, filters: [{ filter_alias: ticketFilters.alias, filter_options: [filter] }], sort_filter },
  );

export function findTicket(records: Records, business_id: number, ticket_id: number) {
  // The business is part of the condition, so a ticket of another business is refused with the
  // same words as one that was never raised.
  const ticket = records.row<TicketRow>(`SELECT * FROM ${rows} WHERE ticket_id = ? AND business_id = ?`, ticket_id, business_id);
  if (!ticket) throw new Refusal('This ticket does not exist');
  return ticket;
}

/** Files as the application shows and opens them. */
export const filesOf = (records: Records, ticket_id: number, ticket_comment_id?: number) =>
  records.rows<object>(
    'SELECT file_url, file_type, user_file_name FROM ticket_files WHERE ticket_id = ? AND ticket_comment_id IS ? ORDER BY ticket_file_id',
    ticket_id,
    ticket_comment_id,
  );

/**
 * The left join keeps the answers of the support team, which writeAnswer stores without a
 * business_user_id; an inner join would drop them. The files are read with one query per comment.
 */
export const commentsOf = (records: Records, ticket_id: number) =>
  records
    .rows<{ ticket_comment_id: number }>(
      `SELECT c.*, business_user_name FROM ticket_comments c LEFT JOIN business_users USING (business_user_id)
       WHERE ticket_id = ? ORDER BY ticket_comment_id`,
      ticket_id,
    )
    .map((comment) => ({ ...comment, ticket_comment_files: filesOf(records, ticket_id, comment.ticket_comment_id) }));

/**
 * One update carries both the time and the changes, so no change made through here leaves the
 * "Last Actioned" order behind.
 */
const touch = (records: Records, ticket_id: number, modified_on: string, changes: Partial<TicketRow> = {}) =>
  records.update('tickets', { modified_on, ...changes }, 'ticket_id', ticket_id);

/**
 * The rows are written in the order of `files`, one after the other, and filesOf reads them back
 * by ticket_file_id.
 */
export function attach(records: Records, { business_id, ticket_id }: TicketRow, files: File[], ticket_comment_id?: number) {
  for (const { file_base_64, file_type, file_name, file_extension } of files) {
    // The application reads the kind of a file from the end of its address.
    const file_url = saveFile(records, business_id, file_base_64, file_extension);
    // Without a ticket_comment_id the file belongs to the ticket itself and not to one of its
    // comments.
    records.insert('ticket_files', { ticket_id, ticket_comment_id, file_url, file_type, user_file_name: file_name });
  }
}

type NewTicket = {
  ticket_category_id: number;
  ticket_priority: number;
  ticket_subject: string;
  push_update_to_user: boolean;
  ticket_files: File[];
};

/**
 * Gives back the ticket as it reads after saving, together with its category. The category also
 * decides which member the ticket is assigned to, and writeAnswer later signs with that member.
 */
export function addTicket(records: Records, writer: Writer, ticket: NewTicket, now = new Date().toISOString()) {
  // The files have a table of their own; what remains in `rest` goes straight into the columns of
  // the ticket.
  const { ticket_files, ...rest } = ticket;
  const category = ticketCategories.find(({ ticket_category_id }) => ticket_category_id === ticket.ticket_category_id);
  // Refused before the insert, so an unknown category leaves no ticket behind.
  if (!category) throw new Refusal('ticket_category_id must be one of the support categories');
  const ticket_id = records.insert('tickets', {
    business_id: writer.business_id,
    business_user_id: writer.business_user_id,
    ...rest,
    ticket_category_name: category.ticket_category_name,
    assigned_to_member_id: category.member.member_id,
    assigned_to_member_name: category.member.member_name,
    created_on: now,
    modified_on: now,
  });
  // Read again through the joins, because the caller gets the names of status and priority too,
  // and attach needs the new ticket_id.
  const saved = findTicket(records, writer.business_id, ticket_id);
  attach(records, saved, ticket_files);
  return { saved, category };
}

/**
 * Writes to the table alone: the `ticket` that was passed in keeps its former ticket_status_id, so
 * read it again if the new one is needed.
 */
export function setStatus(records: Records, ticket: TicketRow, ticket_status_id: number, now = new Date().toISOString()) {
  touch(records, ticket.ticket_id, now, { ticket_status_id });
}

/** What a user of the business writes. */
export function addComment(
  records: Records,
  ticket: TicketRow,
  business_user_id: number,
  ticket_comment: string,
  now = new Date().toISOString(),
) {
  touch(records, ticket.ticket_id, now);
  // The returned id can be handed to attach as ticket_comment_id for files that come with the
  // comment.
  return records.insert('ticket_comments', { ticket_id: ticket.ticket_id, ticket_comment, business_user_id, created_on: now });
}

/**
 * An answer with is_internal_comment set is left out of the `answers` count.
 */
type Answer = { is_internal_comment?: boolean; is_active?: boolean };

/** What the support team writes, by the member who has the ticket. */
export function writeAnswer(
  records: Records,
  ticket: TicketRow,
  ticket_comment: string,
  now = new Date().toISOString(),
  answer: Answer = {},
) {
  touch(records, ticket.ticket_id, now);
  // The member and the time come after the spread, so nothing in `answer` can replace them.
  return records.insert('ticket_comments', {
    ticket_id: ticket.ticket_id,
    ticket_comment,
    ...answer,
    member_id: ticket.assigned_to_member_id,
    member_name: ticket.assigned_to_member_name,
    created_on: now,
  });
}

/** The same, and whoever raised the ticket finds it in the inbox. */
export function answerTicket(records: Records, ticket: TicketRow, ticket_comment: string, now = new Date().toISOString()) {
  const { ticket_id, business_id, business_user_id } = ticket;
  // No options are passed, so the comment is not marked as internal; its text goes to the user as
  // the body of the notice.
  writeAnswer(records, ticket, ticket_comment, now);
  const notice = {
    title: `Ticket #${ticket_id} was answered`,
    subtitle: 'Support',
    body: ticket_comment,
    press_action_url: `orvanta://tickets/details/${ticket_id}`,
    ticket_id,
    created_on: now,
  };
  // The last argument is the user who raised the ticket, taken from the ticket and not from
  // whoever is signed in.
  notify(records, business_id, notice, business_user_id);
}
