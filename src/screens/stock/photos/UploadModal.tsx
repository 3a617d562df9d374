/*
 * Runs a short quiz in a bottom drawer: one picture at a time, to be approved or rejected. The
 * questions are shuffled when the quiz mounts, and each accepted answer moves position and score
 * on together, which scrolls the pager to the next page. The last answer does not move on but
 * reports the final score through onPress. The caller is then expected to replace the quiz, as
 * PictureGuide does with the result.
 */
import { useEffect, useRef, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { photos } from './examplePictures';

const { stock: texts } = ovStrings;

type Answer = 'Approve' | 'Reject';
type Question = { answer: Answer; image: ReactNode; question: string };

/**
 * The number of entries is the highest score, and PictureGuide compares with its own FULL_SCORE of
 * 4, so the two must change together. The question text is also the key of its page and must be
 * unique.
 */
const questions: Question[] = [
  { answer: 'Reject', image: photos.watermark, question: texts.picture_with_brand_watermark },
  { answer: 'Approve', image: photos.white, question: texts.picture_with_white_background },
  { answer: 'Reject', image: photos.blurred, question: texts.blurred_unclear_picture },
  { answer: 'Reject', image: photos.blank, question: texts.picture_with_no_product_info },
];

/**
 * Returns a shuffled copy and leaves `entries` as it is, which matters because the list of
 * questions is shared by every quiz. `random` must return at least 0 and less than 1, like
 * Math.random; tests pass their own.
 */
export function shuffled<Entry>(entries: Entry[], random = Math.random): Entry[] {
  const order = [...entries];
  // Works from the end: each place swaps with one at or before it and is then settled. Place 0 has
  // nothing left to swap with, and lists of none or one skip the loop.
  for (let i = order.length - 1; i > 0; i--) {
    // The + 1 lets an entry stay where it is: for i = 3 the result is 0 to 3.
    const j = Math.floor(random() * (i + 1));
    [order[i], order[j]] = [order[j], order[i]];
  }
  return order;
}

/** How long the next question takes to come into view: a press before that is a second one on the last. */
const MOVE = 350;

type Props = DrawerProps & { /** With the number of right answers, after the last one. */ onPress?: (score: number) => void };

/** Asks which pictures of products can be used. */
export const UploadModal = (props: Props) => (props.isModalVisible ? <Quiz {...props} /> : null);

function Quiz({ onPress, ...drawer }: Props) {
  const { width } = useDrawArea();
  const isStill = useReducedMotion();
  const pager = useRef<ScrollView>(null);
  // Drawn once per mount, so the order holds through all renders and a retake, which mounts a new
  // quiz, draws again.
  const [order] = useState(() => shuffled(questions));
  const [{ position, score }, setProgress] = useState({ position: 0, score: 0 });
  // A ref and not state, because a second tap can come before the next render and must already see
  // the new time.
  const answeredAt = useRef(0);

  // Pages are as wide as the draw area, so at a width of 400 the third question lies at 800. A
  // change of width scrolls again to keep the page in line.
  useEffect(() => {
    pager.current?.scrollTo({ x: position * width, animated: !isStill });
  }, [position, width, isStill]);

  const answer = (word: Answer) => {
    const now = Date.now();
    // Without onPress nobody could take the score, so answers are ignored. An ignored tap does not
    // renew the time, so repeated tapping cannot prolong the lock.
    if (!onPress || now - answeredAt.current < MOVE) return;
    answeredAt.current = now;
    // Computed here because the state would not yet hold the last point when it is reported.
    const newScore = score + (order[position].answer === word ? 1 : 0);
    if (position === order.length - 1) onPress(newScore);
    else setProgress({ position: position + 1, score: newScore });
  };
  const isLast = position === order.length - 1;
  // With four questions the bar shows 25, 50, 75 and 100. The last is set outright, since rounding
  // up could overshoot: three questions would give 34 * 3 = 102.
  const filled = isLast ? 100 : Math.ceil(100 / order.length) * (position + 1);
  // Swiping is off, so only an answer turns the page. The other pages stay mounted beside it and
  // are hidden from screen readers.
  return (
    <MoleculeBottomDrawer
      {...drawer}
      modalTitle={texts.guide_upload_text}
      hideCloseButton
      footer={
        <View style={styles.buttons}>
          <View style={styles.half}>
            <AtomButton state="reject" title={texts.reject} onPress={() => answer('Reject')} />
          </View>
          <View style={styles.half}>
            <AtomButton state="approve" title={texts.approve} onPress={() => answer('Approve')} />
          </View>
        </View>
      }
    >
      <View style={styles.progress}>
        <AtomText text={`${texts.question}  ${position + 1}/${order.length}`} fontProperty={ROW_FONT} />
        <View style={styles.bar}>
          <View style={[styles.filled, { width: `${filled}%` }]} />
        </View>
      </View>
      <ScrollView ref={pager} horizontal pagingEnabled scrollEnabled={false} showsHorizontalScrollIndicator={false}>
        {order.map(({ image, question }, index) => (
          <View key={question} aria-hidden={index !== position} style={[styles.page, { width }]}>
            <AtomText text={texts.question_text} textAlign="center" />
            {image}
            <AtomText text={question} textAlign="center" fontProperty={ROW_FONT} />
          </View>
        ))}
      </ScrollView>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  progress: { gap: 8, padding: 16 },
  bar: { height: 8, overflow: 'hidden', borderRadius: 4, backgroundColor: themeColors.gray2 },
  filled: { height: 8, borderRadius: 4, backgroundColor: themeColors.secondary },
  page: { alignItems: 'center', gap: 16, paddingHorizontal: 16, paddingBottom: 24 },
  buttons: { flexDirection: 'row', gap: 16, padding: 16 },
  half: { flex: 1 },
});
