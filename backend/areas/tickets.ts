/*
 * Raises, lists and shows the support tickets of the signed-in business and moves them from one
 * status to the next. A ticket named by its number is first looked up together with the business,
 * and only then are its files and comments read or its status changed. A new ticket is answered
 * with frequent questions that fit it, and the first comment on an open one gets a ready-made
 * reply.
 */
import { ticketCategories } from '../data/ticketCategories.ts';
import { faqs } from '../data/faqs.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, filledText, list, nullable, oneOf, orSay, readFields, record, text, wholeNumber } from '../fields.ts';
import { offerChoices } from '../listing.ts';
import { Refusal } from '../reply.ts';
import {
  addComment,
  addTicket,
  answerTicket,
  commentsOf,
  filesOf,
  findTicket,
  listTickets,
  setStatus,
  ticketFilters,
  ticketSorts,
  TicketStatus,
} from '../trade/tickets.ts';
import { findFaqs, withCounts } from './help.ts';

/**
 * Counted over all files of one ticket together, in decimal megabytes: two files of 13 MB are too
 * many.
 */
const MOST_BYTES = 25_000_000;
const MOST_SUGGESTIONS = 8;

/** Questions that could spare the wait, by category. */
function suggestFaqs(subject: string, faq_category_id: number) {
  // Questions of the ticket's category fill the places that the search by subject leaves free.
  const ofCategory = faqs.filter((faq) => faq.ref_faq_category_language_id === faq_category_id);
  // With 3 hits and 9 others of the category, the 3 hits and the first 5 of the rest remain. The
  // Set compares objects by identity, so a question found both ways is dropped once only if
  // findFaqs returns the very objects of faqs.
  const chosen = [...new Set([...findFaqs(subject), ...ofCategory])].slice(0, MOST_SUGGESTIONS);
  // Names keep the order of their first appearance, so the category of the first hit leads. The
  // limit was applied before grouping and holds for all groups together.
  const names = [...new Set(chosen.map((faq) => faq.faq_category_name_in_vernacular))];
  return names.map((name) => ({
    faq_category_name_in_vernacular: name,
    faqs: chosen.filter((faq) => faq.faq_category_name_in_vernacular === name),
  }));
}

/**
 * record runs first, so a list entry that is no object is refused before its fields are read.
 */
const file = (value: unknown) =>
  readFields({ file_type: text, file_base_64: filledText, file_name: text, file_extension: nullable(text) }, record(value));

export const tickets: Area = {
  'node app/crm/tickets/get_ticket_metadata': forBusiness({}, () => ({
    ticket_categories: ticketCategories.map(
      ({ ticket_category_id, ticket_category_name, ticket_category_desc, ticket_priority }) => ({
        ticket_category_id,
        ticket_category_name,
        ticket_category_desc,
        ticket_priority,
      }),
    ),
  })),

  'node app/crm/tickets/get_ticket_filters': forBusiness({}, () => {
    // Only one group is handed in, so groups[0] is that group, and its options go out without a
    // heading.
    const { groups, sort_filters } = offerChoices([ticketFilters], ticketSorts);
    return { generic_filters: groups[0].filter_options, sort_filters };
  }),

  'node app/crm/tickets/get_tickets': forBusiness(
    { search_text: text, ticket_filter: record, sort_filter: record },
    ({ search_text, ticket_filter, sort_filter }, { records, login }) => ({
      tickets: listTickets(records, login.business_id, search_text, ticket_filter, sort_filter),
    }),
  ),

  'node app/crm/tickets/get_ticket_details': forBusiness({ ticket_id: wholeNumber }, ({ ticket_id }, { records, login }) => ({
    ticket: { ...findTicket(records, login.business_id, ticket_id), ticket_files: filesOf(records, ticket_id) },
    ticket_comments: commentsOf(records, ticket_id),
  })),

  // Without a ticket's number it raises one; with it only the status changes, whatever else comes along.
  'node app/crm/tickets/sync_ticket': forBusiness({}, (_, { records, login, body }) => {
    // The two uses need different fields, which is why the declared shape is empty and the body is
    // read here. A caller can only re-open or resolve; in_progress is set by the first comment.
    if (body.ticket_id !== undefined) {
      const { ticket_id, ticket_status_id } = readFields(
        { ticket_id: wholeNumber, ticket_status_id: oneOf(TicketStatus.re_opened, TicketStatus.resolved) },
        body,
      );
      setStatus(records, findTicket(records, login.business_id, ticket_id), ticket_status_id);
      return {};
    }
    const ticket = readFields(
      {
        ticket_subject: orSay(filledText, 'Please describe your issue'),
        ticket_files: list(file),
        ticket_category_id: wholeNumber,
        ticket_priority: oneOf(1, 2, 3, 4),
        push_update_to_user: boolean,
      },
      body,
    );
    if (ticket.ticket_files.length === 0) throw new Refusal('Please attach a file');
    // Measures the decoded size, without decoding. Four characters of base64 carry 3 bytes, so 25
    // MB of files arrive as about 33 MB of text.
    const bytes = ticket.ticket_files.reduce((sum, { file_base_64 }) => sum + Buffer.byteLength(file_base_64, 'base64'), 0);
    if (bytes > MOST_BYTES) throw new Refusal('Total file size exceeds 25 MB');
    // Comes after the checks on files, so a refused upload leaves no ticket behind. The category
    // is needed for its faq_category_id, which picks the suggestions.
    const { saved, category } = addTicket(records, login, ticket);
    return {
      ...saved,
      date_time: new Date().toISOString(),
      suggested_faqs: suggestFaqs(saved.ticket_subject, category.faq_category_id).map((group) => ({
        ...group,
        faqs: withCounts(records, group.faqs),
      })),
    };
  }),

  'node app/crm/tickets/sync_ticket_comment': forBusiness(
    { ticket_id: wholeNumber, ticket_comment: orSay(filledText, 'Please write a comment') },
    ({ ticket_id, ticket_comment }, { records, login }) => {
      const ticket = findTicket(records, login.business_id, ticket_id);
      const ticket_comment_id = addComment(records, ticket, login.business_user_id, ticket_comment);
      // Nobody sits at the other end: what is written first is answered at once, so that the answer can be followed.
      if (ticket.ticket_status_id === TicketStatus.open) {
        // Leaving the open status also keeps the next comment from getting the same reply. A
        // re-opened ticket is not open in this sense and gets none.
        setStatus(records, ticket, TicketStatus.in_progress);
        answerTicket(records, ticket, 'Thank you for writing. I am looking into it and will answer here.');
      }
      return { ticket_comment_id };
    },
  ),
};
