import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type FaqCategory = {
  faq_category_id?: number;
  faq_category_name?: string;
  ref_faq_category_language_id?: number;
};

/** A question with its answer. */
export type FaqAnswer = {
  faq_answer_id?: number;
  question?: string;
  answer_part_1?: string;
  answer_part_2?: string;
  answered_on?: string;
  helpful_count?: number;
  not_helpful_count?: number;
  view_count?: number;
  youtube_video_id?: string;
  faq_category_name_in_vernacular?: string;
  ref_faq_category_language_id?: number;
};

export const getFaqCategories = () => fetchAPI<{ categories: FaqCategory[] }>(apiEndpoints.help_and_support_get_faq_categories);

export const getFaqsOfCategory = ({ faq_category_id, ref_faq_category_language_id }: FaqCategory) =>
  fetchAPI<{ faqs: FaqAnswer[] }>(apiEndpoints.help_and_support_get_faqs_for_category, {
    faq_category_id,
    ref_faq_category_language_id,
  });

/** A link names the answer by the text of its number. */
export const getFaqAnswer = (faq_answer_id: number | string) =>
  fetchAPI<{ faq_answer: FaqAnswer }>(apiEndpoints.help_and_support_get_faq_details, { faq_answer_id });

export const searchFaqs = (search_text: string) =>
  fetchAPI<{ faq_answers: FaqAnswer[] }>(apiEndpoints.help_and_support_search_faqs, { search_text });

export const voteOnFaq = (faq_answer_id: number, is_helpful: boolean) =>
  fetchAPI(apiEndpoints.help_and_support_update_faq_counter, { faq_answer_id, is_helpful });
