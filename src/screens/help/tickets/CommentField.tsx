/*
 * Lets the user write a comment on a ticket and send it. The text lives here until the server has
 * accepted it; then the field is emptied and `onSent` tells the parent, which can load the thread
 * again. The new comment is not added to any list here.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import SendHorizontal from 'lucide-react-native/icons/send-horizontal';

import { sendTicketComment } from '@/api/tickets';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { useBusy } from '@/core/hooks/useBusy';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { checkValidField } from '@/core/values';
import { randomUUID } from '@/platform/random';
import { useAppSelector } from '@/store';

type Props = {
  ticket_id: number;
  /**
   * Runs only after the server answered with 200, never after a refused or failed sending.
   */
  onSent: () => void;
};

export function CommentField({ ticket_id, onSent }: Props) {
  // Shown under the field only; the request itself is given no name.
  const userName = useAppSelector((state) => state.business.business_user.business_user_name);
  const [comment, setComment] = useState('');
  const [once] = useState(randomUUID);
  const [isSending, send] = useBusy(async () => {
    // An invalid text ends here, before any request is made.
    if (!checkValidField(comment)) return showFailure('Please Enter Comment First');
    const { statusCode, message } = await sendTicketComment(ticket_id, comment, { once });
    // Returning before the field is cleared keeps the typed text, so it can be sent again without
    // retyping.
    if (statusCode !== 200) return showFailure(message || 'Something went wrong');
    // This would also wipe anything typed during the request, which is why the input is disabled
    // while `isSending` is true.
    setComment('');
    onSent();
  });
  // While a comment is on its way a spinner takes the place of the send button, so there is
  // nothing to press a second time.
  return (
    <View style={styles.bar}>
      <View style={styles.line}>
        <View style={styles.field}>
          <AtomTextGroupInput
            componentTitle="Add a Comment"
            inpPlaceholder={ovStrings.more.tickets.start_typing_here}
            inpKeyboardType="default"
            isMultilineInput
            inputBoxHeight={72}
            marginBottom={4}
            isDisabled={isSending}
            inpValue={comment}
            onChangeText={setComment}
          />
        </View>
        {isSending ? (
          <ActivityIndicator aria-label="Loading" size="small" color={themeColors.secondary} style={styles.send} />
        ) : (
          <AtomPressable aria-label="Send" onPress={send} style={styles.send}>
            <SendHorizontal size={24} color={themeColors.secondary} />
          </AtomPressable>
        )}
      </View>
      <AtomText text={`Posting as ${userName}`} theme="headline_5" ellipsis customStyles={styles.muted} />
    </View>
  );
}

/**
 * `send` styles both the button and the spinner: with the same 44 by 44 box the input keeps its
 * width when one replaces the other.
 */
const styles = StyleSheet.create({
  bar: {
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  send: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 22 },
  muted: { color: themeColors.gray4 },
});
