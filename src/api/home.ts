import type { OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export const getBanners = () =>
  fetchAPI<{ promotions: OpenRecord[]; trivias: OpenRecord[] }>(apiEndpoints.mobileapp_get_banners);

export const getBlogs = () => fetchAPI<{ blogs: OpenRecord[] }>(apiEndpoints.marketing_get_blogs);

export const getPopularCompanies = () =>
  fetchAPI<{ popular_companies: OpenRecord[] }>(apiEndpoints.medicine_get_popular_companies);

/** `data` as a whole maps a page's name to the id of its help video. */
export const getVideoLinks = () => fetchAPI<OpenRecord>(apiEndpoints.help_and_support_get_videos);
