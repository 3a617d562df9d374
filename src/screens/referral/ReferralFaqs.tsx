/*
 * Loads the referral questions and shows them as a list that unfolds. Pressing a question adds or
 * removes its index in local state, and the answer, the arrow and aria-expanded all follow from
 * that. The heading stands there before the questions arrive, and a failed load puts a retry under
 * it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';

import { getReferralFaqs } from '@/api/referral';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { themeColors } from '@/core/theme';

/** Questions about the programme; any number of them can be open. */
export function ReferralFaqs() {
  const { data, failure, tryAgain } = useLoaded(getReferralFaqs, null);
  // Holds the indexes of the open questions. From [0, 2], pressing question 0 leaves [2], while
  // pressing question 1 gives [0, 2, 1]; the order does not matter, as the list is just searched.
  const [open, setOpen] = useState<number[]>([]);
  return (
    <View>
      <AtomText role="heading" text="Frequently Asked Questions" theme="headline_3" customStyles={styles.heading} />
      {failure !== undefined && !data && <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
      {data?.faqs?.map(({ question, answer_part_1 }, index) => {
        // A question is known by its place, here and in the React key, so an open mark belongs to
        // the position and not to the text.
        const isOpen = open.includes(index);
        const Arrow = isOpen ? ChevronUp : ChevronDown;
        return (
          <View key={index} style={styles.faq}>
            <AtomPressable
              aria-expanded={isOpen}
              onPress={() => setOpen(isOpen ? open.filter((other) => other !== index) : [...open, index])}
              style={styles.question}
            >
              <AtomText text={question} theme="headline_4" customStyles={styles.text} />
              <Arrow size={20} color={themeColors.gray4} />
            </AtomPressable>
            {isOpen && <AtomText text={answer_part_1} theme="headline_4" customStyles={styles.answer} />}
          </View>
        );
      })}
    </View>
  );
}

/**
 * text takes the free width of the row, which pushes the arrow to the right edge.
 */
const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingBottom: 8 },
  faq: { borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  question: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 8 },
  text: { flex: 1 },
  answer: { paddingHorizontal: 16, paddingBottom: 12, color: themeColors.gray4 },
});
