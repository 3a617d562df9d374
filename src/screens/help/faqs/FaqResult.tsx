/*
 * Draws one found question as a pressable row: category pill, question and a piece of the answer,
 * with the searched text marked in the latter two.
 */
import { StyleSheet } from 'react-native';

import type { FaqAnswer } from '@/api/faqs';
import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPill } from '@/components/AtomPill';
import { AtomPressable } from '@/components/AtomPressable';
import { NOTE_FONT, type FontProperty } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { themeFontFamily } from '@/core/theme';

type Props = {
  faq: FaqAnswer;
  /** Of its category. */
  color: string;
  /** Marked in both texts. */
  searchText?: string;
  /**
   * When set, a question without a category gets no pill. Left out, the pill is drawn even without
   * a text.
   */
  hidesEmptyCategory?: boolean;
  onPress: () => void;
};

/** A question from any category, with the beginning of what matters in its answer. */
export function FaqResult({ faq, color, searchText, hidesEmptyCategory, onPress }: Props) {
  // Decides about the pill below. The answer's second part is preferred there; an empty or absent
  // one falls back to the first part.
  const category = faq.faq_category_name_in_vernacular;
  return (
    <AtomPressable onPress={onPress} style={styles.row}>
      {category || !hidesEmptyCategory ? <AtomPill text={category} color={color} /> : null}
      <AtomHighlightText text={faq.question} matchText={searchText} textUnderLine fontProperty={questionFont} />
      <AtomHighlightText text={faq.answer_part_2 || faq.answer_part_1} matchText={searchText} fontProperty={NOTE_FONT} />
    </AtomPressable>
  );
}

/**
 * A constant outside the component, so every row and every redraw passes the same object.
 */
const questionFont: FontProperty = { fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.semi_bold } };

const styles = StyleSheet.create({
  row: { ...listRow, alignItems: 'flex-start', gap: 6 },
});
