/*
 * Serves reading and viewing matter: banners, blogs, videos, help links and medicine companies
 * that have a picture. The companies come from the database, the rest from the content data.
 */
import { blogs, promotions, trivias, videoLinks, videos } from '../data/content.ts';
import { forBusiness, type Area } from '../endpoint.ts';

/**
 * No handler here looks at the login, so the answers do not depend on the business.
 */
export const content: Area = {
  'python mobileapp/get_banners': forBusiness({}, () => ({ promotions, trivias })),
  'python marketing/get_blogs': forBusiness({}, () => ({ blogs: blogs() })),
  'node app/videos/get_yt_videos': forBusiness({}, () => ({ yt_videos: videos() })),
  'python helpandsupport/get_video_links': forBusiness({}, () => videoLinks),
  'python medicine/get_popular_companies': forBusiness({}, (_, { records }) => ({
    popular_companies: records.rows(
      `SELECT medicine_company_id, medicine_company_name AS company_name, medicine_company_image_url
       FROM medicine_companies WHERE medicine_company_image_url <> '' ORDER BY medicine_company_id`,
    ),
  })),
};
