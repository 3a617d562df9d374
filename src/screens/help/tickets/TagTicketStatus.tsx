/*
 * Draws the status of a ticket as a pill with light letters on the colour sent along, and nothing
 * at all when the ticket is missing or its status id is missing or 0.
 */
import type { SupportTicket } from '@/api/tickets';
import { AtomPill } from '@/components/AtomPill';
import { themeColors, themeFontFamily } from '@/core/theme';

/** Name and colour of a status come with the ticket. */
export const TagTicketStatus = ({ ticket }: { ticket?: SupportTicket }) =>
  ticket?.ticket_status_id ? (
    <AtomPill
      text={ticket.ticket_status_name}
      color={ticket.ticket_status_color}
      radius={16}
      height={25}
      fontProperty={statusFont}
    />
  ) : null;

const statusFont = {
  fontTheme: 'headline_5' as const,
  customStyle: { color: themeColors.light, fontFamily: themeFontFamily.semi_bold },
};
