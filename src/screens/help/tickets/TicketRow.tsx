/*
 * Draws one support ticket as a pressable row: number, status with category, then two captions
 * above their two times. A press passes the whole ticket object, not just its number, to the
 * details route.
 */
import { StyleSheet, View } from 'react-native';

import type { SupportTicket } from '@/api/tickets';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { themeColors } from '@/core/theme';
import { customMoment } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { TagTicketStatus } from './TagTicketStatus';

/**
 * Where customMoment yields nothing, '-' stands in place of a time. The pattern uses the
 * twelve-hour clock, so 14:05 ends in "02:05 pm".
 */
const timeText = (time?: string) => customMoment(time)?.format('DD/MM/YY hh:mm a') ?? '-';

export const TicketRow = ({ ticket }: { ticket: SupportTicket }) => (
  <AtomPressable onPress={() => openRoute(MoreScreens.ScrViewTicketDetails, { ticket_details: ticket })} style={styles.row}>
    <View style={styles.line}>
      <AtomText text={`ID:#${ticket.ticket_id}`} fontProperty={ROW_FONT} />
      <RowArrow />
    </View>
    <View style={styles.line}>
      <TagTicketStatus ticket={ticket} />
      <AtomText text={ticket.ticket_category_name} theme="headline_4" ellipsis customStyles={styles.category} />
    </View>
    <View style={styles.line}>
      <AtomText text="Ticket Created" theme="headline_5" customStyles={styles.muted} />
      <AtomText text="Last Actioned" theme="headline_5" customStyles={styles.muted} />
    </View>
    <View style={styles.line}>
      <AtomText text={timeText(ticket.created_on)} theme="headline_5" />
      <AtomText text={timeText(ticket.modified_on)} theme="headline_5" />
    </View>
  </AtomPressable>
);

/**
 * In row the gap comes after the spread, so it wins over a gap that listRow may bring. The
 * category may shrink, which lets its ellipsis work beside the status tag, and its automatic left
 * margin holds it at the right edge.
 */
const styles = StyleSheet.create({
  row: { ...listRow, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  category: { flexShrink: 1, marginLeft: 'auto', textDecorationLine: 'underline' },
  muted: { color: themeColors.gray4 },
});
