/*
 * Draws one comment of a ticket's thread: a round badge with the author's initials, and beside it
 * either the name, text, file names and time, or a note that the comment was deleted. It holds no
 * state; the badge colours come from the caller, who can thus give all comments of one author the
 * same pair.
 */
import { StyleSheet, View } from 'react-native';
import Paperclip from 'lucide-react-native/icons/paperclip';

import type { TicketComment } from '@/api/tickets';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { customMoment, getInitialLetters } from '@/core/values';

/** `colors` are ground and letters of the round badge. */
type Props = { comment: TicketComment; colors: [string, string] };

export function CommentRow({ comment, colors: [ground, letters] }: Props) {
  // `||` also passes over an empty member name. When both names are missing the row shows a dash.
  const author = comment.member_name || comment.business_user_name;
  // Only an explicit `false` in `is_active` counts as deleted; a comment that comes without the
  // field is shown in full. A deleted one keeps its badge but loses name, text, files and time.
  return (
    <View style={styles.row}>
      <View aria-hidden style={[styles.badge, { backgroundColor: ground }]}>
        <AtomText text={getInitialLetters(author)} fontProperty={ROW_FONT} customStyles={{ color: letters }} />
      </View>
      {comment.is_active === false ? (
        <AtomText text="This Message was Deleted" theme="headline_4" customStyles={styles.deleted} />
      ) : (
        <View style={styles.texts}>
          <AtomText text={author || '-'} fontProperty={ROW_FONT} />
          <AtomText text={comment.ticket_comment?.trim()} theme="headline_4" />
          {comment.ticket_comment_files?.map(({ user_file_name }, index) => (
            <View key={index} style={styles.file}>
              <Paperclip size={16} color={themeColors.gray4} />
              <AtomText text={user_file_name} theme="headline_5" ellipsis customStyles={styles.fileName} />
            </View>
          ))}
          <AtomText
            text={customMoment(comment.created_on)?.format('DD-MMM-YYYY hh:mm a')}
            theme="headline_5"
            customStyles={styles.muted}
          />
        </View>
      )}
    </View>
  );
}

/**
 * `fileName` may shrink, so a long file name is cut with an ellipsis instead of running out of the
 * row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  badge: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
  deleted: { flex: 1, alignSelf: 'center', color: themeColors.gray4 },
  file: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  fileName: { flexShrink: 1 },
  muted: { color: themeColors.gray4 },
});
