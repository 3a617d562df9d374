/*
 * Shows the result of the picture quiz in a bottom drawer, in one of two forms. A full score gets
 * a picture and a button that closes the drawer and goes on; any other score gets the number
 * reached, a button to repeat the quiz and a link that skips it. The drawer keeps no state: the
 * caller decides whether it is open and what a repeat does, as PictureGuide does by clearing its
 * score.
 */
import { StyleSheet, View } from 'react-native';
import PartyPopper from 'lucide-react-native/icons/party-popper';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

const { stock: texts } = ovStrings;

/**
 * `total` must be the number of questions asked, because reaching exactly that number is what
 * counts as passed.
 */
type Props = DrawerProps & {
  score: number;
  total: number;
  /** Once more. */
  onPress: () => void;
  /** After a full score. */
  onContinue?: () => void;
};

/** How many pictures were judged rightly, and what comes next. */
export function DrawerQuizSuccess({ score, total, onPress, onContinue, ...drawer }: Props) {
  const { width } = useDrawArea();
  const isFull = score === total;
  // Closes first, so that the drawer is gone before the caller moves on. Both callbacks are
  // optional: without onContinue, as when PhotoScreen opens the guide, the button only closes.
  const goOn = () => {
    drawer.onCloseModal?.();
    onContinue?.();
  };
  // The remaining drawer props, onCloseModal among them, are passed on, so closing the drawer
  // itself and the skip link end in the same callback. onPress is not called after a full score.
  return (
    <MoleculeBottomDrawer
      {...drawer}
      modalTitle={isFull ? texts.your_are_wizard : texts.your_quiz_score}
      footer={
        <View style={styles.button}>
          <AtomButton
            state="primary"
            title={isFull ? texts.continue_to_upload : texts.retake_test}
            onPress={isFull ? goOn : onPress}
          />
        </View>
      }
    >
      {isFull ? (
        <View style={[styles.content, { height: 0.6 * width }]}>
          <PartyPopper size={120} strokeWidth={1} color={themeColors.secondary} />
        </View>
      ) : (
        <View style={styles.content}>
          <AtomText text={texts.you_have_scored} />
          <View style={styles.badge}>
            <AtomText text={String(score)} fontProperty={scoreFont} />
            <AtomText text={`${texts.out_of} ${total}`} theme="headline_4" />
          </View>
          <AtomText text={texts.dont_wrry} theme="headline_3" />
          <AtomText text={texts.improved_score} />
          <AtomText text={texts.skip_for_now} theme="link" onPress={drawer.onCloseModal} />
        </View>
      )}
    </MoleculeBottomDrawer>
  );
}

const scoreFont = {
  customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold, fontSize: 40, lineHeight: 52 },
};

/**
 * The badge is round because its radius of 69 is half of its side of 138; change them together.
 */
const styles = StyleSheet.create({
  content: { alignItems: 'center', justifyContent: 'center', gap: 12, padding: 16 },
  badge: {
    width: 138,
    height: 138,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 69,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  button: { paddingHorizontal: 16, paddingBottom: 16 },
});
