/*
 * Draws the upper part of a ticket's page: status, a table of facts, the description and the
 * attachments, which open when pressed. It only displays what it is given, and it is built to cope
 * with a sparse ticket: given nothing but an id, it shows dashes for the other facts and a note in
 * place of the files. The heading for the comments closes it, while their rows are drawn by the
 * caller.
 */
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { SupportTicket, TicketFile } from '@/api/tickets';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { customMoment } from '@/core/values';
import { navigateToDeepLink } from '@/navigation/navigation';

import { getFileExtension } from './getFileExtension';
import { TagTicketStatus } from './TagTicketStatus';

/** What the ticket is, over the thread of its comments. */
export function TicketHead({ ticket, hasComments }: { ticket: SupportTicket; hasComments: boolean }) {
  // Missing files and an empty list are treated alike, both ending in "No Attachments".
  const files = ticket.ticket_files ?? [];
  // Pairs of label and value in the order shown. The labels also serve as React keys, so each may
  // occur only once. An empty or missing value becomes a dash when drawn; the number can't, as its
  // `#` makes it a non-empty text.
  const facts = [
    ['Ticket', `#${ticket.ticket_id}`],
    ['Created', customMoment(ticket.created_on)?.format('DD-MM-YYYY hh:mm a')],
    ['Category', ticket.ticket_category_name],
    ['Priority', ticket.ticket_priority_name],
    ['Assignee', ticket.assigned_to_member_name],
  ];
  return (
    <View>
      <View style={[styles.fact, styles.title]}>
        <AtomText role="heading" text={ovStrings.more.tickets.ticket} theme="headline_3" />
        <TagTicketStatus ticket={ticket} />
      </View>
      {facts.map(([label, value]) => (
        <View key={label} style={styles.fact}>
          <AtomText text={label} theme="headline_4" customStyles={styles.muted} />
          <AtomText text={value || '-'} theme="headline_4" textAlign="right" customStyles={styles.value} />
        </View>
      ))}
      <AtomText role="heading" text="Description" fontProperty={ROW_FONT} customStyles={styles.heading} />
      <View style={styles.description}>
        <AtomText text={ticket.ticket_subject} theme="headline_4" />
      </View>
      <AtomText role="heading" text="Attachments" fontProperty={ROW_FONT} customStyles={styles.heading} />
      {files.length > 0 ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.files}>
          {files.map((file, index) => (
            <FileTile key={index} file={file} number={index + 1} />
          ))}
        </ScrollView>
      ) : (
        <AtomText text="No Attachments" theme="headline_4" customStyles={[styles.muted, styles.none]} />
      )}
      {hasComments && <AtomText role="heading" text="Comments" fontProperty={ROW_FONT} customStyles={styles.heading} />}
    </View>
  );
}

/**
 * One attachment as a square tile. `number` counts from 1 and is there for screen readers, who
 * hear `Attachment 2` for the second file, since no file name is shown.
 */
function FileTile({ file, number }: { file: TicketFile; number: number }) {
  const { file_url = '' } = file;
  // Serves twice: in the spoken label of every tile, and as the visible text of those that aren't
  // pictures.
  const extension = getFileExtension(file_url).toUpperCase();
  // `file_type` decides, not the extension: `image/png` gives a picture, `application/pdf` or a
  // missing type the extension as text. The picture has an empty `alt` because the tile around it
  // already carries the label.
  return (
    <AtomPressable
      role="link"
      aria-label={`Attachment ${number}, ${extension}`}
      onPress={() => navigateToDeepLink(file_url)}
      style={styles.file}
    >
      {file.file_type?.startsWith('image') ? (
        <Image source={{ uri: file_url }} resizeMode="cover" alt="" style={styles.picture} />
      ) : (
        <AtomText text={extension} fontProperty={ROW_FONT} ellipsis />
      )}
    </AtomPressable>
  );
}

/**
 * In `file`, `overflow: 'hidden'` clips the picture, which fills the whole tile, to the rounded
 * corners. `value` may shrink, so a long category or name wraps instead of pushing its label
 * aside.
 */
const styles = StyleSheet.create({
  title: { minHeight: 48 },
  fact: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingHorizontal: 16,
  },
  value: { flexShrink: 1 },
  muted: { color: themeColors.gray4 },
  heading: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
  description: { marginHorizontal: 16, padding: 12, borderRadius: 8, backgroundColor: themeColors.gray7 },
  files: { gap: 8, paddingHorizontal: 16 },
  none: { paddingHorizontal: 16 },
  file: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeColors.blueAccentBgSec,
  },
  picture: { width: '100%', height: '100%' },
});
