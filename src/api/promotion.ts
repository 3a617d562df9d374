import type { PromoTemplate } from '@/store/template';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type PosterTemplate = PromoTemplate;

export const getPosterTemplates = () => fetchAPI<{ templates: PosterTemplate[] }>(apiEndpoints.promotion_get_ad_templates);

/** Draws a page as a PNG picture and gives its Base64 text; an empty one after a failure. */
export async function drawPage(html: string): Promise<{ picture: string; message: string }> {
  const { data, message } = await fetchAPI<object>(apiEndpoints.node_snapshot, { html }, 'node');
  // The one reply whose data is no record.
  const picture: unknown = data;
  return { picture: typeof picture === 'string' ? picture : '', message };
}
