/*
 * Lists the questions of one category and opens the details screen for the one pressed. A category
 * without an id goes straight to the empty notice; otherwise the inner component loads the
 * questions and chooses between retry, skeleton and list.
 */
import { FlatList, StyleSheet } from 'react-native';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';

import { getFaqsOfCategory, type FaqAnswer, type FaqCategory } from '@/api/faqs';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import { rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

/**
 * One element for two cases: a category that cannot be asked for, and one whose reply holds no
 * questions.
 */
const NONE = <MoleculeEmptyList text={ovStrings.more.helpAndSupport.no_questions_found} icon={CircleQuestionMark} />;

/** The questions of one category, in its tab. */
export const FaqsList = ({ category }: { category: FaqCategory }) =>
  category.faq_category_id ? <LoadedFaqs category={category} /> : NONE;

/**
 * Separate from the component above because hooks may not be called conditionally: here the load
 * runs only for a category that has an id.
 */
function LoadedFaqs({ category }: { category: FaqCategory }) {
  const { data, failure, isSlow, tryAgain } = useLoaded(getFaqsOfCategory, category, { reloadsOnFocus: true });
  // With data at hand the list stays, whatever a later reload reports.
  if (!data) {
    if (failure !== undefined) return <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />;
    // Until the load counts as slow this yields false, which React draws as nothing, so a quick
    // reply causes no flash of the skeleton.
    return isSlow && <AtomSkeletonLoader type="list" length={8} />;
  }
  // A question without an id is keyed by its position, such as "row 3".
  return (
    <FlatList
      data={data.faqs ?? []}
      keyExtractor={({ faq_answer_id }, index) => String(faq_answer_id ?? `row ${index}`)}
      renderItem={({ item }) => <Question faq={item} />}
      ListEmptyComponent={NONE}
      contentContainerStyle={styles.list}
    />
  );
}

/**
 * Hands over the whole question, from which the details screen takes the id to load the full
 * answer.
 */
const Question = ({ faq }: { faq: FaqAnswer }) => (
  <AtomPressable onPress={() => rootNavigate(MoreScreens.ScrHelpAndSupportDetails, { faq })} style={styles.row}>
    <AtomText text={faq.question} theme="headline_4" customStyles={styles.question} />
    <RowArrow />
  </AtomPressable>
);

/**
 * Growing to the full height gives the empty notice the whole panel to stand in.
 */
const styles = StyleSheet.create({
  // The search button floats over the end.
  list: { flexGrow: 1, paddingBottom: 90 },
  row: { ...listLine, minHeight: 56 },
  question: { flex: 1 },
});
