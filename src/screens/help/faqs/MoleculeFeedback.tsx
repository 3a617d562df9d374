/*
 * Shows a question with a thumbs-up and a thumbs-down button and reports the press to its parent.
 * It keeps no state: the parent sends the vote, passes back which one is under way and decides
 * when the card goes.
 */
import { StyleSheet, View } from 'react-native';
import ThumbsDown from 'lucide-react-native/icons/thumbs-down';
import ThumbsUp from 'lucide-react-native/icons/thumbs-up';

import { AtomButton } from '@/components/AtomButton';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * With 'helpful' set, the thumbs-up button shows the loading state and both buttons lose their
 * press handler. Null and undefined both mean that no vote is under way.
 */
type Props = {
  /** The vote that is on its way; until it has arrived neither button takes another. */
  loadingButton?: 'helpful' | 'notHelpful' | null;
  confirmed: () => void;
  /**
   * Like its counterpart it carries no value, so the parent must bind the choice itself.
   */
  denied: () => void;
};

/** Asks for a vote with two thumbs. */
export const MoleculeFeedback = ({ loadingButton, confirmed, denied }: Props) => (
  <View style={styles.card}>
    <AtomText text={ovStrings.information_helpful} textAlign="center" fontProperty={ROW_FONT} />
    <View style={styles.buttons}>
      <View style={styles.button}>
        <AtomButton
          aria-label={ovStrings.more.helpAndSupport.helpful}
          state="primary"
          iconName={<ThumbsUp size={24} color={themeColors.light} />}
          isLoading={loadingButton === 'helpful'}
          onPress={loadingButton ? undefined : confirmed}
        />
      </View>
      <View style={styles.button}>
        <AtomButton
          aria-label={ovStrings.more.helpAndSupport.not_helpful}
          state="outline"
          iconName={<ThumbsDown size={24} color={themeColors.primary} />}
          isLoading={loadingButton === 'notHelpful'}
          onPress={loadingButton ? undefined : denied}
        />
      </View>
    </View>
  </View>
);

/**
 * Equal flex gives both buttons the same width.
 */
const styles = StyleSheet.create({
  card: { gap: 8, paddingHorizontal: 16, paddingVertical: 12, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
  buttons: { flexDirection: 'row', gap: 16 },
  button: { flex: 1 },
});
