import { posterTemplates } from '../data/posterTemplates.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { filledText } from '../fields.ts';

export const posters: Area = {
  'python promotion/get_ad_templates': forBusiness({}, () => ({ templates: posterTemplates })),

  // The server draws the page afterwards, outside of the records.
  'node node/snapshot': forBusiness({ html: filledText }, ({ html }) => ({ html })),
};
