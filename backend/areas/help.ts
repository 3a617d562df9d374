/*
 * Answers the help screens: the team's contact data, the questions by category, one question in
 * detail, a search by words and the votes on whether an answer helped. The questions are fixed
 * data in memory; only their counters are in the database, and withCounts joins the two for each
 * reply that shows questions.
 */
import { faqCategories, faqs } from '../data/faqs.ts';
import { companyData } from '../data/supportTeam.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, text, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

/**
 * These are column names that countOne puts into its SQL, so the type must stay limited to columns
 * of faq_counts.
 */
type Count = 'view_count' | 'helpful_count' | 'not_helpful_count';

/**
 * The first count of an answer creates its row with 1, and the other two columns take the table's
 * defaults. Each later one adds 1 to the named column.
 */
const countOne = (records: Records, faq_answer_id: number, count: Count) =>
  records.run(
    `INSERT INTO faq_counts (faq_answer_id, ${count}) VALUES (?, 1)
     ON CONFLICT (faq_answer_id) DO UPDATE SET ${count} = ${count} + 1`,
    faq_answer_id,
  );

/**
 * Reads the counters once for all chosen questions instead of once for each. A question that was
 * never counted has no row and gets three zeros. The order of the questions is kept.
 */
export function withCounts(records: Records, chosen: typeof faqs) {
  const counts = new Map(
    records.rows<{ faq_answer_id: number }>('SELECT * FROM faq_counts').map((row) => [row.faq_answer_id, row]),
  );
  const none = { view_count: 0, helpful_count: 0, not_helpful_count: 0 };
  return chosen.map((faq) => ({ ...faq, ...(counts.get(faq.faq_answer_id) ?? none) }));
}

const findFaq = (id: number) => {
  const faq = faqs.find(({ faq_answer_id }) => faq_answer_id === id);
  if (!faq) throw new Refusal('This question is not answered any more');
  return faq;
};

/**
 * Takes runs of letters and digits in any script, so "GST-bill 5" gives gst, bill and 5. Text
 * without any gives an empty list, where match alone would give null.
 */
const wordsOf = (sentence: string) => sentence.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];

/** So common in questions that they would find everything. */
const EMPTY_WORDS = new Set(
  'a an and are can do does for how i in is it my not of on or the to what when where why with'.split(' '),
);

/** A word counts by its beginning, more in the question than in the answer. The best answers come first. */
export function findFaqs(search_text: string) {
  const all = wordsOf(search_text);
  const telling = all.filter((word) => !EMPTY_WORDS.has(word));
  // When a search has nothing but common words, such as "how to", they are used after all, so that
  // it can still find something.
  const wanted = telling.length > 0 ? telling : all;
  if (wanted.length === 0) return [];
  const scored = faqs.map((faq) => {
    const [question, answer] = [
      wordsOf(`${faq.question} ${faq.faq_category_name_in_vernacular}`),
      wordsOf(`${faq.answer_part_1} ${faq.answer_part_2}`),
    ];
    // Each word scores once, at its best place. For "gst return", a question with gst in its title
    // and return only in its answer gets 3 + 1 = 4 with two hits; with both in the title it gets
    // 6.
    const scores = wanted.map((word) => {
      const begins = (other: string) => other.startsWith(word);
      return question.some(begins) ? 3 : answer.some(begins) ? 1 : 0;
    });
    return { faq, hits: scores.filter(Boolean).length, score: scores.reduce<number>((sum, score) => sum + score, 0) };
  });
  // A long question rarely meets all its words: what meets most of them is the answer.
  const most = Math.max(...scored.map(({ hits }) => hits));
  // When nothing matches, most is 0 and would equal the hits of every question, hence the test for
  // more than 0. The number of words met decides who stays, the score only the order; equal scores
  // keep the order of the data.
  return scored
    .filter(({ hits }) => hits > 0 && hits === most)
    .sort((one, other) => other.score - one.score)
    .map(({ faq }) => faq);
}

export const help: Area = {
  'python helpandsupport/get_ov_team_members': forBusiness({}, () => companyData),

  'python helpandsupport/get_faq_categories': forBusiness({}, () => ({ categories: faqCategories })),

  'python helpandsupport/get_faqs_for_category': forBusiness(
    { faq_category_id: wholeNumber, ref_faq_category_language_id: wholeNumber },
    ({ faq_category_id }, { records }) => ({
      faqs: withCounts(
        records,
        faqs.filter((faq) => faq.ref_faq_category_language_id === faq_category_id),
      ),
    }),
  ),

  'python helpandsupport/get_faq_details': forBusiness({ faq_answer_id: wholeNumber }, ({ faq_answer_id }, { records }) => {
    // Refuses an unknown id before counting, so no counter is created for a question that does not
    // exist.
    const faq = findFaq(faq_answer_id);
    // Counted before the counters are read, so the reply includes this view.
    countOne(records, faq_answer_id, 'view_count');
    return { faq_answer: withCounts(records, [faq])[0] };
  }),

  'python helpandsupport/search_faqs': forBusiness({ search_text: text }, ({ search_text }, { records }) => ({
    faq_answers: withCounts(records, findFaqs(search_text)),
  })),

  'python helpandsupport/update_faq_counter': forBusiness(
    { faq_answer_id: wholeNumber, is_helpful: boolean },
    ({ faq_answer_id, is_helpful }, { records }) => {
      // Called for its refusal alone, for the same reason as in get_faq_details.
      findFaq(faq_answer_id);
      countOne(records, faq_answer_id, is_helpful ? 'helpful_count' : 'not_helpful_count');
      return {};
    },
  ),
};
