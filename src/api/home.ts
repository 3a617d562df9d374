import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type Banner = { image_url: string; app_deeplink?: string; valid_till?: string | null; title?: string };

export type Article = {
  title: string;
  image_url: string;
  created_on?: string;
  read_time?: number;
  source?: string;
  deep_link?: string;
};

/** A maker whose products many buy. */
export type Brand = { medicine_company_id: number; company_name: string; medicine_company_image_url: string };

/** From a page's name to the id of its help video. */
export type VideoIds = { [page: string]: string | undefined };

export const getBanners = () => fetchAPI<{ promotions: Banner[]; trivias: Banner[] }>(apiEndpoints.mobileapp_get_banners);

export const getBlogs = () => fetchAPI<{ blogs: Article[] }>(apiEndpoints.marketing_get_blogs);

export const getPopularCompanies = () => fetchAPI<{ popular_companies: Brand[] }>(apiEndpoints.medicine_get_popular_companies);

export const getVideoLinks = () => fetchAPI<VideoIds>(apiEndpoints.help_and_support_get_videos);
